/*
 * These tests cover the player's home, visits to other homes, and the buildings and reminders that
 * depend on them. The same message describes any home, and its owner id decides whether the
 * player's own data changes or only the window shows a visit. Tests therefore compare what is on
 * screen with the stored home and farm. The last two also move the server time or the planting
 * time to test the reminders.
 */
#include "core/events/home.h"

#include "data/model/copies/copy_info.h"
#include "data/model/people/friend_list.h"
#include "data/model/red_dots.h"
#include "data/model/server_clock.h"
#include "data/static/copies/copy_id.h"
#include "features/home/home_info.h"
#include "features/home/install.h"
#include "guide/red_dots/player_info_tester.h"
#include "protocol/copies.h"
#include "protocol/home.h"
#include "tests/support/belongings.h"
#include "tests/support/items.h"
#include "ui/kit/windows/ui_panel_container.h"
#include "ui/panel_tab.h"

struct HomeTest : BelongingsTest {
  HomeTest() : BelongingsTest({installHome}) { selfInfo().level = 70; }
  // Owner 0 stands for the player's own home, any other id here for a friend's.
  void sendHome(int64_t owner, int hallLevel, std::vector<int> lands) {
    server.send(MessageType::HOME_INFO, {.userId = owner, .hallLevel = hallLevel, .owned = {std::move(lands)}});
  }
};

TEST_F(HomeTest, VisitsDoNotChangeThePlayersOwnHome) {
  // The 99 is no valid land and is dropped, so the stored set contains just 1 and 2.
  sendHome(0, 4, {1, 2, 99});
  sendHome(777001, 2, {5});
  sendHome(777002, 3, {6});
  EXPECT_EQ(text("hallLabel"), "大厅 Lv.3");
  EXPECT_EQ(models::homeInfo->hallLevel, 4);
  EXPECT_EQ(models::farmInfo->landList, (std::set{1, 2}));
  // During a visit the farm opens without the button for harvesting everything.
  bus().dispatch(GlobalEventType::farm_openFarmPanel);
  EXPECT_FALSE(has("harvestAllBtn"));
}

TEST_F(HomeTest, AFriendsHomeTakesTapsAtOnceBecauseThePlayerHasAskedForIt) {
  finger.hasTapGuard = true;
  sendHome(777001, 2, {});
  tap("tree");
  EXPECT_EQ(takeTip(), texts("MenuManager.text6"));
}

TEST_F(HomeTest, AVisitBeginsOnceThePlayerHasAgreedToLeaveTheTeam) {
  auto& window = *globalManager.uiPanelContainer;
  std::function<void()> leave;
  // Keeps the continuation instead of asking, so the visit is on hold until leave is called. The
  // hook is removed before that call, or it could catch the visit again.
  window.confirmLeaving = [&](auto yes) { leave = yes; };
  sendHome(777001, 2, {});
  window.confirmLeaving = {};
  leave();
  EXPECT_EQ(text("hallLabel"), "大厅 Lv.2");
}

TEST_F(HomeTest, ARipeTreeIsHarvestedThoughItCouldBeWatered) {
  // Watering is still possible here, with one of five used, so the test shows that harvesting
  // takes precedence.
  server.send(MessageType::HOME_INFO, {.waterCount = 5, .hasWaterCount = 1});
  openPage(PanelTab::home);
  EXPECT_TRUE(widget("harvestMark").enabled());
  tap("tree");
  EXPECT_EQ(server.takeRequestCount(MessageType::HOME_GET_TREE_AWARD), 1);
  EXPECT_EQ(server.takeRequestCount(MessageType::HOME_WATER_TREE), 0);
}

TEST_F(HomeTest, ATapOnASiteOrItsCaptionTellsWhenItOpens) {
  sendHome(0, 1, {});
  openPage(PanelTab::home);
  for (auto* part : {"farm", "farmLabel"}) {
    tap(part);
    EXPECT_EQ(takeTip(), "大厅2级开启") << part;
  }
}

TEST_F(HomeTest, TheSmithyNamesEmptySlotsAsTheInspectionDoes) {
  sendHome(0, 8, {});
  openPage(PanelTab::home);
  bus().dispatch(GlobalEventType::openTieJiangPanel);
  tap("kindBtn3");
  EXPECT_EQ(text("placeCell1/nameLabel"), texts("XiaofeiComparePanel.text13"));  // of the wings; text9 belongs to the god weapon
}

TEST_F(HomeTest, BuildingWindowsCloseWithTheHome) {
  sendHome(0, 4, {});
  openPage(PanelTab::home);
  bus().dispatch(GlobalEventType::openDemonPanel);
  EXPECT_TRUE(has("sweepBtn"));
  globalManager.uiPanelContainer->close();
  EXPECT_FALSE(has("sweepBtn"));
}

TEST_F(HomeTest, TheWishPoolIsNotFullWhenTheServersTimeArrivesAfterTheHome) {
  // The home arrives while the clock is still at 5 seconds. The jump to the real time must not
  // count as decades in which the pool filled.
  models::systemDateInfo->syncSystemDate(5);
  server.send(MessageType::HOME_INFO, {.hallLevel = 4});
  models::systemDateInfo->syncSystemDate(1'700'000'000);
  // Just over half a minute, so that the periodic check of the reminders has run.
  app().runFrames(PlayerInfoTester::HALF_MINUTE_FRAMES + 10);
  EXPECT_GT(models::homeInfo->hall().poolLevel, 0);
  EXPECT_FALSE(redDots().isReminding(Reminder::wishPool));
}

TEST_F(HomeTest, TheFarmRemindsOfAThirstyPlantAtAnyLevel) {
  constexpr int THIRSTY_AFTER = 602;  // seconds after planting
  selfInfo().level = 1;
  sendHome(0, 4, {1, 2});
  // The plant of 592 seconds comes first and must stay silent. In the reverse order the reminder
  // of the thirsty one would still be on.
  for (auto [land, age] : {std::pair{1, THIRSTY_AFTER - 10}, {2, THIRSTY_AFTER}}) {
    ServerTime planted = serverTime() - age;
    server.send(MessageType::FARM_BUY_SEED, {land, DEW_HERB_SEED, planted, planted});
    app().runFrames(3);
    EXPECT_EQ(redDots().isReminding(Reminder::farm), age == THIRSTY_AFTER) << age;
  }
}
