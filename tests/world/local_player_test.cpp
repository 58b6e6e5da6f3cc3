/*
 * Runs the local player through frames on a test map and checks where it goes, what is shown and
 * which requests reach the test server. Input comes from the global joystick direction, from
 * direct calls to the scene module, or from messages that the server sends. Requests stay queued
 * until a test takes or drops them, so tests clear old ones before they count new ones. One
 * fixture draws its own ground, a second adds a plant to gather, and a third starts at a gate and
 * counts tips. The fixtures load the tables before they build the map.
 */
#include <cmath>
#include <map>
#include <numbers>

#include "core/events/trigger.h"
#include "core/notice.h"
#include "data/static/copies/copy_id.h"
#include "data/static/world/collect_template.h"
#include "data/static/world/map_template.h"
#include "engine/base/chance.h"
#include "protocol/items.h"
#include "tests/support/game_data.h"
#include "tests/support/screen_test.h"
#include "tests/support/test_map.h"
#include "world/install.h"
#include "world/scene/scene_module.h"
#include "world/views/scene_player.h"

// The map is drawn for these tests: a tree, a house, a cliff, a river with a ford, a flower bed beyond the river, and a wood.
struct LocalPlayerTest : ScreenTest {
  // '#' marks a blocked cell. The fifth column is open in the second row but closed in the third,
  // so it is a dead end for someone who comes from above.
  static constexpr std::string_view CLIFF[] = {"###.....#", "####.###.", "#######..", "#######..", "#######.#"};
  static constexpr int LEFT = 22, TOP = 5;  // position of the cliff, in cells
  static constexpr int WOOD = 20;           // first row of the wood
  TestMap map;
  Ref<SelfScenePlayerInfo> self;

  // The comma expression loads the tables, then writes the map file, and only then passes 1 to
  // TestMap. The order matters because drawGround() looks up the map's path in the tables. self is
  // declared after map and can therefore be taken from it.
  LocalPlayerTest()
      : ScreenTest({installWorld}, {.width = 1280, .height = 720}),
        map((loadTables(), drawGround(), 1)),
        self(map.scene.scenePlayerList.selfPlayer) {
    map.server.dropRequests(MessageType::MAP_ENTER);
  }
  // Returns true for the cells that an obstacle covers, and writeMap() calls it to draw the map.
  // Cells are 40 pixels wide, so the tree at column 10, row 5 covers x 400 to 440 and y 200 to
  // 240. Row 16 is left out of the river and forms the ford, y 640 to 680.
  static bool isEmpty(int column, int row) {
    bool tree = column == 10 && row == 5, house = column >= 10 && column < 18 && row >= 8 && row < 12;
    bool river = column >= 40 && column < 43 && row < WOOD && row != 16, flowers = column >= 45 && column < 48 && row >= 17 && row < 19;
    // A cell to the left of the cliff or above it gives a negative difference, which the cast
    // turns into a huge number. Column 21 gives -1 and so fails x < size(), which makes a separate
    // check for negative values unnecessary.
    size_t x = static_cast<size_t>(column - LEFT), y = static_cast<size_t>(row - TOP);
    bool cliff = y < std::size(CLIFF) && x < CLIFF[y].size() && CLIFF[y][x] == '#';
    // From row 27 on the wood is solid. In rows 20 to 26 a cell is blocked if its draw from 0 to 9
    // is 0 or 1, about one in five. The key comes from the cell itself, for example 20 * 50 + 3 =
    // 1003, and not from the order of the calls.
    bool wood = row >= 27 || (row >= WOOD && chance::integerForKey(static_cast<uint64_t>(row * 50 + column), 0, 9) < 2);
    return tree || house || cliff || river || flowers || wood;
  }
  static void drawGround() {
    int path = allTemplates::mapTemplateList->getTemplate(TestMap::MAP)->mapPath;
    writeMap(std::filesystem::path(files::updateFolder()), path, isEmpty);
  }
  // The sine is negated because y grows downwards on the map: an angle of pi / 2 gives {0, -1},
  // which is up.
  void steer(double angle) { globalData.joystickDirection = {static_cast<float>(std::cos(angle)), -static_cast<float>(std::sin(angle))}; }
};

