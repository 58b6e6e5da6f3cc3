/*
 * Plays the bag page through taps and checks what it shows and what reaches the server. A test
 * calls openBag first, which loads the tables and sets hero and bag size before the page opens;
 * goods and money are then changed directly in the player's data. A request that a test takes from
 * the fake server is gone, so later counts cover only what came after it.
 */
#include "features/bag/install.h"
#include "protocol/shop.h"
#include "tests/support/fake_server.h"
#include "tests/support/items.h"
#include "tests/support/own_goods.h"
#include "tests/support/screen_test.h"
#include "ui/kit/cells/goods_info_grid.h"
#include "ui/kit/people/role_display_view.h"
#include "ui/kit/windows/ui_panel_container.h"
#include "ui/panel_tab.h"
#include "ui/rules/goods_info_tester.h"
#include "ui/tips/tips_manager.h"

namespace {

void openBag(int size) {
  loadTables();
  beWarrior(20, size);
  openPage(PanelTab::bag);
}
}  // namespace

struct BagTest : ScreenTest {
  FakeServer server;
  BagTest() : ScreenTest({installBag}) {}
  GoodsInfoGrid& cell(int number) { return dynamic_cast<GoodsInfoGrid&>(widget("cell" + std::to_string(number))); }
  void tapOnce(std::string_view name) {
    tap(name);
    app().runFrames(30);  // longer than a double tap
  }
};

TEST_F(BagTest, TheLastPositionOfALargeBagIsOnItsLastPage) {
  openBag(175);
  // Bag positions start at place 30. The numbers fit pages of 20 cells: 174 = 8 * 20 + 14, which
  // is cell 15 of the ninth page. Ten taps are more than the eight turns needed, so the page must
  // also stop at the last one.
  putGoods(30 + 174, SPIRIT_HERB);
  EXPECT_FALSE(cell(15).getGoodsInfo());
  for (int turn = 0; turn < 10; ++turn) tap("rightBtn");
  EXPECT_TRUE(widget("radioBtn9").selected());
  EXPECT_TRUE(cell(15).getGoodsInfo());
  EXPECT_TRUE(cell(16).getClose());
  removeGoods(30 + 174);
  EXPECT_FALSE(cell(15).getGoodsInfo());
}

TEST_F(BagTest, AFullBagCanBeExpandedWithEnoughGold) {
  openBag(1);
  putGoods(30, SPIRIT_HERB);
  // Cell 2 is locked because the bag has one position. The round with 49 gold may send nothing, so
  // exactly one request is there to take after the round with 50.
  for (int gold : {49, 50}) {
    setMoney({.gold = gold});
    tapOnce("cell2");
    tap("nomalBtn1");
  }
  EXPECT_TRUE(server.takeRequest(MessageType::GOODS_BUY)->buyAndUse);
  EXPECT_EQ(server.takeRequestCount(MessageType::GOODS_BUY), 0);
}

TEST_F(BagTest, NothingIsSoldUntilTheServerHasAnsweredTheSort) {
  openBag(60);
  auto herb = putGoods(30, SPIRIT_HERB, 1, 1), potion = putGoods(31, POTION, 1, 2);
  tap("sortBtn");
  putGoods(32, LEVEL_20_SWORD, 1, 3);  // loot does not count as the answer
  GoodsInfoTester::sellGoods(herb);
  tapOnce("cell1");
  EXPECT_FALSE(has("btn1"));
  EXPECT_EQ(server.takeRequestCount(MessageType::GOODS_SELL), 0);
  // The answer swaps herb and potion, so the next sale must name 31 and not the 30 where the herb
  // was put.
  models::goodsInfoList->updateGoods({{{30, true, 0, {.goodsId = 2, .templateId = POTION, .count = 1, .position = 30}},
                                       {31, true, 0, {.goodsId = 1, .templateId = SPIRIT_HERB, .count = 1, .position = 31}}}});
  GoodsInfoTester::sellGoods(herb);
  EXPECT_EQ(server.takeRequest(MessageType::GOODS_SELL)->position, 31);
  tap("sortBtn");
  runSeconds(4);  // the server does not answer if the bag was in order already
  GoodsInfoTester::sellGoods(herb);
  EXPECT_EQ(server.takeRequestCount(MessageType::GOODS_SELL), 1);
}

TEST_F(BagTest, TapsOnAnotherPlayersEquipmentTakeNothingOff) {
  openBag(60);
  putGoods(5, LEVEL_20_SWORD);
  auto other = make<FigurePlayerInfo>();
  other->userId = 77;
  other->setCareer(Career{1});
  // The other figure wears the hero's own sword in slot 5, so a handler that looked only at the
  // item would send a move.
  std::map<int, Ref<GoodsInfo>> equipment{{5, models::goodsInfoList->getGoodsByPlace(5)}};
  BaoshiInfo gems;
  auto figure = make<RoleDisplayView>(RoleDisplayView::Player{other, equipment, gems});
  layers().tipContainer->add(*figure);
  app().runFrames(1);
  for (int taps = 0; taps < 2; ++taps) finger.tap(figure->at<Widget>("equipCell5"));
  EXPECT_EQ(server.takeRequestCount(MessageType::GOODS_MOVE), 0);
  globalManager.tipsManager->hide();
  figure->dispose();
  // The same two taps on the hero's own figure do send a move, which proves that the gesture
  // itself works.
  for (int taps = 0; taps < 2; ++taps) finger.tap(widget("equipCell5"));
  EXPECT_EQ(server.takeRequestCount(MessageType::GOODS_MOVE), 1);
}

TEST(BagPicture, WithLargeNumbers) {
  checkScreenPicture("bag", {installBag}, [] {
    selfInfo().nick = "六个字的名字";
    selfInfo().combat = 12345678;
    openBag(16);
    setMoney({.gold = 9999999, .bindGold = 9999999, .copper = 2000000000, .chargeValue = 2000});
    int place = 30;
    for (int id : {100001, 100002, 100004, 100007, 100029, 101001, 110101, 110201, 160157, 170202, 705001, 705003})
      putGoods(place++, id, 99);
    putGoods(5, LEVEL_20_SWORD);
  });
}
