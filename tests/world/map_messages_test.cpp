/*
 * Sends map messages to the scene and checks the players, monsters, pets and gathering objects
 * that result. Changes to the lists are checked directly after sending, while walks need frames to
 * run before the position is compared. Most tests call addSelf() first, because other players are
 * not added before the local one.
 */
#include "tests/world/scene_world.h"

using Messages = SceneWorld;

TEST_F(Messages, AddNobodyBeforeTheLocalPlayer) {
  // The order within a message counts. With player 8 ahead of SELF the list stays empty, while the
  // next message, with SELF first, adds both.
  server.send(MessageType::MAP_USER_ADD, {{playerRecord(8, {200, 200}), playerRecord(SELF, {100, 100})}});
  EXPECT_TRUE(scene.scenePlayerList.getNearlyPlayerList().empty());
  server.send(MessageType::MAP_USER_ADD, {{playerRecord(SELF, {100, 100}, {{100, 100}, {500, 100}}), playerRecord(8, {200, 200})}});
  EXPECT_EQ(scene.scenePlayerList.getNearlyPlayerList().size(), 2u);
  EXPECT_FALSE(scene.scenePlayerList.selfPlayer->isWalking) << "the client alone decides where the local player walks";
  EXPECT_EQ(scene.scenePlayerList.getPlayer(8)->getName(), "p8");
}

TEST_F(Messages, LetPlayersWalkTheRestOfTheirPath) {
  addSelf();
  struct Case {
    const char* what;
    std::vector<MapPoint> path;
    int passed;
    bool walks;
    Point end;
  };
  // The walk starts at the record's position, {200, 200}, and goes on to the points after the
  // passed index. With index 1 of three points just the last one is left; with index 2, or one far
  // beyond the path, nothing is left and the player stands.
  const Case cases[] = {
      {"from its start", {{200, 200}, {240, 200}, {240, 240}}, 0, true, {240, 240}},
      {"the last leg", {{0, 0}, {200, 200}, {240, 200}}, 1, true, {240, 200}},
      {"all points passed", {{0, 0}, {100, 100}, {240, 200}}, 2, false, {200, 200}},
      {"an index beyond the path", {{0, 0}, {240, 200}}, 30000, false, {200, 200}},
      {"standing", {}, 0, false, {200, 200}},
  };
  int64_t id = 20;
  for (auto& each : cases) {
    auto entry = playerRecord(++id, {200, 200}, each.path);
    entry.passedIndex = each.passed;
    server.send(MessageType::MAP_USER_ADD, {{entry}});
    auto other = scene.scenePlayerList.getPlayer(id);
    EXPECT_EQ(other->isWalking, each.walks) << each.what;
    runUntil([&] { return !other->isWalking; });
    EXPECT_EQ(other->getPosition(), each.end) << each.what;
  }
  // Player 21 is the one from the first case, whose walk ended at {240, 240}.
  server.send(MessageType::MAP_USER_ADD, {{playerRecord(21, {900, 900})}});
  EXPECT_EQ(scene.scenePlayerList.getPlayer(21)->getPosition(), (Point{240, 240}))
      << "the message does not move a player who is already on the map";
}

TEST_F(Messages, MoveMonstersToAPointAlongAPathOrAtOnce) {
  addSelf();
  addMonster(1, {300, 300});
  auto hare = scene.sceneMonsterList.getMonster(1);
  // A second record for a known monster makes it walk to the new place instead of replacing it.
  addMonster(1, {340, 300});
  EXPECT_TRUE(hare->isWalking);
  EXPECT_TRUE(runUntil([&] { return !hare->isWalking; }));
  EXPECT_EQ(hare->getPosition(), (Point{340, 300}));
  // A speed of 80 in the message is 80 / 20 = 4 pixels a frame, so ten frames lead from y = 300 to
  // 340, half of the path. In the same way 255 gives the 12.75 below.
  server.send(MessageType::MAP_MONSTER_MOVE, {1, {340, 300}, 80, {{{340, 300}, {340, 380}}, false}});
  runFrames(10);
  EXPECT_EQ(hare->getPosition(), (Point{340, 340}));
  server.send(MessageType::MAP_MONSTER_MOVE, {1, {600, 600}, 255, {{}, true}});
  runFrames(10);
  EXPECT_EQ(hare->getPosition(), (Point{600, 600})) << "the monster is there at once, and its walk has ended";
  EXPECT_FLOAT_EQ(hare->speed, 12.75f);

  server.send(MessageType::MAP_MONSTER_MOVE, {2, {1, 1}, 80, {}});
  EXPECT_EQ(server.takeRequest(MessageType::MAP_MONSTER_MOVE)->monsterId, 2) << "the client asks for an unknown monster";
}

TEST_F(Messages, ShowTheIdOfWhatTheTablesDoNotContain) {
  addSelf();
  server.send(MessageType::MAP_MONSTER_INFO_UPDATE, {{{.monsterId = 5, .templateId = 99999, .maxHP = 9, .currentHP = 9}}});
  EXPECT_EQ(scene.sceneMonsterList.getMonster(5)->getName(), "99999");
  auto owner = playerRecord(8, {100, 100});
  owner.petId = 31000;
  server.send(MessageType::MAP_USER_ADD, {{owner}});
  // The pet is found by the id of its owner, 8, but its name falls back to its own id.
  EXPECT_EQ(scene.scenePetList.getPet(8)->getName(), "31000");
}

TEST_F(Messages, StopGatheringWhenTheServerSaysSo) {
  addSelf();
  server.send(MessageType::MAP_COLLECT_UPDATE, {{{3, true, 0, 77, {400, 400}}}});
  EXPECT_TRUE(scene.sceneCollectList.getCollect(3));
  scene.scenePlayerList.selfPlayer->setCollectId(3);
  // The entry for player 999, who is not on the map, comes first and must not keep the entry for
  // SELF from being handled.
  server.send(MessageType::MAP_COLLECT_STATE, {{{999, 77}, {SELF, 0}}});
  EXPECT_EQ(scene.scenePlayerList.selfPlayer->getCollectId(), -1);
  server.send(MessageType::MAP_COLLECT_UPDATE, {{{3, false}}});
  EXPECT_FALSE(scene.sceneCollectList.getCollect(3));
}

TEST_F(Messages, RemoveALivingMonster) {
  addSelf();
  addMonster(1, {200, 200});
  addMonster(2, {240, 200});
  // No monster has the id 0 or 99; these messages must have no effect, and monster 2 has to stay.
  for (int id : {0, 1, 99}) server.send(MessageType::MAP_REMOVE_MONSTER, {id});
  EXPECT_FALSE(scene.sceneMonsterList.getMonster(1));
  EXPECT_TRUE(scene.sceneMonsterList.getMonster(2));
}
