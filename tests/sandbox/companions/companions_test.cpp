/*
 * Checks how heroes gain and improve the companions that ride or fight with them. State is set
 * directly on the server, then a message, a reported deed or a login triggers the code under test.
 * Mount looks, a pet handed over late and the strength of a pet's blows are each read back from
 * the state that results.
 */
#include "sandbox/companions/companions.h"

#include "data/static/world/map_template.h"
#include "data/static/world/monster_template.h"
#include "protocol/fight.h"
#include "tests/sandbox/game_tables_test.h"
#include "tests/sandbox/trial_server_test.h"
#include "tests/support/game_data.h"

namespace {

TEST_F(TrialServerTest, AChosenOlderMountStaysWhenTheNextStageIsReached) {
  auto horse = [&]() -> auto& { return world.feature<sandbox::Companions>().stateOf(*world.player(anna.id), CompanionKind::rider); };
  // Look 1 is older than stage 3 and was chosen on purpose, so it stays. Look 3 is the current
  // stage itself, and advancing to stage 4 sets it back to 0.
  for (auto [chosen, after] : {std::pair{1, 1}, {3, 0}}) {
    horse().stage = 3;
    horse().look = chosen;
    // Enough for a single request to reach stage 4 in both cases.
    horse().wish = 100'000;
    anna.send(companionMessages(CompanionKind::rider).advance, AdvanceRequest{.autoBuy = true});
    clock.advance(100);
    EXPECT_EQ(std::pair(horse().stage, horse().look), std::pair(4, after));
  }
}

TEST_F(GameTablesTest, AHeroWhoLeftAFirstDungeonTooEarlyStillGetsItsCompanion) {
  constexpr int HORSE = 38, PET = 39;  // the quests whose dungeons bring these companions
  auto has = [&](CompanionKind::Kind kind) {
    return game.world.feature<sandbox::Companions>().read(*game.world.hero(anna.id), kind).stage > 0;
  };
  // This marks the quest as finished and nothing more, so that a test can leave out the deed that
  // normally hands over the companion.
  auto handIn = [&](int quest) { game.world.player(anna.id)->hero.quests[quest].finishedAtSeconds = 1; };
  handIn(HORSE);
  game.world.reportDeed(*game.world.player(anna.id), {sandbox::Deed::questDone, 1, HORSE});
  EXPECT_TRUE(has(CompanionKind::rider));
  handIn(PET);  // the quest is finished, but its completion, which hands over the pet, was not reported
  game.world.removePlayer(*game.world.player(anna.id));
  // Read from the stored hero while the player is offline, which proves that the pet is handed
  // over by the login that follows.
  EXPECT_FALSE(has(CompanionKind::pet));
  anna.login("anna", anna.id);
  clock.advance(100);
  EXPECT_TRUE(has(CompanionKind::pet));
}

TEST(Companions, TalentsMakeAPetStrikeHarderUpToALimit) {
  ASSERT_TRUE(loadTables());
  sandbox::Sandbox game;
  Clock clock{game};
  game.world.bots.botsPerMap = 0;
  FakeClient anna(clock);
  auto& player = *game.world.players.at(anna.enter("anna", "安娜")->userId);
  // The client never enters a map here, so the player is placed in the city zone by hand before
  // the target is spawned beside it.
  player.isOnMap = true;
  player.zone = game.world.openZone(MapTemplateList::CITY_MAPID);
  auto& pet = game.world.feature<sandbox::Companions>().stateOf(player, CompanionKind::pet);
  pet.stage = 1;
  auto& row = allTemplates::monsterTemplateList->getTemplates()[0];
  auto& target = game.world.monsters.spawn(*player.zone, row, player.place);
  target.powers = {.maxHP = 1'000'000'000};
  player.powers = {.maxHP = 1000, .attack = 1000};
  // Blows vary by chance, so the hardest of 40 is compared rather than a single one. Health is
  // refilled before each blow, which makes the difference afterwards the damage of that round
  // alone.
  auto hardestBlow = [&] {
    int hardest = 0;
    for (int blow = 0; blow < 40; ++blow) {
      target.hp = target.powers.maxHP;
      anna.send(MessageType::PET_ATTACK, {target.id, row.serverMonsterType, CompanionFacts::PET_DEFAULT_SKILL_ID, 0, 0});
      clock.advance(3000, 1000);
      hardest = std::max(hardest, target.powers.maxHP - target.hp);
    }
    return hardest;
  };
  int bare = hardestBlow();
  pet.talentLevels.fill(10);
  int talented = hardestBlow();
  EXPECT_GT(talented, bare);
  EXPECT_LE(talented, 2200);  // the owner's blow of 1000, doubled by a critical hit, and a tenth more by chance
}

}  // namespace