TEST_F(LocalPlayerTest, DoesNotTrembleWhileTheMapMoves) {
  auto& view = *globalManager.sceneModule->figures.find(*self);
  self->speed = 3.35f;  // no whole number of pixels
  self->setPath({self->getPosition(), {400, 800}});
  app().runFrames(50);  // until the view moves with the player
  // Takes the player's own origin in the window, in whole device pixels. While the map scrolls
  // beneath the player, this value must stay the same although the speed has a fraction.
  auto pixel = [&] { return std::lround(view.toWindow({0, 0}).x * app().pixelScale()); };
  auto firstPixel = pixel();
  for (int frame = 0; frame < 1000 && self->isWalking && self->getPosition().x > 700; ++frame) {
    ASSERT_EQ(pixel(), firstPixel);
    app().runFrames(1);
  }
  // Makes sure that the loop ended because the player had covered the distance, and not because it
  // stopped early or the frames ran out.
  EXPECT_LE(self->getPosition().x, 700);
}

TEST_F(LocalPlayerTest, WalksWhereThePadPoints) {
  auto place = MapPoint::of(self->getPosition());
  // Clears earlier moves so that the next request taken is the one that the joystick causes.
  map.server.dropRequests(MessageType::PLAYER_MOVE);
  globalData.joystickDirection = {1, 0};
  app().runFrames(1);
  auto walk = map.server.takeRequest(MessageType::PLAYER_MOVE);
  ASSERT_TRUE(walk);
  // The first report has two points, the old place and a point TestMap::SPEED further to the
  // right.
  EXPECT_EQ(walk->path, (std::vector<MapPoint>{place, {place.x + TestMap::SPEED, place.y}}));
  app().runFrames(70);
  EXPECT_TRUE(self->isWalking);
  // Discards what was reported during the 70 frames, so that the count below covers just the
  // change of direction.
  map.server.dropRequests(MessageType::PLAYER_MOVE);
  globalData.joystickDirection = {0, -1};  // up
  app().runFrames(7);
  EXPECT_EQ(self->getDir(), DirectType::rightTop);
  EXPECT_EQ(map.server.takeRequestCount(MessageType::PLAYER_MOVE), 1);
  globalData.joystickDirection = {};
  app().runFrames(21);
  EXPECT_FALSE(self->isWalking);
  EXPECT_EQ(map.server.takeRequestCount(MessageType::PLAYER_MOVE), 0) << "releasing the joystick is not reported";
}

TEST_F(LocalPlayerTest, GoesAroundATreeAndNotThroughIt) {
  // y = 220 is the middle of the tree's row, 200 to 240, so the straight way to the right is
  // blocked and the player has to leave that row.
  self->setScenePos({385, 220});  // the tree stands between 400 and 440
  globalData.joystickDirection = {1, 0};
  for (int frame = 0; frame < 200 && self->getPosition().x < 500; ++frame) {
    // Checked before every frame, so that even a short cut through a corner of the tree would be
    // noticed.
    ASSERT_TRUE(map.scene.sceneMapList.canWalk(self->getPosition()));
    app().runFrames(1);
  }
  EXPECT_GE(self->getPosition().x, 500);
}

