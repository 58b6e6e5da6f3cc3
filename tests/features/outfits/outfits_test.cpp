/*
 * Opens the costume and footprint panels over the player's own goods and checks their labels,
 * their buttons and the requests sent. Server messages set what is owned and worn, and the panels
 * follow them while open.
 */
#include "core/events/outfits.h"

#include "core/modules.h"
#include "data/model/hero/outfit_info.h"
#include "features/outfits/install.h"
#include "protocol/outfits.h"
#include "tests/support/belongings.h"
#include "tests/support/items.h"

struct OutfitsTest : BelongingsTest {
  OutfitsTest() : BelongingsTest({installOutfits}) {}
};

TEST_F(OutfitsTest, ACostumeShowsThePriceAndTheGainOfItsNextStar) {
  modules().open(GlobalEventType::scene_showFashionPanel, Ref<FashionInfo>(models::fashionInfo.get()), BaseCareer{1}, selfInfo().userId);
  tap("getBtn");
  EXPECT_EQ(takeTip(), texts("FashionViewPanel.text1"));
  putGoods({.templateId = PURPLE_ROBE_CARD, .count = 4, .position = 30});
  server.send(MessageType::FASHION_INFO, {PURPLE_ROBE, {PURPLE_ROBE}, {{PURPLE_ROBE, 3}}});
  // Three stars count as three used cards. The next star costs four, which the bag holds exactly,
  // so the label reads (4/4) and the request names star 3 + 1.
  EXPECT_EQ(models::fashionInfo->usedByChildFashion(), (std::map<int, int>{{PURPLE_ROBE_CARD, 3}}));
  EXPECT_EQ(text("fightLabel"), "1400");
  EXPECT_EQ(text("cardNumLabel"), "(4/4)");
  EXPECT_EQ(text("plus_label1_Copy0"), "400");
  tap("upBtn");
  EXPECT_EQ(server.takeRequest(MessageType::FASHION_STARUP).value().star, 4);

  // Star 99 is past the last one: the price and the upgrade button go, but the worn robe can still
  // be taken off.
  server.send(MessageType::FASHION_INFO, {PURPLE_ROBE, {PURPLE_ROBE}, {{PURPLE_ROBE, 99}}});
  EXPECT_FALSE(widget("upBtn").enabled());
  EXPECT_FALSE(widget("priceRow").enabled());
  tap("getBtn1");
  EXPECT_EQ(server.takeRequest(MessageType::FASHION_STATE).value().state, FashionStateRequest::takeOff);
}

TEST_F(OutfitsTest, AFootprintCanBeTakenOffButNotThatOfAnotherPlayer) {
  server.send(MessageType::FOOTPRINT_INFO, {1, {{1, 0}}});
  Ref<FootPrintInfo> prints(models::footPrintInfo.get());
  modules().open(GlobalEventType::scene_showFootPrintPanel, prints, selfInfo().userId);
  tap("downBtn");
  EXPECT_FALSE(server.takeRequest(MessageType::FOOTPRINT_EQUIP).value().isShown);
  // The same footprints are shown under a foreign user id, so the id alone must hide the buttons.
  modules().open(GlobalEventType::scene_showFootPrintPanel, prints, 77);
  for (auto name : {"getBtn", "getBtn1", "upBtn", "downBtn", "priceRow"}) EXPECT_FALSE(widget(name).enabled()) << name;
}
