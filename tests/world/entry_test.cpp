#include <cmath>

#include "core/events/player.h"
#include "core/events/trigger.h"
#include "data/model/hero/self_player_info.h"
#include "data/static/world/map_template.h"
#include "data/static/world/monster_template.h"
#include "net/install.h"
#include "protocol/world.h"
#include "tests/sandbox/small_world.h"
#include "tests/support/in_world.h"
#include "tests/support/screen_test.h"
#include "tests/support/server_end.h"
#include "world/install.h"

struct InSandbox : ScreenTest, InWorld {
  InSandbox() : ScreenTest({installNet, installWorld}) {}
};

TEST_F(InSandbox, ANewHeroCanWalkOnTheFirstMap) {
  ASSERT_TRUE(enter());
  EXPECT_EQ(globalData.currentMapId, 1001);
  EXPECT_FALSE(scene().find("loadingBar")) << "the loading screen has gone";
  Point from = self()->getPosition(), target = from + Point{200, 0};
  tapGround(target);
  EXPECT_TRUE(self()->isWalking) << "a tap is answered at once";
  app().frames(90);
  EXPECT_LT(distance(self()->getPosition(), target), 40);
  EXPECT_LT(distance(hero().place, self()->getPosition()), 2) << "server and client agree on the position";
  EXPECT_EQ(game.complaints.lines, std::vector<std::string>());
}

TEST_F(InSandbox, TheServerKnowsThePositionOfAHeroSteeredInCircles) {
  ASSERT_TRUE(enter());
  for (int i = 0; i < 300; ++i) {
    globalData.padWay = {std::cos(static_cast<float>(i) / 20), std::sin(static_cast<float>(i) / 20)};
    app().frames(1);
  }
  globalData.padWay = {};
  app().frames(30);  // the hero still walks to the point that was chosen last
  EXPECT_FALSE(self()->isWalking);
  EXPECT_LT(distance(hero().place, self()->getPosition()), 2);
  EXPECT_EQ(game.complaints.lines, std::vector<std::string>());
}

TEST_F(InSandbox, AHeroSteeredThroughAWoodNeverWalksThroughTrees) {
  ASSERT_TRUE(enter());
  hero().place = {2300, 700};
  globalManager.sceneModule->gotoMap(1);
  ASSERT_TRUE(enter());
  bus().dispatch(GlobalEventType::playerInfo_riderUpAndDown, true);
  for (int way = 0; way < 8; ++way) {
    globalData.padWay = {std::cos(way * 2.3f), -std::sin(way * 2.3f)};
    app().frames(60);
  }
  globalData.padWay = {};
  EXPECT_EQ(game.complaints.lines, std::vector<std::string>());
}

TEST_F(InSandbox, AGateLeadsToTheNextMap) {
  ASSERT_TRUE(enter());
  hero().place = {2300, 700};
  auto old = self();
  globalManager.sceneModule->gotoMap(1);
  EXPECT_TRUE(scene().find("loadingBar"));
  ASSERT_TRUE(enter());
  EXPECT_EQ(globalData.currentMapId, 2002);
  EXPECT_TRUE(old->ended()) << "everything on the old map was removed";
  app().frames(60);
  EXPECT_EQ(mapsReady, 2);
  EXPECT_GT(sceneInfo().sceneGateList.getGates().size(), 1u);
  EXPECT_EQ(game.complaints.lines, std::vector<std::string>());
}

TEST_F(InSandbox, TheLoadingScreenStaysUntilTheHeroIsOnTheMap) {
  game.trouble.delay = 900;
  ASSERT_TRUE(enter());
  EXPECT_TRUE(self()) << "the loading screen must not close earlier";
  app().frames(120);
  EXPECT_EQ(mapsReady, 1);
}

TEST_F(InSandbox, AfterALostAnswerThePromptLeadsBackToTheMap) {
  sandbox::Trouble silent, lost;
  for (int request : {MessageType::MAP_ENTER, MessageType::MAP_ROUND_INFO}) {
    lost.hangUp = request;
    silent.unanswered = {request};
    for (auto& trouble : {lost, silent}) {
      SCOPED_TRACE(messageName(request) + (trouble.hangUp ? " ends the connection" : " is not answered"));
      game.trouble = trouble;
      app().until([] { return serverSocket().connected(); });
      layers().setCheckDisconnect(true);
      if (mapsReady > 0) modules().open(ModuleType::scene);
      ASSERT_TRUE(app().until([&] { return scene().find("nomalBtn1"); }, 60 * 30));
      game.trouble = {};
      tap("nomalBtn1");  // of the prompt, which must be above the loading screen
      connect();
      ASSERT_TRUE(enter());
      EXPECT_TRUE(self());
    }
  }
}

// The test plays the server, and decides when each message comes.
struct Entry : ScreenTest, Owner {
  ServerEnd server;
  int mapsReady = 0;

  Entry() : ScreenTest({installWorld}) {
    for (int map : {1001, 1002, 1003}) rows_.push_back({.mapId = map, .mapPath = map == 1001 ? 11 : map == 1002 ? 12 : 99});
    fill(*allTemplates::mapTemplateList, rows_);
    selfInfo().userId = 7;
    bus().addEventListener(GlobalEventType::scene_mapReady, &Entry::ready, this);
    modules().open(ModuleType::scene);
  }
  ~Entry() override {
    fill(*allTemplates::mapTemplateList, {});
    modules().clear();
  }
  void enter(int map) { server.say(MessageType::MAP_ENTER, MapEnter{map, 0, 0}); }
  void arrive() {
    MapUserAdd::Player hero;
    hero.userId = 7;
    hero.figure.career = hero.maxHP = hero.currentHP = 1;
    hero.place = {600, 600};
    hero.speed = 60;
    server.say(MessageType::MAP_USER_ADD, MapUserAdd{{hero}});
  }

