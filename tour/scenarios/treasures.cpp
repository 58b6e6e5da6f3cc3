/*
 * Spends pieces on a magic treasure and checks the hero's power, the rest of the pieces and, after
 * a new login, the level.
 */
#include "tests/support/items.h"
#include "tour/tour.h"

namespace tour {

SCENARIO(magic_treasures) {
  open("fabaoBtn");
  screenshot("asleep", "fabaoPanel");
  int power = combat();
  int64_t pieces = ownedCount(FAN_PIECE);
  tap("card2");
  tap("okBtn");
  WAIT_UNTIL(combat() > power);
  // Five pieces make one level: 12 would give level 2 and leave 2.
  EXPECT_SOON_EQ(ownedCount(FAN_PIECE), pieces % 5);
  tap("card2");
  screenshot("woken", "升级");
  tap("okBtn");
  waitForNotice(texts("FabaoPanel.text2"));

  relogin();
  open("fabaoBtn");
  EXPECT_SOON_EQ(readNumber("card2/level_label"), pieces / 5);
}

}  // namespace tour
