/*
 * Spins four different prize wheels through one set of tests. Each wheel is described by how to
 * open it, how the server answers with a cell, and which request claims the prize, so a test can
 * loop over them: open, tap, answer, let frames pass, then compare the place where the wheel
 * stopped and count the claims. Taking a count also resets it, so each check sees only the
 * requests since the one before. The other tests cover times, dates and the conditions for a draw.
 */
#include "core/events/wheels.h"

#include <cmath>

#include "core/events/global.h"
#include "core/global_data.h"
#include "data/model/system_date_info.h"
#include "features/wheels/install.h"
#include "features/wheels/online_rewards_info.h"
#include "net/install.h"
#include "protocol/system.h"
#include "protocol/wheels.h"
#include "tests/support/fake_server.h"
#include "tests/support/items.h"
#include "tests/support/own_goods.h"
#include "tests/support/screen_test.h"
#include "ui/kit/windows/no_alert_utils.h"
#include "ui/kit/windows/ui_panel_container.h"
#include "ui/panel_tab.h"

struct WheelsTest : ScreenTest {
  static constexpr int NOW = 1'700'000'000, A_SPIN = 400;  // A_SPIN in frames
  struct Wheel {
    std::string name;
    std::function<void()> open;
    std::function<void(int cell)> answer;
    int claim;
    // False for the wheel that lights up the cell instead of turning an arrow; pointsAt() then
    // asks the cell's light.
    bool hasArrow = true;
  };
  FakeServer server;

  WheelsTest() : ScreenTest({installNet, installWheels}) {
    loadTables();
    beWarrior(30);
    setMoney({.gold = 300});
    models::systemDateInfo->syncSystemDate(NOW);
    globalData.openTime = ServerTime{NOW - 100};
    using namespace NoAlertUtils;
    // Turns off the questions before a payment, which would otherwise come between a tap and its
    // spin.
    for (auto question : {ZHUANPAN_UPDATE, WASH_GOLD, ONLINE_DRAW, YUANBAO_ZHUANPAN}) setNotShow(question, {PayType::GOLD, 1000});
    server.send(MessageType::WASH_TIMES, {9});
    server.send(MessageType::ZHUANPAN_YUANBAO_PICK, {.rechargeGold = 500});
    server.send(MessageType::ONLINE_AWARD_INFO, {1, 4000});
  }

  // The order matters, because a test picks the online wheel as number 2. The functions capture
  // the fixture, so they must not outlive it.
  std::vector<Wheel> wheels() {
    // The online wheel's answer names an item and not a cell, so this gives the item for each
    // cell: cell 3 is sent as 100015.
    static constexpr int ONLINE_PRIZES[] = {0, 100001, 101001, 100015, 100116, 100009, 100002, 100007, 100029};
    return {
        {"daily", [] { openPage(PanelTab::zhuanpan); }, [this](int cell) { server.send(MessageType::ZHUANPAN_PICK, {cell}); },
         MessageType::ZHUANPAN_AWARD},
        {"wash", [] { bus().dispatch(GlobalEventType::scene_showWashGoldPanel); },
         [this](int cell) { server.send(MessageType::WASH_INDEX, {cell}); }, MessageType::WASH_REWARD_LIST},
        {"online", [] { openPage(PanelTab::onlineRewards); },
         [this](int cell) { server.send(MessageType::ONLINE_AWARD_ITEM, {{{ONLINE_PRIZES[cell], 1}}}); }, MessageType::ONLINE_AWARD_GET},
        {"gold", [] { openPage(PanelTab::zhuanpan3); }, [this](int cell) { server.send(MessageType::ZHUANPAN_YUANBAO_PICK, {500, cell}); },
         MessageType::ZHUANPAN_YUANBAO_GET, false},
    };
  }

  bool pointsAt(const Wheel& wheel, int cell) {
    if (!wheel.hasArrow) return widget(formatText("item%s/selectLight", cell)).enabled();
    // Both points are converted to window coordinates, so the arrow's rotation counts. The limit
    // of 50 is less than half of the 108 points between neighbours, so the tip cannot match two
    // cells at once.
    Point tip = widget("arrowIcon").toWindow({0, 140}), middle = widget(formatText("cell%s", cell)).toWindow({0, 0});
    return std::hypot(tip.x - middle.x, tip.y - middle.y) < 50;  // the next cell is 108 points away
  }

  void closeWheel() {
    globalManager.uiPanelContainer->close();
    // Closes the windows that lie on top, at most 20, so that one which stays open after dispose()
    // cannot keep the loop going for ever.
    for (int open = 0; open < 20 && globalManager.uiClickContainer->top(); ++open) globalManager.uiClickContainer->top()->dispose();
  }
};

