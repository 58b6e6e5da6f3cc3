/*
 * Checks the window in which boxes are moved from a store into numbered slots, wait there and are
 * then opened. Each test starts with the clock at NOW and the window open; sendSlots plays the
 * server's list of slots with the time at which each box is ready. Time, gold and store then
 * change while a box is chosen or a question is open, and the requests show whether the window
 * kept up.
 */
#include "protocol/boxes.h"

#include "core/words.h"
#include "data/model/system_date_info.h"
#include "features/boxes/install.h"
#include "tests/support/belongings.h"
#include "tests/support/items.h"
#include "ui/kit/windows/ui_panel_container.h"
#include "ui/panel_tab.h"

struct BoxesTest : BelongingsTest {
  static constexpr ServerTime NOW{1'700'000'000};
  static constexpr int STORE = GoodsInfoList::BOX;
  BoxesTest() : BelongingsTest({installBoxes}) {
    models::systemDateInfo->syncSystemDate(secondsSince1970(NOW));
    openPage(PanelTab::box);
  }
  void sendSlots(std::vector<BoxItemInfo> slots) { server.send(MessageType::BOX_UPDATE, {std::move(slots)}); }
  std::optional<BoxFetchRequest> takeFetchRequest() { return server.takeRequest(MessageType::BOX_FETCH); }
};

TEST_F(BoxesTest, AChosenBoxStaysChosenWhenItMovesInTheStore) {
  sendSlots({{1, WOODEN_BOX, NOW + 60}, {3, WOODEN_BOX, NOW + 60}, {9, WOODEN_BOX, NOW}});
  putGoods({.goodsId = 11, .templateId = WOODEN_BOX, .count = 1, .position = STORE});
  putGoods({.goodsId = 12, .templateId = WOODEN_BOX, .count = 1, .position = STORE + 1});
  tap("storeCell2");
  tap("storeCell1");
  // The tap on the first cell is refused with a tip, so the box 12 from the second cell stays
  // chosen.
  EXPECT_EQ(takeTip(), texts("BoxPanel.text3"));
  // Box 12 moves to the first place and 13 takes the second. The choice has to follow the goodsId
  // and not the cell, so the request names 12.
  putGoods({.goodsId = 12, .templateId = WOODEN_BOX, .count = 1, .position = STORE});
  putGoods({.goodsId = 13, .templateId = WOODEN_BOX, .count = 1, .position = STORE + 1});
  tap("slot2/open_btn");
  auto move = server.takeRequest(MessageType::BOX_MOVE).value();
  EXPECT_EQ(move.slotNumber, 2);
  EXPECT_EQ(move.goodsId, 12);
  // Now the chosen box itself is gone. Box 13 is still in the store but was not chosen, so the
  // slot cannot be filled.
  removeGoods(STORE);
  EXPECT_FALSE(widget("slot2/open_btn").touchable());
}

TEST_F(BoxesTest, OpeningEarlyCostsGoldOnlyWhileTheSameBoxStillCounts) {
  sendSlots({{1, WOODEN_BOX, NOW + 300}});
  selfInfo().moneyInfo.gold = 1;
  tap("slot1/open_btn");
  EXPECT_EQ(takeTip(), texts(Word::notEnoughDiamonds));

  selfInfo().moneyInfo.gold = 2;
  tap("slot1/open_btn");
  tap("nomalBtn1");
  EXPECT_TRUE(takeFetchRequest().value().pay);

  tap("slot1/open_btn");
  // The box in slot 1 is unchanged, so the question stays although the list is new. The next list
  // gives that slot another time, and the question about the old box closes.
  sendSlots({{1, WOODEN_BOX, NOW + 300}, {2, WOODEN_BOX, NOW + 300}});
  EXPECT_TRUE(has("nomalBtn1"));
  sendSlots({{1, WOODEN_BOX, NOW + 400}});
  EXPECT_FALSE(has("nomalBtn1"));

  tap("slot1/open_btn");
  // The waiting time ends while the question is open. Confirming it must then fetch the box
  // without paying.
  models::systemDateInfo->syncSystemDate(secondsSince1970(NOW + 400));
  tap("nomalBtn1");
  EXPECT_FALSE(takeFetchRequest().value().pay);
  EXPECT_EQ(text("slot1/time_label"), texts("BoxPanel.text4"));
}

TEST_F(BoxesTest, TheFirstRewardIsShown) {
  server.send(MessageType::BOX_AWARD, {});
  EXPECT_FALSE(has("Label_367228"));
  // A reward that consists of nothing but extraB is shown too, and the potion that follows does
  // not replace it.
  server.send(MessageType::BOX_AWARD, {.extraB = {STRENGTH_STONE, 3}});
  server.send(MessageType::BOX_AWARD, {.items = {{POTION, 1}}});
  EXPECT_EQ(text("Label_367228"), "强化石X3");
}
