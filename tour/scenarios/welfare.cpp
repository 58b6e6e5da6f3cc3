/*
 * Plays the reward pages as a player would and compares the purse, item counts and red dots before
 * and after each claim. The first scenario goes through the pages in one sitting and then passes
 * midnight to see which red dots return. The other two claim a reward, pass midnight and look for
 * the next day's. A purse is read before the claim, because the later checks are differences from
 * it.
 */
#include "data/model/hero/self_player_info.h"
#include "data/model/red_dots.h"
#include "sandbox/character/growth.h"
#include "tests/support/items.h"
#include "tour/kit/backstage.h"
#include "tour/tour.h"

namespace tour {

SCENARIO(welfare_centre) {
  WAIT_UNTIL(redDots().count(PopType::sign) == 1);
  open("welfareIcon");
  screenshot("sign_in", "WelfareSignItem");
  auto before = purse();
  tap(named("WelfareSignItem")[0] / "signItem");
  screenshot("sign_in_reward", "getBoxAwardPanel");
  tap("ok_btn_Copy0");
  WAIT_UNTIL(purse().copper == before.copper + 20000 && redDots().count(PopType::sign) == 0);

  tap("至尊月卡");
  screenshot("month_card", "buyBtn");
  tap("buyBtn");
  int64_t cardPrice = confirmPrice();  // is given back at once, as bound gold
  tap("getBtn");
  waitForNotice("120");
  // Both checks go back to the purse read before the sign-in, so they hold only while that reward
  // adds nothing but copper. With a price of 300, gold falls by 300 and bound gold rises by 420.
  EXPECT_SOON_EQ(purse().gold, before.gold - cardPrice);
  EXPECT_SOON_EQ(purse().bindGold, before.bindGold + cardPrice + 120);

  auto stones = ownedCount(STRENGTH_STONE);
  tap("等级礼包");
  tap(beside("32级礼包", "exchangeBTN"));
  WAIT_UNTIL(ownedCount(STRENGTH_STONE) == stones + 5);
  screenshot("level_gifts");
  tap("VIP周礼");
  tap("WelfareVipItemView/exchangeBTN");
  WAIT_UNTIL(redDots().count(PopType::welfareVip) == 3);
  screenshot("weekly_gifts");

  tap("激活码");
  // The order matters: the third entry repeats the second in capitals and must be refused as
  // already used, which shows that case is ignored. The first entry spells out std::pair because
  // the type of the list is deduced from it.
  for (auto [code, answer] : {std::pair{"WRONG", "不存在"}, {"qingyun", "成功"}, {"QINGYUN", "领取过"}}) {
    type("editbox_layer", code);
    tap("accept_btn");
    waitForNotice(answer);
  }
  screenshot("gift_code");

  tap("经验兑换");
  screenshot("experience", "numLabel");
  auto price = readNumber("numLabel");
  server().world.growth.addExperience(heroOnServer(), 7'000'000);  // the hero's level rises while the page is open
  WAIT_UNTIL(readNumber("numLabel") < price);
  // The price is read again after it has fallen, and before the tap, because the payment changes
  // the purse.
  int64_t left = purse().gold - readNumber("numLabel");
  tap("exchangeBtn");
  confirm();
  WAIT_UNTIL(purse().gold == left);

  tap("冲榜奖励");
  WAIT_UNTIL(!readText("playerNameLabel").empty());
  drag("commonRankItem/rankLabel", {-120, 0});
  screenshot("rank_awards", "战力榜奖励");
  tap("游戏公告");
  screenshot("notice", "WelfareNoticeView");

  advanceToMidnight();
  WAIT_UNTIL(redDots().count(PopType::sign) == 1 && redDots().count(PopType::gift) == 1);
  // The count is still what it was after the weekly gift was claimed: midnight from Monday to
  // Tuesday renews the daily sign-in, not this gift.
  EXPECT_SOON_EQ(redDots().count(PopType::welfareVip), 3);
}

SCENARIO(sign_in_again_after_midnight) {
  constexpr int SATURDAY = 6;
  advanceClockTo(20, 30, SATURDAY);
  open("warIcon");
  tap("container/tab4");
  waitFor(named("seasonLabel") / "1天");
  open("welfareIcon");
  auto before = purse();
  tap(named("WelfareSignItem")[0] / "signItem");
  tap("ok_btn_Copy0");
  WAIT_UNTIL(purse().copper == before.copper + 20000 && redDots().count(PopType::sign) == 0);
  advanceToMidnight();
  WAIT_UNTIL(redDots().count(PopType::sign) == 1);
  // The second item is next although the clock began on Monday and it is now Sunday: progress
  // follows the hero's sign-ins, not the days that have passed.
  waitFor(named("WelfareSignItem")[1] / "nextLight");
}

SCENARIO(welfare_seven_days) {
  open("sevenDayIcon");
  screenshot("first_day", "sevenDaysPanel");
  auto before = purse();
  tap("getBtn");
  waitFor("hasGot");
  EXPECT_SOON_EQ(purse().copper, before.copper + 20000);
  tap("showItem2");
  screenshot("a_day_to_come");
  advanceToMidnight();
  tap("getBtn");
  // The first day's reward was copper, so the purse read before it still serves as the base for
  // bound gold.
  WAIT_UNTIL(purse().bindGold == before.bindGold + 50);
}

}  // namespace tour