TEST_F(LocalPlayerTest, DoesNotTrembleInAWoodWhileItRides) {
  // The seed makes the 50 places and directions the same in each run, so a failing ride can be
  // repeated.
  chance::seed(4);
  self->speed = pixelsPerFrame(110);
  for (int ride = 0; ride < 50; ++ride) {
    Point place;
    // Draws place and direction anew until the place is walkable. y runs from 800, the first row
    // of the wood, to 1070, just above the solid part at 1080. The angle, 0 to 6.28, covers the
    // full circle.
    do {
      place = {static_cast<float>(chance::integer(40, 1560)), static_cast<float>(chance::integer(WOOD * 40, 1070))};
      steer(static_cast<double>(chance::integer(0, 628)) / 100);
    } while (!map.scene.sceneMapList.canWalk(place));
    // Ends the walk of the previous ride before the player is put elsewhere.
    self->walkStop();
    self->setScenePos(place);
    float backwardDistance = 0;
    int turnCount = 0;
    Point lastStep, direction = globalData.joystickDirection;
    for (int frame = 0; frame < 120; ++frame) {
      Point before = self->getPosition();
      app().runFrames(1);
      Point step = self->getPosition() - before;
      // The negated dot product is the part of the step that goes against the joystick; steps
      // forwards or sideways add 0. With the direction {1, 0}, a step of {-3, 2} adds 3 and a step
      // of {3, 2} adds nothing.
      backwardDistance += std::max(0.f, -step.y * direction.y - step.x * direction.x);
      // A negative dot product of two steps means a turn by more than 90 degrees.
      if (step.x * lastStep.x + step.y * lastStep.y < 0) ++turnCount;
      // Frames without movement are left out, so a reversal is also counted if the player pauses
      // before it.
      if (step != Point{}) lastStep = step;
    }
    // Small detours around trees are allowed: less than one grid cell backwards in total and at
    // most three reversals within 120 frames.
    EXPECT_LT(backwardDistance, GlobalData::GRID_SIZE) << place.x << " " << place.y << " to " << direction.x << " " << direction.y;
    EXPECT_LT(turnCount, 4) << place.x << " " << place.y << " to " << direction.x << " " << direction.y;
  }
}

TEST_F(LocalPlayerTest, TurnsRoundOnceToPassACliff) {
  // This is {1113, 191}, 9 pixels above the cliff's sixth column. The joystick leans slightly to
  // the left, towards the dead end in the fifth column, so the player has to turn away from it to
  // get down.
  self->setScenePos({LEFT * 40 + 233, TOP * 40 - 9});
  self->speed = pixelsPerFrame(110);
  globalData.joystickDirection = {-0.09f, 1};  // down
  // The limit is y = 370, which lies within the last row of the cliff, 360 to 400.
  EXPECT_TRUE(app().runUntil([&] { return self->getPosition().y > (TOP + 4) * 40 + 10; }));
}

TEST_F(LocalPlayerTest, SlidesAlongAHouseIfTheJoystickPointsAtItDiagonally) {
  // The house covers x 400 to 720 and y 320 to 480, so the player starts 20 pixels below its wall.
  // The upward part of the direction is soon blocked, and the part to the right has to carry on.
  self->setScenePos({420, 500});
  globalData.joystickDirection = {0.7f, -0.7f};  // up and to the right
  runSeconds(1);
  EXPECT_GT(self->getPosition().x, 500);
}

TEST_F(LocalPlayerTest, WalksToTheNearSideOfATappedObstacle) {
  // Returns where a tap leads: the target of the new path, or the starting point if the tap causes
  // no walk. In that case the distance checks below fail, as both starting points are too far from
  // the expected places.
  auto end = [&](Point from, Point tapped) {
    self->walkStop();
    self->setScenePos(from);
    globalManager.sceneModule->walkTester.tapGround(tapped);
    return self->isWalking ? self->pathTarget : from;
  };
  // ROOF is the middle of the house and FLOWERS the middle of the bed, x 1800 to 1920 and y 680 to
  // 760. BANK lies to the left of the river, x 1600 to 1720, so a target within 100 pixels of
  // FLOWERS is on the far side.
  constexpr Point BELOW{560, 600}, ROOF{560, 400}, BANK{1550, 700}, FLOWERS{1860, 720};
  EXPECT_LT(distance(end(BELOW, ROOF), {560, 500}), 60);
  EXPECT_LT(distance(end(BANK, FLOWERS), FLOWERS), 100) << "the way leads across the ford";
}

