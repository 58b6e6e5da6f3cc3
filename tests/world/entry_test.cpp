/*
 * Tests how the hero enters, changes and loses maps, seen from two sides. InSandbox connects the
 * client to a sandbox server that moves its own copy of the hero and collects complaints about
 * what the client reports. Entry has no such server: the test sends the messages itself and so
 * chooses their order and timing. In both, a map is ready only when its data and the player's own
 * hero have arrived, in either order, and readyMapCount counts these moments.
 */
#include <cmath>

#include "core/events/player.h"
#include "core/events/trigger.h"
#include "data/model/hero/self_player_info.h"
#include "data/static/world/map_template.h"
#include "data/static/world/monster_template.h"
#include "net/install.h"
#include "protocol/world.h"
#include "tests/sandbox/small_world.h"
#include "tests/support/fake_server.h"
#include "tests/support/sandbox_client.h"
#include "tests/support/screen_test.h"
#include "world/install.h"

struct InSandbox : ScreenTest, SandboxClient {
  InSandbox() : ScreenTest({installNet, installWorld}) {}
  // The server learns of a stop from a message, so the two positions are compared until they agree
  // within 2 units or the time is up.
  bool serverKnowsPosition() {  // soon after a stop
    return app().runUntil([this] { return distance(serverHero().place, selfOnMap()->getPosition()) < 2; }, 30);
  }
};

TEST_F(InSandbox, ANewHeroCanWalkOnTheFirstMap) {
  ASSERT_TRUE(waitForMap());
  EXPECT_EQ(globalData.currentMapId, 1001);
  EXPECT_FALSE(has("loadingBar")) << "the loading screen has gone";
  Point from = selfOnMap()->getPosition(), target = from + Point{200, 0};
  tapGround(target);
  EXPECT_TRUE(selfOnMap()->isWalking) << "a tap is answered at once";
  EXPECT_TRUE(app().runUntil([] { return !selfOnMap()->isWalking; }));
  // The walk is 200 long, so a hero who has hardly moved fails this limit.
  EXPECT_LT(distance(selfOnMap()->getPosition(), target), 40);
  EXPECT_TRUE(serverKnowsPosition());
  EXPECT_EQ(game.complaints.lines, std::vector<std::string>());
}

TEST_F(InSandbox, TheServerKnowsThePositionOfAHeroSteeredInCircles) {
  ASSERT_TRUE(waitForMap());
  for (int i = 0; i < 300; ++i) {
    // The direction turns by 1/20 radian per frame: 300 frames make 15 radians, or more than two
    // full circles.
    globalData.joystickDirection = {std::cos(static_cast<float>(i) / 20), std::sin(static_cast<float>(i) / 20)};
    app().runFrames(1);
  }
  globalData.joystickDirection = {};
  EXPECT_TRUE(app().runUntil([] { return !selfOnMap()->isWalking; }));  // the hero still walks to the point that was chosen last
  EXPECT_TRUE(serverKnowsPosition());
  EXPECT_EQ(game.complaints.lines, std::vector<std::string>());
}

TEST_F(InSandbox, AHeroSteeredThroughAWoodNeverWalksThroughTrees) {
  ASSERT_TRUE(waitForMap());
  // The hero is moved on the server alone; gotoMap(1) then takes him to the next map.
  serverHero().place = {2300, 700};
  globalManager.sceneModule->gotoMap(1);
  ASSERT_TRUE(waitForMap());
  bus().dispatch(GlobalEventType::playerInfo_riderUpAndDown, true);
  for (int way = 0; way < 8; ++way) {
    // Each second the direction turns by 2.3 radians, about 132 degrees, so the eight ways point
    // to very different sides.
    globalData.joystickDirection = {std::cos(way * 2.3f), -std::sin(way * 2.3f)};
    runSeconds(1);
  }
  globalData.joystickDirection = {};
  // The test does not look at the path itself: the server is the one that complains about
  // impossible steps.
  EXPECT_EQ(game.complaints.lines, std::vector<std::string>());
}

TEST_F(InSandbox, AGateLeadsToTheNextMap) {
  ASSERT_TRUE(waitForMap());
  serverHero().place = {2300, 700};
  // Taken before the change, because afterwards selfOnMap() gives the hero of the new map.
  auto old = selfOnMap();
  globalManager.sceneModule->gotoMap(1);
  EXPECT_TRUE(has("loadingBar"));
  ASSERT_TRUE(waitForMap());
  EXPECT_EQ(globalData.currentMapId, 2002);
  EXPECT_TRUE(old->hasEnded()) << "everything on the old map was removed";
  // Leaves time for a wrong third ready event; the two expected ones belong to the first map and
  // to 2002.
  runSeconds(1);
  EXPECT_EQ(readyMapCount, 2);
  EXPECT_GT(sceneInfo().sceneGateList.getGates().size(), 1u);
  EXPECT_EQ(game.complaints.lines, std::vector<std::string>());
}

