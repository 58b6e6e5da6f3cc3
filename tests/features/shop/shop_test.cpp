/*
 * Tests the shops: switching between them, limited offers bought for honour, and the mystery shop
 * with its numbered slots. Stock comes from server messages, and a purchase takes effect with the
 * server's answer, not with the tap. An offer can therefore change while its window is open, which
 * most cases here turn on.
 */
#include "core/events/modules.h"
#include "core/modules.h"
#include "core/texts.h"
#include "data/model/goods/shop_info.h"
#include "engine/scene/scroll.h"
#include "features/shop/install.h"
#include "tests/support/fake_server.h"
#include "tests/support/items.h"
#include "tests/support/own_goods.h"
#include "tests/support/screen_test.h"
#include "tests/support/tip_capture.h"

struct ShopTest : ScreenTest {
  enum { UNSOLD = PAGODA_PIECE };
  // The warrior is level 30, too low for FROM_LEVEL_40.
  enum { STONES = 10541, FROM_LEVEL_40 = 10544, UNKNOWN = 1, CHEAP_BUNDLE = 10561, DEAR_BUNDLE = 10562 };
  FakeServer server;
  ShopTest() : ScreenTest({installShop}) {
    loadTables();
    beWarrior(30);
    setMoney({.gold = 100, .honour = 420});
  }
  // Looks in the topmost window, because the rows of the shop behind it have a buyBtn too.
  void confirmAmount() { finger.tap(globalManager.uiClickContainer->top()->at<Widget>("buyBtn")); }
  // The cast is to a reference, so it throws if the widget is no list.
  int rows() {
    app().runFrames(20);
    return dynamic_cast<ListView&>(widget("listView")).count();
  }
};

TEST_F(ShopTest, EachShopReplacesTheOneBefore) {
  modules().open(ModuleType::shop, ShopPage::mystical);
  modules().open(ModuleType::shop, ShopPage::store);
  EXPECT_FALSE(has("flushBtn"));
  EXPECT_EQ(text("listView/nameLabel"), "小还丹");
  // An item the shop sells comes first in its list. For one it does not sell the list begins as
  // usual.
  for (auto [goods, first] : {std::pair{PURPLE_ROBE_CARD, "紫霞仙衣图"}, {UNSOLD, "小还丹"}}) {
    modules().open(ModuleType::shop, ShopPage::ofItem(goods));
    EXPECT_EQ(text("listView/nameLabel"), first);
  }
  modules().open(ModuleType::shop, ShopPage::vipMall);
  EXPECT_FALSE(has("listView"));
}

TEST_F(ShopTest, LimitedOffersAreSentByTheServerAndReducedByEachPurchase) {
  TipCapture tips;
  modules().open(ModuleType::shop, ShopPage::honour);
  EXPECT_EQ(server.takeRequest(MessageType::SHOP_DISCOUNT)->type, LimitedShop::honour);
  EXPECT_EQ(rows(), 0);
  // One of the three offers is shown: the others need a higher level or are unknown to the client.
  server.send(MessageType::SHOP_DISCOUNT, {LimitedShop::honour, {{FROM_LEVEL_40, 5}, {UNKNOWN, 5}, {STONES, 12}}});
  EXPECT_EQ(rows(), 1);

  tap("listView/buyBtn");
  EXPECT_EQ(text("countLabel"), "8");  // as many as the honour pays for
  confirmAmount();
  EXPECT_EQ(server.takeRequest(MessageType::SHOP_DISCOUNT_BUY)->count, 8);
  // A refusal leaves the stock as it is. The success takes 8 from 12, which gives the 4 below.
  for (auto [success, tip] : {std::pair{false, "common.btnlabel35"}, {true, "common.btnlabel34"}}) {
    server.send(MessageType::SHOP_DISCOUNT_BUY, {success, STONES, 8});
    EXPECT_EQ(tips.take(), texts(tip));
  }
  EXPECT_EQ(text("limitCountLabel"), "今日还可购买：4");

  tap("listView/buyBtn");
  // The amount window is still open, but its offer is gone, so confirming sends nothing. When the
  // stones return, the same window works again.
  server.send(MessageType::SHOP_DISCOUNT, {LimitedShop::honour, {{FROM_LEVEL_40, 12}}});  // a new list, as at midnight
  confirmAmount();
  EXPECT_EQ(server.takeRequestCount(MessageType::SHOP_DISCOUNT_BUY), 0);
  server.send(MessageType::SHOP_DISCOUNT, {LimitedShop::honour, {{STONES, 12}}});
  confirmAmount();
  EXPECT_EQ(server.takeRequestCount(MessageType::SHOP_DISCOUNT_BUY), 1);
}

TEST_F(ShopTest, NewOffersCloseTheTipOfAnOldOne) {
  modules().open(ModuleType::shop, ShopPage::mystical);
  EXPECT_EQ(server.takeRequestCount(MessageType::SHENMI_SHOP_UPDATE), 1);
  // The unknown item keeps slot 1, so the bundle is in slot 2, counted from 1. Another item in
  // that slot closes the tip.
  server.send(MessageType::SHENMI_SHOP_UPDATE, {{{UNKNOWN}, {CHEAP_BUNDLE}}});
  tap("slot2/bg");
  server.send(MessageType::SHENMI_SHOP_UPDATE, {{{UNKNOWN}, {DEAR_BUNDLE}}});
  EXPECT_FALSE(has("buyBtn"));

  tap("slot2/bg");
  // 74 gold is one too little and 75 is enough. The tip stays open between the taps, and one
  // request in all is sent.
  setMoney({.gold = 74});
  tap("buyBtn");
  setMoney({.gold = 75});
  tap("buyBtn");
  EXPECT_EQ(server.takeRequest(MessageType::SHENMI_SHOP_BUY)->slotNumber, 2);
  EXPECT_EQ(server.takeRequestCount(MessageType::SHENMI_SHOP_BUY), 0);
  // Slot 9 does not exist and is ignored; slot 2 is sold, so tapping it opens no tip.
  for (int slotNumber : {9, 2}) server.send(MessageType::SHENMI_SHOP_BUY, {slotNumber});
  tap("slot2/bg");
  EXPECT_FALSE(has("buyBtn"));
}
