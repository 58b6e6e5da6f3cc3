/*
 * Checks what a player is told about others who enter, move within and leave her sight. Changes on
 * the server side, made by a second FakePlayer or by setting a monster's walk directly, must show
 * up as messages to anna.
 */
#include "protocol/chat.h"
#include "sandbox/map/travel.h"
#include "tests/sandbox/small_world_test.h"

namespace {

TEST_F(SmallWorldTest, PlayersSeeEachOtherComeWalkTalkAndGo) {
  FakePlayer anna(clock, "anna", "安娜"), bo(clock, "bo", "阿波");
  auto seen = anna.receive(MessageType::MAP_USER_ADD);
  ASSERT_TRUE(seen);
  EXPECT_EQ(seen->players.at(0).figure.nick, "阿波");
  bo.walk({{bo.place.x - 100, bo.place.y}});
  EXPECT_EQ(anna.expect(MessageType::PLAYER_MOVE).userId, bo.id);
  bo.send(MessageType::CHAT, {1, 0, "阿波", bo.id, "你好"});
  EXPECT_EQ(anna.expect(MessageType::CHAT).message, "你好");
  anna.walk({{anna.place.x, 100}, {300, 100}});
  bo.walk({{bo.place.x, 100}, {1750, 100}});  // out of anna's sight
  EXPECT_EQ(anna.expect(MessageType::MAP_USER_REMOVE).userIds, std::vector{bo.id});
  // With anna at x = 300, bo was 1450 px away at x = 1750 and out of sight; at x = 900 the
  // distance is 600 px and he is shown again.
  bo.walk({{900, 100}});
  EXPECT_TRUE(anna.receive(MessageType::MAP_USER_ADD));
  EXPECT_EQ(game.complaints.lines, std::vector<std::string>());
}

TEST_F(SmallWorldTest, AMonsterThatWalksIntoSightIsShown) {
  FakePlayer anna(clock, "anna", "安娜");
  auto& zone = *game.world.openZone(MEADOW);
  game.world.travel.travelTo(*game.world.player(anna.id), zone, MapPoint{100, 600});
  anna.receiveMap();
  auto& hare = zone.monsters.begin()->second;
  hare.place = {1700, 600};
  // The walk leads from 1600 px to 1100 px away from anna, who stands at x = 100, so the hare
  // comes into sight on the way.
  hare.walk = {{hare.place, {1200, 600}}, 400, clock.ms};
  // Keeps the hare from choosing another walk before it arrives.
  hare.wandersAtMs = INT64_MAX;
  anna.dropMessages();
  auto seen = anna.expect(MessageType::MAP_MONSTER_INFO_UPDATE, 3000);
  ASSERT_EQ(seen.monsters.size(), 1u);
  EXPECT_EQ(seen.monsters[0].monsterId, hare.id);
}

}  // namespace