 private:
  void ready() { ++mapsReady; }
  std::vector<MapTemplateInfo> rows_;
};

TEST_F(Entry, PlayBeginsAlsoIfTheHeroComesBeforeTheMapData) {
  enter(1001);
  arrive();
  app().frames(60);
  EXPECT_EQ(mapsReady, 1);
  EXPECT_EQ(server.count(MessageType::MAP_ROUND_INFO), 1);
  enter(1002);
  enter(1001);  // the server changes the map again before the client has read the data of map 1002
  app().frames(5);
  arrive();
  app().frames(60);
  EXPECT_EQ(mapsReady, 2);
  EXPECT_EQ(globalData.currentMapId, 1001);
}

TEST_F(Entry, AMapIsRequestedOnlyOnceUntilAnAnswerOrANewLogin) {
  globalManager.sceneModule->gotoMap(-1);
  EXPECT_EQ(server.count(MessageType::MAP_ENTER), 1);
  modules().open(ModuleType::scene);
  EXPECT_EQ(server.count(MessageType::MAP_ENTER), 1);
}

TEST_F(Entry, NoPositionIsReportedWhileTheHeroWaitsAtAGate) {
  auto reports = [&] { return server.count(MessageType::PLAYER_MOVE) + server.count(MessageType::PLAYER_MOVE_STEP); };
  enter(1001);
  arrive();
  app().frames(60);
  globalData.padWay = {1, 0};
  app().frames(20);
  EXPECT_GT(reports(), 0);
  globalManager.sceneModule->gotoMap(-1);
  EXPECT_GT(reports(), 0) << "the stop itself is still reported";
  app().frames(30);
  globalData.padWay = {};
  globalManager.sceneModule->walkTester.walkToPoint(Point{900, 600});
  bus().dispatch(GlobalEventType::trigger_stopMoving);
  app().frames(30);
  EXPECT_EQ(reports(), 0) << "a server would take them for places on the next map";
}

TEST_F(Entry, ReenteringAMapShowsTheLoadingScreenOnlyAfterALongWait) {
  enter(1001);
  arrive();
  app().frames(60);
  for (int wait : {5, 30}) {
    enter(1001);
    app().frames(wait);
    EXPECT_EQ(scene().find("loadingBar") != nullptr, wait == 30);
    arrive();
    app().frames(10);
    EXPECT_FALSE(scene().find("loadingBar"));
  }
}

TEST_F(Entry, MonstersBeyondTheCellsReportedByTheServerAreRemoved) {
  constexpr int FROM_HERO[] = {0, 2, 3};  // cells
  fill(*allTemplates::monsterTemplateList, {{.monsterId = 1, .name = "hare"}});
  auto stand = [&](std::optional<int> reported) {
    enter(1001);
    app().frames(5);
    if (reported) server.say(MessageType::MAP_ROUND_INFO, MapRoundInfo{*reported});
    arrive();
    MapMonsterInfoUpdate hares;
    for (int cells : FROM_HERO)
      hares.monsters.push_back(
          {.monsterId = cells + 1, .templateId = 1, .x = 600 + cells * GlobalData::BROST_WIDTH, .y = 600, .maxHP = 1, .currentHP = 1});
    server.say(MessageType::MAP_MONSTER_INFO_UPDATE, hares);
    app().frames(60);
    return sceneInfo().sceneMonsterList.records().size();
  };
  EXPECT_EQ(stand({}), 1u);
  EXPECT_EQ(stand(2), 2u);
  EXPECT_EQ(stand({}), 1u) << "the number of cells holds for one map only";
  fill(*allTemplates::monsterTemplateList, {});
}

TEST_F(Entry, TheLoadingScreenNeverFlashes) {
  for (int map : {1001, 1002, 1001}) {
    enter(map);
    arrive();
    app().frames(14);
    EXPECT_TRUE(scene().find("loadingBar")) << map;
    app().frames(60);
    EXPECT_FALSE(scene().find("loadingBar")) << map;
  }
}

TEST_F(Entry, AMissingMapLeadsToTheCity) {
  enter(1003);
  app().frames(10);
  EXPECT_EQ(server.heard<JumpMapRequest>(MessageType::JUMP_MAP)->mapId, 1001);
  enter(1001);
  arrive();
  app().frames(60);
  EXPECT_EQ(mapsReady, 1);

  globalManager.sceneModule->gotoMap(-1);
  enter(4711);
  app().frames(60);
  EXPECT_FALSE(globalManager.sceneModule->playing()) << "the server has removed the hero from the old map";
  EXPECT_EQ(server.count(MessageType::JUMP_MAP), 1);
  enter(1001);
  arrive();
  app().frames(60);
  EXPECT_EQ(mapsReady, 2);
  EXPECT_FALSE(scene().find("loadingBar"));

  for (int map : {1003, 1003, 1003}) {  // the server sends a missing map instead of the city
    EXPECT_TRUE(serverSocket().connected());
    enter(map);
    app().frames(10);
  }
  EXPECT_FALSE(serverSocket().connected()) << "the client disconnects, so that the player sees the prompt for lost connections";
}