TEST_F(LocalPlayerTest, StandsStillAtTheEdgeOfTheMapIfTheJoystickPointsOutside) {
  // In units of pi these are right, up, left and down.
  for (double angle : {0., 0.5, 1., 1.5}) {
    self->setScenePos(Point(TestMap::PLACE));
    self->speed = 20;
    steer(angle * std::numbers::pi);
    // Five seconds at a high speed bring the player to where it stops. In the second after that
    // its position must stay exactly equal, so even trembling by a fraction of a pixel fails.
    runSeconds(5);
    Point edge = self->getPosition();
    runSeconds(1);
    EXPECT_EQ(self->getPosition(), edge) << angle;
  }
}

TEST_F(LocalPlayerTest, ShowsTheEffectOfASkillAlsoIfABasicAttackFollowsInTheSameFrame) {
  constexpr int WHIRL = 102, BLOW = 101;
  // Both behaviors start without a frame between them. One effect must remain afterwards, so the
  // second call must not clear away what the first has shown.
  for (int skill : {WHIRL, BLOW})
    self->behaviors->doBehavior({.attackId = TestMap::SELF,
                                 .attackType = SceneObjType::player,
                                 .skillTemplateId = skill,
                                 .aimedPosition = self->getPosition() + Point{50, 0}});
  EXPECT_EQ(layers().effectContainer->children().size(), 1u);
}

TEST_F(LocalPlayerTest, TheMarksOfAnAttackVanishWhenTheFighterDies) {
  BehaviorInfo mark{.attackId = TestMap::SELF, .attackType = SceneObjType::player, .skillTemplateId = 9101, .aimedPosition = Point{50, 0}};
  // Runs 20 frames before it counts, so that effects have time to appear or to go.
  auto shown = [&] {
    app().runFrames(20);
    return layers().effectContainer->children().size();
  };
  self->behaviors->doBehavior(mark);
  EXPECT_EQ(shown(), 1u);
  // The health drops to 0 before the hit is reported, so the player is already dead when the
  // second behavior runs.
  self->setCurrentHp(0);
  mark.type = BehaviorType::behit;
  self->behaviors->doBehavior(mark);
  EXPECT_EQ(shown(), 0u);
}

// Everywhere, the client requests one drop every 20 frames. In dungeons with a hunt for drops, also one near the feet every 7 frames.
TEST_F(LocalPlayerTest, PicksUpDropsNearItsFeetFasterInDungeonsWithAHunt) {
  // Each case runs for 140 frames. The general request every 20 frames gives 140 / 20 = 7 drops,
  // and the one near the feet every 7 frames gives another 140 / 7 = 20, together 27. At 49 pixels
  // a drop counts as near, at 50 no more.
  struct Case {
    int copyId, away, taken;
  };
  auto& drops = map.scene.sceneDropList;
  selfInfo().baggageMaxCount = 10;
  for (auto [copyId, away, taken] : {Case{-1, 49, 7}, {CopyId::TANBAO, 50, 7}, {CopyId::TANBAO, 49, 27}, {CopyId::YICHUI, 49, 27}}) {
    globalData.currentCopyId = copyId;
    // The ids 1 to 30 are used again in each case, so the drops of the case before have to go
    // first.
    drops.clear();
    TargetDropitemAdd heap;
    // 30 drops are more than the 27 that can be requested, so the supply does not limit the
    // result.
    for (int id = 1; id <= 30; ++id) heap.drops.push_back({.dropId = id, .x = TestMap::PLACE.x + away, .y = TestMap::PLACE.y});
    map.server.send(MessageType::TARGET_DROPITEM_ADD, heap);
    // Counts the drops that may still be requested; the decrease over the 140 frames is compared
    // with the expected number.
    auto left = [&] { return std::ranges::count_if(drops.records(), [](auto& each) { return each.second->localPickEnable; }); };
    auto before = left();
    app().runFrames(140);
    EXPECT_EQ(before - left(), taken) << copyId << " " << away;
  }
}

