/*
 * Checks what is special about the sky realm: where the fallen revive, how clients show the heroes
 * in it, and who counts as a foe. The first two tests put a hero straight into an opened run,
 * while the last lets two clients enter by request and changes their guilds while they are inside.
 */
#include "data/static/copies/copy_id.h"
#include "data/static/world/pk_mode_type.h"
#include "protocol/copies.h"
#include "sandbox/copies/copies.h"
#include "sandbox/guild/guilds.h"
#include "tests/sandbox/game_tables_test.h"
#include "tests/sandbox/trial_server_test.h"

namespace {

TEST_F(GameTablesTest, WhoFallsInARealmRevivesWhereHeroesEnterIt) {
  auto& copies = game.world.feature<sandbox::Copies>();
  copies.join(*copies.openRun(CopyId::SKYDREAMLAND, 1), player);
  MapPoint entry = player.revivalPlace.value();
  // Takes the map sent on entry, so that the second receiveMap waits for the one after the
  // revival.
  anna.receiveMap();
  defeat(player.zone->monsters.begin()->second, player);
  anna.send(MessageType::PLAYER_RELIVE, {PlayerRevivalRequest::atPoint});
  anna.receiveMap();
  EXPECT_LT(sandbox::distance(player.place, entry), 100) << "there, or beside whoever stands there";
}

TEST_F(GameTablesTest, InARealmClientsShowEverybodyAsReadyToFight) {
  auto& copies = game.world.feature<sandbox::Copies>();
  copies.join(*copies.openRun(CopyId::SKYDREAMLAND, 1), player);
  EXPECT_EQ(anna.receiveMap()->players.at(0).figure.pkMode, PKmodeType::CLUB);
  anna.dropMessages();
  anna.send(MessageType::PLAYER_PKMODE_CHANGE, {PKmodeType::PEACE});
  EXPECT_FALSE(anna.receive(MessageType::PLAYER_PKMODE_CHANGE, 500));
  game.world.removePlayer(player);
  anna.login("anna", anna.id);
  // Outside the realm the hero shows PEACE, so CLUB was not kept as the hero's own mode.
  EXPECT_EQ(anna.enterMap(-1)->players.at(0).figure.pkMode, PKmodeType::PEACE);
}

TEST_F(TrialServerTest, AHeroWhoJoinsAGuildInTheSkyRealmIsNoFoeOfItsMembersAnyMore) {
  auto& guilds = world.feature<sandbox::Guilds>();
  auto* guild = guilds.byStrength().front();
  guilds.join(*guild, anna.id);
  for (auto* player : {&anna, &bo}) {
    player->send(MessageType::ENTER_COPY, {CopyId::SKYDREAMLAND});
    player->receiveMap();
  }
  auto areFoes = [&] {
    // Sides are not compared at once, but after a second in which the world can update them.
    clock.advance(1000);
    return world.player(anna.id)->side != world.player(bo.id)->side;
  };
  EXPECT_TRUE(areFoes());
  guilds.join(*guild, bo.id);
  EXPECT_FALSE(areFoes());
}

}  // namespace
