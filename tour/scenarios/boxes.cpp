/*
 * Follows two boxes from choosing to opening: one is waited for and costs nothing, the other is
 * opened early for gold.
 */
#include "data/model/red_dots.h"
#include "tour/tour.h"

namespace tour {

SCENARIO(timed_boxes) {
  WAIT_UNTIL(redDots().count(PopType::box) == 1);
  open("boxIcon");
  tap("info_btn");
  screenshot("rewards", "boxAwardItemView");
  tap("close_btn");
  tap("storeCell1");
  tap("storeCell5");
  screenshot("chosen", "boxPanel");
  tap("slot1/open_btn");
  tap("slot2/open_btn");
  waitFor(named("slot2") / "立即打开");

  relogin();
  advanceClock(2 * MINUTES);
  open("boxIcon");
  screenshot("ready_and_counting", named("slot1") / "领取");
  auto before = purse();
  tap("slot1/open_btn");
  screenshot("reward", "getBoxAwardPanel");
  tap("ok_btn_Copy0");
  EXPECT_SOON_EQ(purse().gold, before.gold);

  // Read before the tap, so the price shown can be compared with the gold spent.
  int64_t price = readNumber("slot2/label_bg");
  tap("slot2/open_btn");
  confirm();
  tap("ok_btn_Copy0");
  EXPECT_SOON_EQ(purse().gold, before.gold - price);
}

}  // namespace tour
