#include "data/model/copies/find_treasure_info.h"
#include "tests/support/models.h"

struct TreasureHuntTest : ModelTest {
  FindTreasureInfo& hunt = *models::findTreasureInfo;
};

TEST_F(TreasureHuntTest, CardsThatWereAskedForAreNoLongerFreeUntilANewDay) {
  hunt.setTreasures({{{.position = 1}}});
  EXPECT_FALSE(hunt.nextIsFree()) << "he may have used them all before this login";
  CopyFindtreasureInfo board;
  EXPECT_TRUE((hunt.setTreasures(board), hunt.nextIsFree()));
  for (int card = 1; card <= FindTreasureInfo::CARDS; ++card) board.cards.push_back({.position = card});
  EXPECT_TRUE((hunt.setTreasures(board), hunt.nextIsFree())) << "closed ones are among them";
  hunt.asked(2);
  EXPECT_FALSE(hunt.nextIsFree()) << "how many are free comes with the first one";
  hunt.setOpenCards({.cards = {2}});
  hunt.setOpenCards({.openCardNum = 2});
  hunt.asked(4);
  EXPECT_TRUE(hunt.nextIsFree());
  hunt.asked(7);
  EXPECT_FALSE(hunt.nextIsFree()) << "the server has not answered yet";
  hunt.setOpenCards({.cards = {4, 7}});
  hunt.setOpenCards({.openCardNum = 3});  // at midnight
  hunt.asked(1);
  EXPECT_TRUE(hunt.nextIsFree());
}
