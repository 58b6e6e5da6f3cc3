#include "data/model/copies/find_treasure_info.h"
#include "tests/support/models.h"

struct TreasureHuntTest : ModelTest {
  FindTreasureInfo& hunt = *models::findTreasureInfo;
};

TEST_F(TreasureHuntTest, RequestedCardsUseUpTheFreeOpenings) {
  hunt.setTreasures({{{.position = 1}}});
  EXPECT_FALSE(hunt.nextIsFree()) << "the player may have used all free openings before this login";
  CopyFindtreasureInfo board;
  EXPECT_TRUE((hunt.setTreasures(board), hunt.nextIsFree()));
  for (int card = 1; card <= FindTreasureInfo::CARDS; ++card) board.cards.push_back({.position = card});
  EXPECT_TRUE((hunt.setTreasures(board), hunt.nextIsFree())) << "the server has sent all cards, and the player has opened none";
  hunt.asked(2);
  EXPECT_FALSE(hunt.nextIsFree()) << "the number of free openings arrives with the first answer";
  hunt.setOpenCards({.cards = {2}});
  hunt.setOpenCards({.openCardNum = 2});
  hunt.asked(4);
  EXPECT_TRUE(hunt.nextIsFree());
  hunt.asked(7);
  EXPECT_FALSE(hunt.nextIsFree()) << "the server has not answered yet";
  hunt.setOpenCards({.cards = {4, 7}});
  hunt.setOpenCards({.openCardNum = 3});  // at midnight, all cards are closed again
  hunt.asked(1);
  EXPECT_TRUE(hunt.nextIsFree());
}
