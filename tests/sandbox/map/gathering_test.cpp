/*
 * Follows a gathering from MAP_COLLECT_START through PLAYER_COLLECT to the reward or the refusal.
 * The simulated clock decides whether enough time lies between the two requests, so the order of
 * sending and advancing matters in each test. The herb tests run in the small world's meadow, and
 * the chest test takes its place, level and duration from a row of the collect table.
 */
#include "data/static/world/collect_template.h"
#include "sandbox/bag/bag.h"
#include "tests/sandbox/game_tables_test.h"
#include "tests/sandbox/small_world_test.h"

namespace {

TEST_F(SmallWorldTest, HerbsCanBeGatheredAndGrowAgain) {
  FakePlayer anna(clock, "anna", "安娜");
  anna.send(MessageType::JUMP_MAP, {MEADOW});
  anna.receiveMap();
  anna.walk({{420, 200}});
  auto herbs = anna.receive(MessageType::MAP_COLLECT_UPDATE);
  ASSERT_TRUE(herbs);
  int herb = herbs->points[0].collectId;
  anna.dropMessages();
  anna.send(MessageType::MAP_COLLECT_START, {herb, HERB});
  anna.send(MessageType::PLAYER_COLLECT);  // after a stall of the connection, both requests arrive together
  EXPECT_EQ(anna.expect(MessageType::MAP_COLLECT_FAIL).collectId, herb) << "otherwise the client counts the herb as gathered";
  // The failed attempt is over, so gathering has to be started again before it can be finished.
  anna.send(MessageType::MAP_COLLECT_START, {herb, HERB});
  clock.advance(2000);
  anna.send(MessageType::PLAYER_COLLECT);
  EXPECT_FALSE(anna.expect(MessageType::MAP_COLLECT_UPDATE).points.at(0).exists);
  EXPECT_TRUE(anna.expect(MessageType::MAP_COLLECT_UPDATE, 30000).points.at(0).exists);
  EXPECT_EQ(game.complaints.lines, std::vector<std::string>()) << "a stalled connection is not the client's fault";
}

TEST_F(SmallWorldTest, AHerbIsForAllWhoGatherItAtTheSameTimeExceptRivals) {
  FakePlayer anna(clock, "anna", "安娜"), bo(clock, "bo", "阿波"), rival(clock, "cai", "小蔡");
  int herb = 0;
  for (auto* player : {&anna, &bo, &rival}) {
    player->send(MessageType::USER_FLY, {MEADOW, 420, 200});
    player->receiveMap();
    herb = game.world.player(player->id)->zone->spots.begin()->first;
    player->send(MessageType::MAP_COLLECT_START, {herb, HERB});
    // After the loop anna has gathered for at least three seconds, bo for two and the rival for
    // one. Only anna reports the end, yet bo must be paid as well.
    clock.advance(1000);
  }
  // Set after all three have started, so whoever shares the herb must be decided when it is
  // gathered.
  game.world.player(rival.id)->side = 1;
  auto copper = [&](const FakePlayer& player) { return game.world.player(player.id)->hero.copper; };
  // All three heroes are new, so the copper of one serves as the starting amount for the others.
  int64_t before = copper(rival);
  anna.send(MessageType::PLAYER_COLLECT);
  clock.advance(100);
  for (auto* player : {&anna, &bo}) EXPECT_GT(copper(*player), before);
  EXPECT_EQ(copper(rival), before);
}

TEST_F(GameTablesTest, AnOldChestHoldsATreasureAndIsNotFilledSoon) {
  constexpr int CHEST = 1003, FORGING_STONE = 101001;
  auto& row = *allTemplates::collectTemplateList->getTemplate(CHEST);
  MapPoint place = sandbox::toMapPoint(row.places.at(0));
  player.level = row.minLevel;
  anna.send(MessageType::USER_FLY, {row.mapId, place.x, place.y});
  ASSERT_TRUE(anna.receiveMap());
  // Spot ids belong to the zone and not to the table, so the chest is recognised by its row and by
  // lying within 100 px of the place in that row.
  auto isChest = [&](auto& entry) { return entry.second.row == &row && sandbox::distance(entry.second.place, place) < 100; };
  auto& spot = std::ranges::find_if(player.zone->spots, isChest)->second;
  anna.send(MessageType::MAP_COLLECT_START, {spot.id, CHEST});
  clock.advance(row.collectTime);
  anna.send(MessageType::PLAYER_COLLECT);
  clock.advance(100);
  EXPECT_GT(game.world.bag.count(player.hero, FORGING_STONE), 0);
  EXPECT_GT(spot.respawnsAtMs, game.world.nowMs + 60'000);
}

}  // namespace