TEST_F(WheelsTest, EveryWheelStopsAtTheWonPrizeAndThenClaimsItOnce) {
  for (auto& wheel : wheels()) {
    wheel.open();
    // Cell 2 is left out, because the repeated result below names it: a wheel that followed the
    // second result would stop at the wrong place.
    for (int cell : {1, 4, 7, 8}) {
      tap("btn1");
      app().runFrames(cell * 50);  // the result may be late
      wheel.answer(cell);
      runSeconds(1);
      wheel.answer(2);  // the result may come twice
      EXPECT_EQ(server.takeRequestCount(wheel.claim), 0) << wheel.name;
      app().runFrames(A_SPIN);
      EXPECT_TRUE(pointsAt(wheel, cell)) << wheel.name << " " << cell;
      EXPECT_EQ(server.takeRequestCount(wheel.claim), 1) << wheel.name;
    }
    closeWheel();
    EXPECT_EQ(server.takeRequestCount(wheel.claim), 0) << wheel.name;
  }
}

TEST_F(WheelsTest, ASpinThatGetsNoResultOrLosesItsWindowStillClaimsOnce) {
  for (auto& wheel : wheels()) {
    wheel.open();
    tap("btn1");
    // Cell 0 is no place on the wheel, so the spin must end and claim without a usable result. The
    // second spin gets no answer at all and loses its window as well.
    wheel.answer(0);
    EXPECT_FALSE(widget("btn1").touchable()) << wheel.name;
    runSeconds(11);
    EXPECT_EQ(server.takeRequestCount(wheel.claim), 1) << wheel.name;

    tap("btn1");
    closeWheel();
    runSeconds(11);
    EXPECT_EQ(server.takeRequestCount(wheel.claim), 1) << wheel.name;
  }
}

TEST_F(WheelsTest, TheOnlineWheelStopsAtAPrizeOfTheDrawThatWasMade) {
  server.send(MessageType::ONLINE_AWARD_INFO, {10, 4000});
  auto online = wheels()[2];
  online.open();
  tap("btn2");
  server.send(MessageType::ONLINE_AWARD_INFO, {11, 4000});
  online.answer(3);
  app().runFrames(A_SPIN);
  EXPECT_TRUE(pointsAt(online, 3));
  EXPECT_EQ(text("residueDegreeLabel2"), "0/5");

  server.send(MessageType::ONLINE_AWARD_INFO, {2, 950});
  EXPECT_EQ(text("canUseLabel"), "2");
}

TEST_F(WheelsTest, TheTimeOnlineIsRightEvenIfTheServersTimeArrivesAfterIt) {
  models::systemDateInfo->syncSystemDate(5);  // the client does not know the server's time yet
  server.send(MessageType::ONLINE_AWARD_INFO, {2, 100});
  int64_t wait = models::onlineRewardsInfo->secondsUntilNext();
  // The date jumps by about 1.7 billion seconds here. The wait may shrink only by the second that
  // really passes, so it must not depend on the date at which the message came.
  server.send(MessageType::SYS_DATE, {NOW});
  runSeconds(1);
  EXPECT_GT(wait, 60);
  EXPECT_NEAR(models::onlineRewardsInfo->secondsUntilNext(), wait - 1, 1);
}

TEST_F(WheelsTest, AnExchangeAfterMidnightNamesTheNewWheel) {
  // Six days back makes today the seventh day. The loop's first pass expects wheel 1 and then
  // moves the date on by a day, so the second pass, with the page still open, expects wheel 2.
  globalData.openTime = globalData.openTime - 6 * 86400;  // the last day of the first wheel
  openPage(PanelTab::zhuanpan);
  server.dropRequests(MessageType::ZHUANPAN_EXCHANGE);
  for (int wheel : {1, 2}) {
    server.send(MessageType::ZHUANPAN_EXCHANGE, {.score = 900, .offers = {{1, STRENGTH_STONE, 10, 100, 5}}});
    tap("changeBtn");
    EXPECT_EQ(server.takeRequest(MessageType::ZHUANPAN_EXCHANGE)->wheelId, wheel);
    models::systemDateInfo->syncSystemDate(NOW + 86400);
    bus().dispatch(GlobalEventType::global_systemHour);
  }
}

TEST_F(WheelsTest, DrawingRequiresEnoughDrawsAndGold) {
  bus().dispatch(GlobalEventType::scene_showWashGoldPanel);
  tap("btn2");  // ten draws, but only nine are left
  setMoney({.gold = 29});
  tap("btn1");
  // Covers both taps above. The first was made with the fixture's 300 gold, ten times the 30 that
  // suffice for one draw, so it is the number of draws that stops it.
  EXPECT_EQ(server.takeRequestCount(MessageType::WASH_INDEX), 0);
  setMoney({.gold = 30});
  tap("btn1");
  EXPECT_EQ(server.takeRequestCount(MessageType::WASH_INDEX), 1);
}
