/*
 * Gives the player's figure a path, runs frames, and compares its position and the
 * PLAYER_MOVE_STEP requests that have reached the server. The numbers rest on a starting place of
 * 100,100 and a speed of 4 points per frame.
 */
#include "tests/world/scene_world.h"

using Walk = SceneWorld;

TEST_F(Walk, OfTheLocalPlayerIsReportedToTheServer) {
  addSelf({100, 100});
  auto& self = *scene.scenePlayerList.selfPlayer;
  bool done = false;
  self.setPath({{100, 100}, {200, 100}, {200, 160}}, [&] { done = true; });
  EXPECT_TRUE(runUntil([&] { return done; }));
  EXPECT_EQ(self.getPosition(), (Point{200, 160}));
  EXPECT_EQ(self.getDir(), DirectType::rightBottom);
  std::string steps;
  while (auto step = server.takeRequest(MessageType::PLAYER_MOVE_STEP))
    steps += std::to_string(step->place.x) + "," + std::to_string(step->place.y) + " " + std::to_string(step->step) + "; ";
  // Reports come every 40 points on the first stretch, then at the corner, where the step rises to
  // 1, and at the end.
  EXPECT_EQ(steps, "100,100 0; 140,100 0; 180,100 0; 200,100 1; 200,136 1; 200,160 1; ");
}

TEST_F(Walk, KeepsItsSpeedWhenFramesAreSlow) {
  addSelf();
  auto& self = *scene.scenePlayerList.selfPlayer;
  self.setPath({{500, 100}});
  runFrames(10, 3);
  // Ten slow frames count as three each, so the walk covers 30 * 4 = 120 points.
  EXPECT_EQ(self.getPosition(), (Point{100 + 4 * 30, 100}));
  self.speed = 8;
  runFrames(5);
  EXPECT_EQ(self.getPosition(), (Point{220 + 8 * 5, 100})) << "a new speed takes effect at once";
}

TEST_F(Walk, CallsBackAtItsEndButNotWhenItIsStopped) {
  addSelf();
  auto& self = *scene.scenePlayerList.selfPlayer;
  self.setPath({{500, 100}}, [] { FAIL() << "the walk was stopped"; });
  runFrames(10);
  self.walkStop();
  runFrames(10);
  EXPECT_FALSE(self.isWalking);
  EXPECT_EQ(self.getPosition(), (Point{140, 100}));
  self.setPath({{500, 100}});
  bool done = false;
  // The empty path replaces the walk to 500,100 before a frame has run, so the figure stays at
  // 140,100.
  self.setPath({}, [&] { done = true; });
  runFrames(10);
  EXPECT_TRUE(done) << "an empty path ends at once";
  EXPECT_EQ(self.getPosition(), (Point{140, 100}));
}

TEST_F(Walk, DoesNotReportTheSamePositionTwiceUnlessTheMapHasChanged) {
  auto reports = [&](int step) {
    scene.scenePlayerList.selfPlayer->reportPosition({100, 200}, step);
    return server.takeRequestCount(MessageType::PLAYER_MOVE_STEP);
  };
  addSelf();
  EXPECT_EQ(reports(3), 1);
  // A different step alone does not make the same place worth a report.
  EXPECT_EQ(reports(PlayerMoveStepRequest::STOPPED), 0);
  scene.clear();
  addSelf();
  EXPECT_EQ(reports(0), 1);
}