TEST_F(LocalPlayerTest, ItsSpriteFloatsAroundItsHeadInFrontAndBehind) {
  chance::seed(1);
  auto entry = TestMap::playerRecord(TestMap::SELF, "少侠", 1, TestMap::PLACE);
  entry.figure.look.styles.push_back({CharacterInfo::sprite, 1});
  // Enters the map anew so that the player can be added again, this time with a sprite in its
  // look. The view is then found through selfOnMap(), because self was taken before this second
  // entry.
  map.server.send(MessageType::MAP_ENTER, {TestMap::MAP, TestMap::PLACE.x, TestMap::PLACE.y});
  app().runFrames(10);
  map.addPlayer(entry);
  runSeconds(1);
  auto& view = dynamic_cast<ScenePlayer&>(*globalManager.sceneModule->figures.find(*selfOnMap()));
  auto* sprite = view.getSpriteEffect();
  ASSERT_TRUE(sprite);
  std::map<bool, float> heightWhenBehind;
  // Runs until the sprite has been seen both in front and behind, since each new key adds an entry
  // to the map. The loop ends in the frame of the first change, so the two heights come from
  // neighbouring frames, just before and just after it.
  for (int frame = 0; frame < 3000 && heightWhenBehind.size() < 2; ++frame) {
    Point before = sprite->position();
    app().runFrames(1);
    ASSERT_LT(distance(before, sprite->position()), 5) << "the sprite moves smoothly";
    heightWhenBehind[sprite->z() < view.getCharacter()->z()] = sprite->y();
  }
  ASSERT_EQ(heightWhenBehind.size(), 2u);
  EXPECT_GT(heightWhenBehind[true], heightWhenBehind[false]);
}

// The base class has loaded the tables before this member is initialised, so the list of templates
// can be read here.
struct GatheringTest : LocalPlayerTest {
  const CollectTemplateInfo& herb = allTemplates::collectTemplateList->getTemplates().front();
};

TEST_F(GatheringTest, EndsWhenTheMapIsLeft) {
  auto object = make<SceneCollectInfo>(5, herb);
  map.scene.sceneCollectList.addCollect(object);
  self->setCollectId(5);
  ASSERT_EQ(map.server.takeRequestCount(MessageType::MAP_COLLECT_START), 1);
  map.server.send(MessageType::MAP_ENTER, {1001, 900, 700});
  EXPECT_EQ(map.server.takeRequestCount(MessageType::MAP_COLLECT_START), 1) << "the server is told of the end";
  map.addPlayer(TestMap::SELF, "少侠", 1, {900, 700});
  // Reckons 16 units of collectTime for a frame and adds 60 frames, so a time of 3200 gives 260
  // frames. The gathering would have finished by then if it had gone on, and no JUMP_MAP may come
  // from it.
  app().runFrames(herb.collectTime / 16 + 60);
  EXPECT_EQ(map.server.takeRequestCount(MessageType::JUMP_MAP), 0);
}

// If the gathering went on, the player could neither fight nor gather any more.
TEST_F(GatheringTest, EndsWhenAFightBegins) {
  auto& herbs = map.scene.sceneCollectList;
  for (int id : {5, 6}) herbs.addCollect(make<SceneCollectInfo>(id, herb));
  auto& attack = globalManager.sceneModule->attackTester;
  // The server announces an attack on the player that lands only after a delay; the announcement
  // alone has to end the gathering.
  auto boss = [&] {
    map.server.send(MessageType::TARGET_ATTACKED_WAITING, {.kind = SceneObjType::player, .roleId = TestMap::SELF, .durationMs = 3000});
  };
  for (auto& begin : std::initializer_list<std::function<void()>>{[&] { attack.startAttack(); }, [&] { attack.startAFK(); }, boss}) {
    self->setCollectId(5);
    // Start and end of a gathering are reported with the same message type. The report of the
    // start is dropped here, so the one counted below is the end.
    map.server.dropRequests(MessageType::MAP_COLLECT_START);
    begin();
    EXPECT_EQ(self->getCollectId(), -1);
    EXPECT_EQ(map.server.takeRequestCount(MessageType::MAP_COLLECT_START), 1) << "the server is told of the end";
  }
  // Player and object get the same camp, 1, so the gathering must be refused before anything is
  // sent.
  self->warState = herbs.getCollect(6)->warState = 1;
  self->setCollectId(6);
  EXPECT_EQ(self->getCollectId(), -1) << "objects of the hero's own camp cannot be gathered";
  EXPECT_EQ(map.server.takeRequestCount(MessageType::MAP_COLLECT_START), 0);
}

