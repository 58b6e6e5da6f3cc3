/*
 * Checks the tabs of the festival panel: flash sale, group buying, shop, spending rank, card game
 * and recharge rebate. Purchases are made through the interface and compared with stock labels,
 * owned items and gold noted beforehand. Moving the clock brings the changes that depend on the
 * hour or day, such as new offers, new rounds and mails. Logging in again shows which limits and
 * claims the server remembers.
 */
#include "tests/support/items.h"
#include "tour/tour.h"

namespace tour {

static void openFestival(const std::string& tab) {
  open("doubleEleven");
  tap(named("tabs") / text(tab));
}

SCENARIO(festival_sales) {
  // Names the goods behind the cards tapped below, so that each purchase can be checked by the
  // owned count.
  constexpr int ON_FLASH_SALE = AWAKENING_STONE, SHARED_BUY = COMPANION_BOOK, IN_SHOP = WATER_QILIN_CARD;
  open("doubleEleven");
  screenshot("flash_sale", named("buyerList") / text("]"));
  auto before = purse();
  // All three values must be read before the tap, because the purchase changes the stock, the bag
  // and the purse.
  auto had = ownedCount(ON_FLASH_SALE), stock = readNumber("card2/stockLabel"), price = readNumber("card2/price");
  tap("card2/buyBtn");
  WAIT_UNTIL(readNumber("card2/stockLabel") == stock - 1);
  EXPECT_SOON_EQ(ownedCount(ON_FLASH_SALE), had + 10);
  EXPECT_SOON_EQ(purse().gold, before.gold - price);
  tap("helpBtn");
  screenshot("help", text("每人限购一份"));
  tapOutside();

  tap("超值团购");
  had = ownedCount(SHARED_BUY);
  tap("offer2/buyBtn");
  waitForNotice("参团成功");
  WAIT_UNTIL(readText("offer2/countLabel") == "10/10");
  EXPECT_SOON_EQ(ownedCount(SHARED_BUY), had + 10);
  screenshot("group_buy");
  drag("offer2/nameLabel", {-150, 0});
  screenshot("next_group_buy", "nextHead");

  tap("折扣商店");
  screenshot("shop", "DoubleElevenViewThreeItem");
  had = ownedCount(IN_SHOP);
  tap("offer5/hitArea");
  screenshot("shop_tip", "buyBtn");
  tap("buyBtn");
  WAIT_UNTIL(ownedCount(IN_SHOP) == had + 1);

  tap("消费排行");
  // The label must show 420 as today's spending, so adding, dropping or changing a purchase above
  // changes this number.
  WAIT_UNTIL(isVisible("valueLabel") && readText("valueLabel") == "今日消费：420");
  screenshot("spending_rank", "crossConsumenGiftItem");

  relogin();
  open("doubleEleven");
  // Stock and purchase limits must survive a new login: the lower stock is shown again, and a
  // second purchase is refused.
  WAIT_UNTIL(readNumber("card2/stockLabel") == stock - 1);
  tap("card2/buyBtn");
  waitForNotice("每人限购一份");
  tap("超值团购");
  waitFor(text("10/10"));
  tap("offer2/buyBtn");
  waitForNotice("已经买过");

  closeAll();
  advanceClockTo(23, 51);
  open("mailIcon");
  waitFor(text("团购返利"));
  waitFor(text("消费排行奖励"));
}

SCENARIO(festival_evening) {
  advanceClockTo(19, 59);
  openFestival("折扣商店");
  auto yesterdays = readText("offer1/nameLabel");
  tap("超值团购");
  tap("offer1/buyBtn");
  waitFor(text("10/5"));
  tap("限时秒杀");
  // The third card shows the goods of the next slot. When the clock passes from 19:59 to 20:00,
  // the same name must move to the second card.
  auto announced = readText("card3/nameLabel");
  tap("card2/buyBtn");
  waitForNotice("抢购成功");

  advanceClock(1 * MINUTES);
  WAIT_UNTIL(readText("card2/nameLabel") == announced);
  screenshot("new_slot", named("buyerList") / text(HERO));
  tap("card2/buyBtn");
  waitForNotice("抢购成功");
  tap("超值团购");
  waitFor(text("9/5"));
  tap("offer1/buyBtn");
  waitForNotice("参团成功");
  tap("折扣商店");
  EXPECT_SOON(readText("offer1/nameLabel") != yesterdays);
}

SCENARIO(festival_cards) {
  openFestival("幸运翻牌");
  screenshot("preview", text("还可翻牌9次"));
  tap("startBtn");
  auto before = purse();
  int64_t price = readNumber("priceLabel");
  for (int card = 1; card <= 9; ++card) {
    tap("back" + std::to_string(card));
    // Waits for each flip to be counted before the next tap: after card 3 the label shows 9 - 3 =
    // 6.
    WAIT_UNTIL(readNumber("flipsLabel") == 9 - card);
    if (card == 3) screenshot("three_turned");
  }
  EXPECT_SOON_EQ(purse().gold, before.gold - 9 * price);
  tap("back12");
  waitForNotice("次数已用完");
  advanceClockTo(11, 1);
  // A new round restores the nine flips, and the old cards must disappear before the game is
  // started again.
  WAIT_UNTIL(readNumber("flipsLabel") == 9);
  waitUntilGone("back12");
  tap("startBtn");
  before = purse();
  advanceClockTo(12);
  tap("back1");  // a card of the previous round, which is still shown
  waitForNotice("新一轮翻牌开始了");
  // The tap on the outdated card must not cost anything.
  EXPECT_SOON_EQ(purse().gold, before.gold);
  waitUntilGone("back12");
}

SCENARIO(festival_recharge) {
  openFestival("充值返利");
  screenshot("first_day", "DoubleElevenSixItem");
  auto before = purse();
  tap("tier2/payBtn");
  screenshot("question", "alertPanel");
  int64_t amount = confirmPrice();
  screenshot("recharged", "tier2/claimBtn");
  tap("tier2/claimBtn");
  waitFor(named("tier2") / text("已领取"));
  // The recharge adds the paid amount and a rebate of 400.
  EXPECT_SOON_EQ(purse().gold, before.gold + amount + 400);

  advanceToMidnight();
  screenshot("second_day", named("tier1") / text("已结束"));
  relogin();
  openFestival("充值返利");
  tap("tier2/claimBtn");
  // The second day's claim adds another 400 without a new payment, so the rebate is now 800 in
  // total.
  WAIT_UNTIL(purse().gold == before.gold + amount + 2 * 400);
}

}  // namespace tour
