/*
 * Sends the hero from map to map, in and out of dungeons, and checks what the arrival sets off:
 * waiting triggers and errands, offers, dismounting, panels and requests. Whether a map counts as
 * a dungeon depends on globalData.currentCopyId, so each step sets the copy and then enters the
 * map. Triggers report to handlers of the test, which append to `runLog`; its content shows both
 * what ran and in which order.
 */
#include "core/events/scene.h"
#include "core/events/trigger.h"
#include "core/trigger_type.h"
#include "data/model/hero/self_player_info.h"
#include "data/static/copies/copy_id.h"
#include "hud/copies/copy_panels.h"
#include "protocol/copies.h"
#include "tests/hud/fake_world.h"

namespace {
struct FollowPanel : CopyFollowPanel {
  FollowPanel() : CopyFollowPanel("") { name("followPanel"); }
};
}  // namespace

struct MapEnterTest : HudTest {
  std::string runLog;
  // The copy has to be set first, because the arrival is judged by it; -1 stands for no dungeon.
  void enterMap(int map, int copy = -1) {
    globalData.currentCopyId = copy;
    world.enterMap(map);
  }
};

// The first arrival is in the town but inside a dungeon: that is enough for the errand "b", while
// "c" has to wait until the dungeon is left.
TEST_F(MapEnterTest, WhatWaitsForAMapRunsOnceAndOnlyThere) {
  triggers().setHandler(TriggerEventType::walk, [this](const TriggerInfo& trigger) { runLog += trigger.describe; });
  auto& self = selfInfo();
  self.outCopyTrigger = {{.type = TriggerEventType::walk, .describe = "c"}};
  self.errand = {FakeWorld::TOWN, [this] { runLog += "b"; }};
  enterMap(FakeWorld::TOWN, CopyId::MIJING);
  EXPECT_EQ(runLog, "b");
  self.errand = {FakeWorld::TOWN, [this] { runLog += "never"; }};
  copyPanels().openPageOutside([this] { runLog += "never"; });
  enterMap(FakeWorld::FIELD);  // leaves the dungeon, so "c" runs; drops the page, and the errand, which was meant for the town
  enterMap(FakeWorld::TOWN);
  EXPECT_EQ(runLog, "bc");
}

// The first map is no dungeon, so the trigger is dropped there. Leaving a real dungeon afterwards
// must not find it any more.
TEST_F(MapEnterTest, TriggersForTheEndOfADungeonAreRemovedIfItWasNotEntered) {
  triggers().setHandler(TriggerEventType::walk, [this](auto&) { runLog += "it ran"; });
  selfInfo().outCopyTrigger = {{.type = TriggerEventType::walk}};
  for (int copy : {-1, int{CopyId::MIJING}, -1}) enterMap(FakeWorld::TOWN, copy);
  EXPECT_EQ(runLog, "");
}

// Going from floor to floor stays within the same dungeon and must not bring the offer. It comes
// on the first map outside and is not repeated on the second.
TEST_F(MapEnterTest, TheNextTribulationIsOfferedOnceAfterTheDungeon) {
  triggers().setHandler(TriggerEventType::popup, [this](const TriggerInfo& trigger) { runLog += std::to_string(trigger.actionType); });
  selfInfo().level = 51;
  for (int floor = 1; floor <= 3; ++floor) enterMap(FakeWorld::FIELD, CopyId::MIJING);
  EXPECT_EQ(runLog, "");
  enterMap(FakeWorld::TOWN);
  enterMap(FakeWorld::FIELD);
  EXPECT_EQ(runLog, std::to_string(TriggerEventType::tryCopyDujiePanel));
}

TEST_F(MapEnterTest, TheHeroDismountsInDungeonsWithoutMounts) {
  for (int copy : {int{CopyId::MIJING}, int{CopyId::DATI}}) {
    enterMap(FakeWorld::FIELD, copy);
    // Entering may already have dismounted the hero, so the mount is set afterwards and the map
    // reported ready once more.
    selfInfo().setIsHorse(true);
    bus().dispatch(GlobalEventType::scene_mapReady);
    EXPECT_EQ(selfInfo().getIsHorse(), copy == CopyId::MIJING) << copy;
  }
}

// The target lies on another map, so the walk first becomes a single jump request. After the
// arrival the hero must go on walking without a new trigger.
TEST_F(MapEnterTest, AWalkThatBeginsAfterADungeonContinuesOnAnotherMap) {
  triggers().setHandler(TriggerEventType::walk,
                        [](auto&) { bus().dispatch(GlobalEventType::trigger_walkToPoint, {FakeWorld::TOWN, {1400, 700}}); });
  enterMap(FakeWorld::FIELD, CopyId::MIJING);
  selfInfo().outCopyTrigger = {{.type = TriggerEventType::walk}};
  enterMap(FakeWorld::FIELD);
  ASSERT_EQ(world.server.takeRequestCount(MessageType::JUMP_MAP), 1);
  enterMap(FakeWorld::TOWN);
  EXPECT_TRUE(selfOnMap()->isWalking);
}

TEST_F(MapEnterTest, ADungeonBringsItsPanelAndItsSkills) {
  copyPanels().add<FollowPanel>(CopyId::TANBAO);
  enterMap(FakeWorld::FIELD, CopyId::TANBAO);
  EXPECT_TRUE(isShown("followPanel"));
  EXPECT_TRUE(isShown("tanBao_panel"));
  EXPECT_FALSE(isShown("hangup_btn"));
  EXPECT_FALSE(isShown("hideBtn"));  // dungeons hide the task tracker
  // 95 seconds less the one that passes in 61 frames leave 94, which is 00:01:34.
  globalManager.display->mapEnterController.setCopyTime(95);
  app().runFrames(61);
  EXPECT_EQ(text("exitBtn/time"), "00:01:34");
  enterMap(FakeWorld::FIELD, CopyId::MIJING);  // a dungeon without a panel or skills of its own
  EXPECT_FALSE(has("followPanel"));
  EXPECT_TRUE(isShown("skill_panel"));
  EXPECT_FALSE(isShown("showHideBtn"));
  tap("exitBtn");
  tap("nomalBtn1");
  EXPECT_EQ(world.server.takeRequestCount(MessageType::QUIT_COPY), 1);
}

// The copies follow each other without a map in between, so CHAOS also checks that the auto-fight
// begun in LIANYU ends. `asks` is 0 where no request is expected to be counted.
TEST_F(MapEnterTest, DungeonsDifferInAutoFightAndRequests) {
  struct {
    int copy;
    bool fights, hides;
    int asks;
  } cases[] = {
      {CopyId::XM_FIRST, true, false, MessageType::COPY_TIME_INFO},
      {CopyId::LIANYU, true, false, MessageType::COPY_MJ_INFO},
      {CopyId::CHAOS, false, true, 0},
      {-1, false, true, 0},
  };
  for (auto [copy, fights, hides, asks] : cases) {
    enterMap(FakeWorld::FIELD, copy);
    EXPECT_EQ(selfOnMap()->stateInfo.getAfk(), fights) << copy;
    EXPECT_EQ(isShown("showHideBtn"), hides) << copy;
    if (asks) { EXPECT_EQ(world.server.takeRequestCount(asks), 1) << copy; }
  }
}