TEST_F(GatheringTest, WaitsUntilAnHerbAppearsUnlessThePlayerStops) {
  // Lets 30 frames pass without an herb, then puts one at the player's feet and gives the player
  // 30 more frames to react.
  auto growHerb = [&] {
    app().runFrames(30);
    auto grown = make<SceneCollectInfo>(5, herb);
    grown->setScenePos(self->getPosition());
    map.scene.sceneCollectList.addCollect(grown);
    app().runFrames(30);
  };
  auto& walk = globalManager.sceneModule->walkTester;
  walk.gatherNearestOrWait(herb.templateId);
  // Stopping must also cancel the waiting, or the herb that grows afterwards would be gathered.
  walk.stopMoving();
  growHerb();
  EXPECT_NE(self->getCollectId(), 5);
  // The second round uses id 5 again, so the first herb is removed. The second request is not
  // stopped and must lead to gathering.
  map.scene.sceneCollectList.removeCollect(5);
  walk.gatherNearestOrWait(herb.templateId);
  growHerb();
  EXPECT_EQ(self->getCollectId(), 5);
  map.scene.sceneCollectList.removeCollect(5);
}

TEST_F(GatheringTest, IsNotInterruptedByASecondRequestForTheSameObject) {
  auto object = make<SceneCollectInfo>(5, herb);
  map.scene.sceneCollectList.addCollect(object);
  self->setCollectId(5);
  map.server.dropRequests(MessageType::MAP_COLLECT_START);
  // The same object is requested in two ways, directly and through the event with its template id.
  // Neither may restart the gathering, which would send another request.
  globalManager.sceneModule->walkTester.walkToCollect(object);
  bus().dispatch(GlobalEventType::trigger_walkToCollect, herb.templateId);
  EXPECT_EQ(map.server.takeRequestCount(MessageType::MAP_COLLECT_START), 0);
  EXPECT_EQ(self->getCollectId(), 5);
}

TEST_F(GatheringTest, WalksOnlyOnceIfNothingGrowsThere) {
  // Makes the herb's map the current one although no herb has been added to it. The player sets
  // out once, finds nothing, and must not set out again within the 20 seconds.
  globalData.currentMapId = herb.mapId;
  map.server.dropRequests(MessageType::PLAYER_MOVE);
  globalManager.sceneModule->walkTester.walkToCollectTemplate(herb.templateId);
  runSeconds(20);
  EXPECT_EQ(map.server.takeRequestCount(MessageType::PLAYER_MOVE), 1);
}

struct GateTest : ScreenTest, Notice {
  static constexpr MapPoint HOME{60, 700}, HILL{2340, 1060};  // HOME: gate 2, to the town; HILL: gate 3, from level 8 on
  TestMap map;
  int tips = 0;
  GateTest() : ScreenTest({installWorld}), map((loadTables(), 1), HOME) {
    // Level 7 is one too low for the gate at HILL.
    map.server.dropRequests(MessageType::MAP_ENTER);
    selfInfo().level = 7;
    useNotice(this);
  }
  // The fixture itself is the registered notice, so it is unregistered before it is destroyed.
  ~GateTest() override { useNotice(nullptr); }
  void showTip(std::string_view) override { ++tips; }
  void showCombatChange(int64_t, int64_t) override {}
  int takeRequestedGate() {  // 0 = none
    auto request = map.server.takeRequest(MessageType::MAP_ENTER);
    if (!request) return 0;
    app().runUntil([&] { return !has("loadingBar"); });  // until the client no longer waits for an answer
    return request->gateId;
  }
};

