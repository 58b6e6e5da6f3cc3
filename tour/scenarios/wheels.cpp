/*
 * Draws on four prize wheels and checks what a draw costs, how many draws or points are left, and
 * which notice refuses a further one. Several scenarios use up an allowance first, so the order of
 * their taps decides whether a draw is accepted.
 */
#include "tour/tour.h"

namespace tour {

SCENARIO(wheels_daily) {
  open("zhuanpanIcon");
  screenshot("daily", "zhuanpanItemView");
  auto before = purse();
  tap("btn2");
  int64_t price = confirmPrice();
  screenshot("ten_prizes", "zhuanAwardPanel");
  tap("quitBtn_Copy0");
  EXPECT_SOON_EQ(purse().gold, before.gold - price);
  EXPECT_SOON_EQ(readNumber("countLabel"), 230);
  tap(beside("强化石", "changeBtn"));
  waitFor("还可兑换4次");
  EXPECT_SOON_EQ(readNumber("numLabel"), 0);
  // The first exchange has brought the points to 0, so the same button must now be refused,
  // although four exchanges remain.
  tap(beside("强化石", "changeBtn"));
  waitForNotice("积分不足");
}

SCENARIO(wheels_gold) {
  open("zhuanpan3Icon");
  tap("btn1");
  confirm();
  waitFor("剩余机会：3次");
  screenshot("gold", named("contentLabel") / "抽中");
}

SCENARIO(wheels_online) {
  open("onlineIcon");
  tap("btn1");
  waitForNotice("在线时间还不够");
  tap("btn2");
  waitForNotice("免费次数用完后");
  advanceClock(HOURS);
  // An hour online gives five free draws: the label must read 4, 3, 2, 1 and 0 after the taps.
  for (int left = 4; left >= 0; --left) {
    tap("btn1");
    waitSeconds(4.5);
    EXPECT_SOON_EQ(readNumber("residueDegreeLabel1"), left);
  }
  screenshot("free_draws_are_made");
  auto before = purse();
  // This button was refused while free draws were still to come; now it asks for a price.
  tap("btn2");
  int64_t price = confirmPrice();
  WAIT_UNTIL(purse().gold == before.gold - price);
  screenshot("in_mid_spin");
}

SCENARIO(wheels_wash) {
  open("washGoldIcon");
  EXPECT_SOON_EQ(readNumber("canUseLabel"), 10);
  tap("btn2");
  confirm();
  tap("quitBtn_Copy0");
  screenshot("wash", named("nameListLabel") / "淘到");
  tap("btn1");
  waitForNotice("次数已用完");
}

}  // namespace tour
