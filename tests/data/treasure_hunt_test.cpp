/*
 * Checks when the next card of the treasure hunt is free. The hunt combines boards and answers
 * from the server with the cards the player has requested since, so the order of the calls
 * matters.
 */
#include "data/model/copies/find_treasure_info.h"
#include "tests/support/models.h"

struct TreasureHuntTest : ModelTest {
  FindTreasureInfo& hunt = *models::findTreasureInfo;
};

TEST_F(TreasureHuntTest, RequestedCardsUseUpTheFreeOpenings) {
  // A board with cards but without a number of free openings leaves that number unknown.
  hunt.setTreasures({{{.position = 1}}});
  EXPECT_FALSE(hunt.isNextFree()) << "the player may have used all free openings before this login";
  CopyFindtreasureInfo board;
  hunt.setTreasures(board);
  EXPECT_TRUE(hunt.isNextFree());
  for (int card = 1; card <= FindTreasureInfo::CARDS_PER_LAYER; ++card) board.cards.push_back({.position = card});
  hunt.setTreasures(board);
  EXPECT_TRUE(hunt.isNextFree()) << "the server has sent all cards, and the player has opened none";
  hunt.rememberRequest(2);
  EXPECT_FALSE(hunt.isNextFree()) << "the number of free openings arrives with the first answer";
  hunt.setOpenCards({.cards = {2}});
  // Two free openings are left: the request for card 4 leaves one, and that for card 7 leaves
  // none.
  hunt.setOpenCards({.openCardNum = 2});
  hunt.rememberRequest(4);
  EXPECT_TRUE(hunt.isNextFree());
  hunt.rememberRequest(7);
  EXPECT_FALSE(hunt.isNextFree()) << "the server has not answered yet";
  hunt.setOpenCards({.cards = {4, 7}});
  hunt.setOpenCards({.openCardNum = 3});  // at midnight, all cards are closed again
  hunt.rememberRequest(1);
  EXPECT_TRUE(hunt.isNextFree());
}