TEST_F(GateTest, TakesThePlayerWhoComesFromOutsideItsReach) {
  // Puts the player at a place, gives the gates 16 frames to notice and returns the gate
  // requested, or 0.
  auto stand = [&](Point place) {
    selfOnMap()->setScenePos(place);
    app().runFrames(16);
    return takeRequestedGate();
  };
  Point aside{1200, 700};
  EXPECT_EQ(stand(HOME), 0) << "the player has just arrived there";
  // Standing aside between two visits matters: a gate takes the player only after a stay outside
  // its reach.
  EXPECT_EQ(stand(aside), 0);
  EXPECT_EQ(stand(HILL), 0) << "the player's level is too low";
  EXPECT_EQ(stand(aside), 0);
  EXPECT_EQ(stand(HOME), 2);
  selfInfo().level = 8;
  EXPECT_EQ(stand(aside), 0);
  EXPECT_EQ(stand(HILL), 3);
  EXPECT_EQ(stand(aside), 0);
  selfOnMap()->stateInfo.setAfk();
  EXPECT_EQ(stand(HILL), 0) << "auto-fight does not leave the map";
  selfOnMap()->stateInfo.setCommon();
  EXPECT_EQ(stand(HILL), 0) << "the gate also ignores a hero who was inside its reach when auto-fight ended";
  // 70 pixels to the left of HILL already counts as outside, so the next visit works again.
  EXPECT_EQ(stand(Point(HILL) + Point{-70, 0}), 0);
  EXPECT_EQ(stand(HILL), 3);
}

TEST_F(GateTest, DoesNotTakeAPlayerWhoIsRevivedThere) {
  // The player first leaves the reach of the gate at HOME. Otherwise the gate would ignore it as
  // someone who has just arrived, and the revival would not be tested.
  selfOnMap()->setScenePos({1200, 700});
  app().runFrames(16);
  selfOnMap()->stateInfo.setServerState(RoleState::dead);
  map.server.send(MessageType::PLAYER_RELIVE, {selfInfo().userId, HOME.x, HOME.y, 100});
  app().runFrames(32);
  EXPECT_EQ(takeRequestedGate(), 0);
}

TEST_F(GateTest, LetsThePlayerContinueIfTheServerDoesNotAnswer) {
  auto& walk = globalManager.sceneModule->walkTester;
  // The second attempt shows that the first one, which got no answer, leaves nothing behind that
  // blocks the gate. The connection must survive both.
  for (int attempt = 1; attempt <= 2; ++attempt) {
    walk.walkToGate(2);
    app().runFrames(10);
    EXPECT_TRUE(has("loadingBar"));
    EXPECT_EQ(map.server.takeRequestCount(MessageType::MAP_ENTER), 1);
    EXPECT_TRUE(app().runUntil([&] { return !has("loadingBar"); }));
    EXPECT_TRUE(serverSocket().isConnected());
  }
}

TEST_F(GateTest, KeepsThePlayerWhileTheConnectionIsSilent) {
  int64_t silence = 2000;
  serverSocket().setTransport([&](auto&, int) { return std::make_unique<SilentConnection>(silence); });
  serverSocket().connect("server", 1, map.server, [](bool) {});
  app().runFrames(1);
  globalManager.sceneModule->walkTester.walkToGate(2);
  // The loading bar has to stay for these 400 frames while the connection is silent, and may go
  // once the silence is set to 0.
  app().runFrames(400);
  EXPECT_TRUE(has("loadingBar"));
  silence = 0;
  EXPECT_TRUE(app().runUntil([&] { return !has("loadingBar"); }));
}