TEST_F(InSandbox, TheLoadingScreenStaysUntilTheHeroIsOnTheMap) {
  // Delays the server, so that the hero comes noticeably later than the start of loading.
  game.injectedFaults.delayMs = 900;
  ASSERT_TRUE(waitForMap());
  EXPECT_TRUE(selfOnMap()) << "the loading screen must not close earlier";
  runSeconds(2);
  EXPECT_EQ(readyMapCount, 1);
}

TEST_F(InSandbox, AfterALostAnswerThePromptLeadsBackToTheMap) {
  sandbox::InjectedFaults silent, lost;
  for (int request : std::vector<int>{MessageType::MAP_ENTER, MessageType::MAP_ROUND_INFO}) {
    lost.hangUpType = request;
    silent.unansweredTypes = {request};
    // Two requests with two faults each make four rounds: the connection ends at the request, or
    // the request gets no answer.
    for (auto& faults : {lost, silent}) {
      SCOPED_TRACE(messageName(request) + (faults.hangUpType ? " ends the connection" : " is not answered"));
      game.injectedFaults = faults;
      app().runUntil([] { return serverSocket().isConnected(); });
      layers().setCheckDisconnect(true);
      // In the first round the map is still being entered. Later the hero is already on one, and
      // the map has to be opened again to send the faulty request.
      if (readyMapCount > 0) modules().open(ModuleType::scene);
      // The limit is long because an unanswered request is noticed only after a wait.
      ASSERT_TRUE(app().runUntil([&] { return has("nomalBtn1"); }, 60 * 30));
      // The faults must be gone before the prompt is answered, or the new attempt would fail in
      // the same way.
      game.injectedFaults = {};
      tap("nomalBtn1");  // of the prompt, which must be above the loading screen
      connect();
      ASSERT_TRUE(waitForMap());
      EXPECT_TRUE(selfOnMap());
    }
  }
}

// The test plays the server, and decides when each message comes.
struct Entry : ScreenTest, Owner {
  FakeServer server;
  int readyMapCount = 0;

  Entry() : ScreenTest({installWorld}) {
    constexpr int MISSING_PICTURES = 9999;
    fill(*allTemplates::mapTemplateList,
         {{.mapId = 1001, .mapPath = 11}, {.mapId = 1002, .mapPath = 12}, {.mapId = 1003, .mapPath = MISSING_PICTURES}});
    // The same id as in addHero(): it is how the client recognises its own hero among the players.
    selfInfo().userId = 7;
    bus().addEventListener(GlobalEventType::scene_mapReady, &Entry::onMapReady, this);
    modules().open(ModuleType::scene);
  }
  ~Entry() override {
    fill(*allTemplates::mapTemplateList, {});
    modules().clear();
  }
  // Sends the server's answer that puts the hero on a map; the hero himself follows with
  // addHero().
  void enterMap(int map) { server.send(MessageType::MAP_ENTER, {map, 0, 0}); }
  void addHero() {
    MapUserAdd::Player hero;
    hero.userId = 7;
    hero.figure.career = CareerType::career1;
    hero.maxHP = hero.currentHP = 1;
    hero.place = {600, 600};
    hero.speed = 60;
    server.send(MessageType::MAP_USER_ADD, {{hero}});
  }

 private:
  void onMapReady() { ++readyMapCount; }
};

TEST_F(Entry, PlayBeginsAlsoIfTheHeroComesBeforeTheMapData) {
  // No frame runs between the two messages, so the hero is there before the client has read the
  // map.
  enterMap(1001);
  addHero();
  runSeconds(1);
  EXPECT_EQ(readyMapCount, 1);
  EXPECT_EQ(server.takeRequestCount(MessageType::MAP_ROUND_INFO), 1);
  enterMap(1002);
  enterMap(1001);  // the server changes the map again before the client has read the data of map 1002
  app().runFrames(5);
  addHero();
  runSeconds(1);
  // Three maps were announced after the start, but 1002 was replaced before it was ready and is
  // not counted.
  EXPECT_EQ(readyMapCount, 2);
  EXPECT_EQ(globalData.currentMapId, 1001);
}

TEST_F(Entry, AMapIsRequestedOnlyOnceUntilAnAnswerOrANewLogin) {
  // The fixture has already opened the scene, which asks for a map. This call must not ask again
  // while the answer is missing, so both together make one request.
  globalManager.sceneModule->gotoMap(-1);
  EXPECT_EQ(server.takeRequestCount(MessageType::MAP_ENTER), 1);
  // Opening the scene again stands for a new login, where the old request can no longer be
  // answered.
  modules().open(ModuleType::scene);
  EXPECT_EQ(server.takeRequestCount(MessageType::MAP_ENTER), 1);
}

