/*
 * Spends the fan's pieces on its upgrade, five to a level: 12 pieces would leave 2 and show level
 * 2 after a new login.
 */
#include "tour/tour.h"

namespace tour {

LEG(magic_treasures) {
  constexpr int FAN_PIECE = 706022;
  open("fabaoBtn");
  station("asleep", "fabaoPanel");
  int power = combat();
  int64_t pieces = owned(FAN_PIECE);
  tap("card2");
  tap("okBtn");
  UNTIL(combat() > power);
  EXPECT_EQ(owned(FAN_PIECE), pieces % 5);
  tap("card2");
  station("woken", "升级");
  tap("okBtn");
  told(texts("FabaoPanel.text2"));

  relogin();
  open("fabaoBtn");
  EXPECT_EQ(number("card2/level_label"), pieces / 5);
}

}  // namespace tour
