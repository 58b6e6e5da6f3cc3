/*
 * Feeds pieces and server records to the treasure page and checks what is spent, shown and
 * selected. The page opens in the fixture's constructor, so everything a test sends later must
 * reach an open page.
 */
#include "protocol/treasures.h"

#include "features/treasures/install.h"
#include "features/treasures/treasure_rules.h"
#include "tests/support/belongings.h"
#include "ui/kit/windows/ui_panel_container.h"
#include "ui/panel_tab.h"

struct TreasuresTest : BelongingsTest {
  TreasuresTest() : BelongingsTest({installTreasures}) { openPage(PanelTab::fabao); }
  // Treasure 1 uses template 706021 at position 31, which is why removeGoods(31) takes away its
  // pieces.
  static void putPieces(int treasure, int count) { putGoods({.templateId = 706020 + treasure, .count = count, .position = 30 + treasure}); }
};

TEST_F(TreasuresTest, PiecesAreSpentInMultiplesOfFiveAndTheWindowWaitsForTheAnswer) {
  tap("okBtn");
  EXPECT_EQ(takeTip(), texts("FabaoPanel.text1"));
  putPieces(1, 4);
  tap("okBtn");
  EXPECT_EQ(takeTip(), texts("FabaoPanel.text2"));
  EXPECT_FALSE(hasAffordableUpgrade());
  putPieces(1, 13);
  EXPECT_TRUE(hasAffordableUpgrade());
  tap("okBtn");
  // Of 13 pieces only 10 are spent, the largest multiple of five. The label keeps 13 until the
  // server has answered.
  EXPECT_EQ(server.takeRequest(MessageType::FABAO_ADVANCE).value().count, 10);
  EXPECT_EQ(text("expBar/txt"), "13/5");

  putPieces(1, 3);
  server.send(MessageType::FABAO_INFO, {{{1, 2}}});
  EXPECT_EQ(text("value_label1"), "80");
  EXPECT_EQ(text("fight_label"), "100");
  EXPECT_EQ(text("okBtn"), texts("FabaoPanel.text4"));
}

TEST_F(TreasuresTest, ATreasureWithPiecesIsSelectedAfterOneReachesItsTopLevel) {
  putPieces(1, 5);
  putPieces(3, 5);
  // 50000 lies beyond the top level and 99 is no treasure on the page; neither may disturb the
  // selection.
  server.send(MessageType::FABAO_INFO, {{{1, 50000}, {99, 7}}});
  EXPECT_EQ(text("details/name_label"), "九品莲台");
  tap("card1");
  EXPECT_EQ(text("expBar/txt"), "max");
  EXPECT_FALSE(widget("okBtn").touchable());
}

TEST_F(TreasuresTest, ATreasureWithPiecesIsSelectedAfterThoseOfAnotherAreUsedUp) {
  putPieces(1, 5);
  putPieces(3, 5);
  server.send(MessageType::FABAO_INFO, {{{1, 1}}});
  removeGoods(31);
  EXPECT_EQ(text("details/name_label"), "九品莲台");
  tap("card1");
  // A change in the bag would be the moment to jump to treasure 3 again, but the player's own
  // choice holds.
  putGoods({.templateId = 1, .count = 1, .position = 50});
  EXPECT_EQ(text("expBar/txt"), "0/5") << "the player has selected this one";
}