TEST_F(Entry, NoPositionIsReportedWhileTheHeroWaitsAtAGate) {
  // Counting also removes the reports, so each call tells only what was sent since the last one.
  auto reports = [&] { return server.takeRequestCount(MessageType::PLAYER_MOVE) + server.takeRequestCount(MessageType::PLAYER_MOVE_STEP); };
  enterMap(1001);
  addHero();
  runSeconds(1);
  globalData.joystickDirection = {1, 0};
  app().runFrames(20);
  EXPECT_GT(reports(), 0);
  globalManager.sceneModule->gotoMap(-1);
  EXPECT_GT(reports(), 0) << "the stop itself is still reported";
  // Three causes of movement are tried while the hero waits: the joystick that is still held, a
  // walk to a point, and the event that stops him.
  app().runFrames(30);
  globalData.joystickDirection = {};
  globalManager.sceneModule->walkTester.walkToPoint(Point{900, 600});
  bus().dispatch(GlobalEventType::trigger_stopMoving);
  app().runFrames(30);
  EXPECT_EQ(reports(), 0) << "a server would take them for places on the next map";
}

TEST_F(Entry, ReenteringAMapShowsTheLoadingScreenOnlyAfterALongWait) {
  enterMap(1001);
  addHero();
  runSeconds(1);
  for (int wait : {5, 30}) {
    // The hero is already on 1001. After 5 frames the old picture is still shown, and after 30 the
    // loading screen has come.
    enterMap(1001);
    app().runFrames(wait);
    EXPECT_EQ(has("loadingBar"), wait == 30);
    addHero();
    app().runFrames(10);
    EXPECT_FALSE(has("loadingBar"));
  }
}

TEST_F(Entry, MonstersBeyondTheCellsReportedByTheServerAreRemoved) {
  constexpr int CELLS_FROM_HERO[] = {0, 2, 3};
  const TableRows hareRow(*allTemplates::monsterTemplateList, {{.monsterId = 1, .name = "hare"}});
  // Enters the map, optionally with a number of cells from the server, and returns how many of the
  // three hares are left after a second.
  auto stand = [&](std::optional<int> reported) {
    enterMap(1001);
    app().runFrames(5);
    if (reported) server.send(MessageType::MAP_ROUND_INFO, {*reported});
    addHero();
    MapMonsterInfoUpdate hares;
    for (int cells : CELLS_FROM_HERO)
      hares.monsters.push_back(
          {.monsterId = cells + 1, .templateId = 1, .x = 600 + cells * GlobalData::BROST_WIDTH, .y = 600, .maxHP = 1, .currentHP = 1});
    server.send(MessageType::MAP_MONSTER_INFO_UPDATE, hares);
    runSeconds(1);
    return sceneInfo().sceneMonsterList.records().size();
  };
  // Without a number only the hare beside the hero stays. With 2 the one at two cells stays as
  // well, and the one at three cells is removed.
  EXPECT_EQ(stand({}), 1u);
  EXPECT_EQ(stand(2), 2u);
  EXPECT_EQ(stand({}), 1u) << "the number of cells holds for one map only";
}

TEST_F(Entry, TheLoadingScreenNeverFlashes) {
  // Each map differs from the one before, since entering the same map again shows the loading
  // screen only after a wait.
  for (int map : {1001, 1002, 1001}) {
    enterMap(map);
    addHero();
    // Everything has arrived by now, but the loading screen stays for a minimum time and is gone
    // within the next second.
    app().runFrames(14);
    EXPECT_TRUE(has("loadingBar")) << map;
    runSeconds(1);
    EXPECT_FALSE(has("loadingBar")) << map;
  }
}

TEST_F(Entry, AMissingMapLeadsToTheCity) {
  // This map has a row but no pictures; 4711 below has no row at all. Both lead to a request for
  // map 1001.
  enterMap(1003);
  app().runFrames(10);
  EXPECT_EQ(server.takeRequest(MessageType::JUMP_MAP)->mapId, 1001);
  enterMap(1001);
  addHero();
  runSeconds(1);
  EXPECT_EQ(readyMapCount, 1);

  globalManager.sceneModule->gotoMap(-1);
  enterMap(4711);
  runSeconds(1);
  EXPECT_FALSE(globalManager.sceneModule->isOnMap()) << "the server has removed the hero from the old map";
  EXPECT_EQ(server.takeRequestCount(MessageType::JUMP_MAP), 1);
  enterMap(1001);
  addHero();
  runSeconds(1);
  EXPECT_EQ(readyMapCount, 2);
  EXPECT_FALSE(has("loadingBar"));

  // The connection survives two missing maps in a row and is ended by the third. The earlier
  // failures do not count, because a good map was entered after each of them.
  for (int map : {1003, 1003, 1003}) {  // the server sends a missing map instead of the city
    EXPECT_TRUE(serverSocket().isConnected());
    enterMap(map);
    app().runFrames(10);
  }
  EXPECT_FALSE(serverSocket().isConnected()) << "the client disconnects, so that the player sees the prompt for lost connections";
}
