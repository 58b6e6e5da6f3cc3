/*
 * Tests the VIP window, the daily recharge rewards and the payment page, including what happens to
 * an order that gets no answer. Recharged gold is set in the player's data and announced as money,
 * while http::setTestServer answers the web requests of a payment. Time matters for orders: they
 * stay pending for some seconds, and the tests run the clock past that point.
 */
#include "core/events/recharge.h"

#include "core/events/global.h"
#include "core/global_data.h"
#include "data/static/welfare/pay_template.h"
#include "engine/services/services.h"
#include "features/recharge/install.h"
#include "features/recharge/pay_item_list.h"
#include "protocol/system.h"
#include "protocol/welfare.h"
#include "tests/support/belongings.h"
#include "tests/support/game_data.h"
#include "tests/support/own_goods.h"

struct RechargeTest : BelongingsTest {
  RechargeTest() : BelongingsTest({installRecharge}) { beWarrior(30); }
  // The web handler outlives a test, so it is removed here; otherwise the next test would get its
  // answers.
  ~RechargeTest() override { http::setTestServer({}); }
  void setRechargedGold(int gold) {
    selfInfo().moneyInfo.updateCharge(gold);
    setMoney({0, 0, 0, gold});
  }
};

TEST_F(RechargeTest, TheVipWindowOpensOnTheNextLevel) {
  struct Case {
    int charged;
    std::string title, progress;
  };
  bus().dispatch(GlobalEventType::scene_showVipPanel);
  // 600 is 100 past the 500 of VIP2, so the page of VIP3 shows 100 of the further 500. The huge
  // sum comes before it, so the window also has to come back from the last level, where no next
  // one exists.
  for (auto& [charged, title, progress] :
       {Case{60, "VIP1 尊享", "60/100"}, Case{9'000'000, "VIP15 尊享", "max"}, Case{600, "VIP3 尊享", "100/500"}}) {
    setRechargedGold(charged);
    app().runFrames(2);
    EXPECT_EQ(text("pageView/titleLabel"), title);
    EXPECT_EQ(text("txtPb"), progress);
  }
  tap("leftBtn");
  runSeconds(1);
  setMoney({.copper = 30, .chargeValue = 600});  // loot does not change the selected page
  app().runFrames(2);
  EXPECT_EQ(text("rechargeLabel"), "0");
  // The page to the left is already reached: it shows the total against its own threshold, and
  // nothing is left to recharge.
  EXPECT_EQ(text("txtPb"), "600/500");
}

TEST_F(RechargeTest, OneTapClaimsAllReachedTiersUntilTheServerConfirmsThem) {
  setRechargedGold(1500);
  server.send(MessageType::PP_DAY_PAY_UPDATE, {{{0, 2, 0, 500}, {1, 3, 1, 500}, {1, 4, 0, 500}, {1, 9, 0, 0}}});
  bus().dispatch(GlobalEventType::online_addUpPanel);
  // Taking the count empties it, so the second round shows that a tap repeats both claims while no
  // confirmation has come.
  for (int attempt = 0; attempt < 2; ++attempt) {
    tap("rechargeBtn");
    EXPECT_EQ(server.takeRequestCount(MessageType::PP_DAY_PAY_FETCH), 2);
  }
  // The third number is 2 for a claimed tier. Once tiers 2 and 3 have it, a tap sends nothing.
  server.send(MessageType::PP_DAY_PAY_UPDATE, {{{1, 2, 2, 500}, {1, 3, 2, 500}}});
  tap("rechargeBtn");
  EXPECT_EQ(server.takeRequestCount(MessageType::PP_DAY_PAY_FETCH), 0);
  EXPECT_TRUE(has("vipsList"));
}

TEST_F(RechargeTest, TheOffersAreNotRebuiltAtAFullHour) {
  bus().dispatch(GlobalEventType::scene_showPayPanel);
  // A weak reference does not keep the widget alive: if the offers were built again, it would be
  // empty.
  WeakRef<Widget> offer = widget("offerArea");
  bus().dispatch(GlobalEventType::global_systemHour);
  EXPECT_TRUE(offer);
}

TEST_F(RechargeTest, WithoutAnSdkPaymentsAreClosedUnlessTheServerSettlesTheBill) {
  http::setTestServer([](std::string_view) { return "ok"; });
  bus().dispatch(GlobalEventType::scene_showPayPanel);
  // Pays, then tries again five seconds later, while the first order is still open. The second tap
  // must give the tip and not start another order.
  auto payTwice = [&] {
    runSeconds(1);
    tap("offerArea");
    runSeconds(5);
    tap("offerArea");
    EXPECT_EQ(takeTip(), texts("NumberPanel.pending")) << "the first payment has not been answered";
  };
  payTwice();
  // This is 11 seconds after the first tap, past the time an order waits, so the player is told
  // that payments are closed. In the second run the gold arrives during the wait; it settles the
  // order and no tip follows.
  runSeconds(6);
  EXPECT_EQ(takeTip(), texts("SceneController.text2"));
  payTwice();
  setRechargedGold(60);
  runSeconds(6);
  EXPECT_EQ(takeTip(), "");
}

TEST_F(RechargeTest, AnOrderStaysOpenWhileTheGameServerIsSilent) {
  int64_t silence = 2000;
  serverSocket().setTransport([&](auto&, int) { return std::make_unique<SilentConnection>(silence); });
  serverSocket().connect("server", 1, server, [](bool) {});
  http::setTestServer([](std::string_view) { return "ok"; });
  bus().dispatch(GlobalEventType::scene_showPayPanel);
  tap("offerArea");
  // In the test above an order has been given up by 11 seconds. Here the connection is silent, so
  // after 12 the order must still block a second payment.
  runSeconds(12);
  tap("offerArea");
  EXPECT_EQ(takeTip(), texts("NumberPanel.pending")) << "the first payment may have been settled";
}

TEST_F(RechargeTest, EachChannelHasItsOwnPurchases) {
  fill(*allTemplates::payTemplateList,
       {{.id = 1, .money = 60, .sort = 2}, {.id = 2, .money = 60, .sort = 1}, {.id = 3, .money = 6, .sort = 1, .sdkId = 12}});
  auto& paid = *models::payItemList;
  // Items 1 and 2 cost the same, so the price does not tell which was bought. The purchase counts
  // for item 2, whose sort is lower.
  server.send(MessageType::PAY_INFO, {{605, 600}});
  EXPECT_TRUE(paid.hasItem(2));
  EXPECT_FALSE(paid.hasItem(1));
  // On channel 12 the list holds item 3 alone; the two items without an sdkId are left out.
  globalData.agentId = 12;
  EXPECT_EQ(allTemplates::payTemplateList->getPayList().size(), 1u);
}