TEST_F(GateTest, TellsThePlayerOnceForEachTapThatItIsClosed) {
  auto& walk = globalManager.sceneModule->walkTester;
  // The gate at HILL is 340 pixels away, so the first tap needs a real walk. The exact count after
  // 200 frames shows that waiting at the closed gate does not repeat the tip.
  selfOnMap()->setScenePos({2000, 1060});
  app().runFrames(16);
  for (int tap = 1; tap <= 2; ++tap) {  // the first tap starts the walk to the gate; at the second one, the hero is already there
    walk.walkToGate(3);
    app().runFrames(200);
    EXPECT_EQ(tips, tap);
  }
  selfInfo().level = 8;
  walk.walkToGate(3);
  app().runFrames(30);
  EXPECT_EQ(takeRequestedGate(), 3);
}

TEST_F(LocalPlayerTest, FightsOnAgainstTheNextPlayerWhoIsTappedOrAttacks) {
  map.addPlayer(8, "云雀", 5, {1300, 760});
  map.addPlayer(9, "青鸾", 5, {1160, 760});
  runSeconds(1);
  auto other = [&](int id) { return map.scene.scenePlayerList.getPlayer(id); };
  globalData.currentCopyId = CopyId::YUANGU;  // a dungeon in which players fight in camps
  globalData.currentMapId = MapTemplateList::CHAOS_MAPID;
  other(8)->warState = other(9)->warState = 2;
  auto tap = [&](int id) { globalManager.sceneModule->figures.find(*other(id))->doMouseClick(); };
  // With no fight going on, a first tap selects and a second one attacks. During a fight, a single
  // tap on another player is enough to change the target.
  tap(8);
  EXPECT_FALSE(self->stateInfo.doingAttack()) << "the first tap only selects";
  tap(8);
  EXPECT_TRUE(self->stateInfo.getAttack());
  tap(9);
  EXPECT_TRUE(other(9)->getIsSelect());
  EXPECT_TRUE(self->stateInfo.getAttack());
  // The current target dies before player 8 strikes, so the fight has to pass to the one who
  // attacks.
  other(9)->stateInfo.setServerState(RoleState::dead);
  self->behaviors->doBehavior({.type = BehaviorType::behit,
                               .attackId = 8,
                               .attackType = SceneObjType::player,
                               .skillTemplateId = 9,
                               .behitId = TestMap::SELF,
                               .behitType = SceneObjType::player});
  app().runFrames(20);
  EXPECT_TRUE(other(8)->getIsSelect());
  EXPECT_TRUE(self->stateInfo.getAttack());
}

TEST_F(LocalPlayerTest, MountsAgainAfterAFight) {
  // Goes through a fight, a death and the return to peace without a frame in between. One request
  // in total means that the player mounts again, but not at each change of state.
  for (uint32_t state : std::initializer_list<uint32_t>{RoleState::fighting, RoleState::dead, RoleState::common, RoleState::ready})
    self->stateInfo.setServerState(state);
  EXPECT_EQ(map.server.takeRequestCount(MessageType::RIDER_UPDOWN), 1);
}

TEST_F(LocalPlayerTest, DismountsWhenItDiesOrIsTransformed) {
  constexpr int BITE = 9;
  // The hit comes first and the state of death directly after it. The player stays mounted for at
  // least two frames and dismounts later, which the runUntil() below waits for.
  auto fall = [&] {
    self->behaviors->doBehavior({.type = BehaviorType::behit, .skillTemplateId = BITE});
    self->stateInfo.setServerState(RoleState::dead);
    app().runFrames(2);
    EXPECT_TRUE(self->figureInfo->getIsHorse()) << "the hit has not landed yet";
  };
  for (auto& change : std::initializer_list<std::function<void()>>{fall, [&] { self->figureInfo->characterInfo->forceChange(2001); }}) {
    // The change before has left the player on foot, so it is mounted again for each way of
    // falling off.
    self->figureInfo->setIsHorse(true);
    change();
    ASSERT_TRUE(app().runUntil([&] { return !self->figureInfo->getIsHorse(); }));
    auto request = map.server.takeRequest(MessageType::RIDER_UPDOWN);
    ASSERT_TRUE(request);
    EXPECT_FALSE(request->mounted);
  }
}
