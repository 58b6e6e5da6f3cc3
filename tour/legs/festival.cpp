/*
 * Buys its way through the festival window: flash sale, group buying, shop, spending rank, card
 * game and recharge rewards. The legs work the client's own buttons and compare purse, inventory
 * or labels with values read shortly before. Jumps of the clock carry them over a change of sale
 * slot, card round or day, and a new login shows what the server has kept.
 */
#include "tour/tour.h"

namespace tour {

static void openFestival(const std::string& tab) {
  open("doubleEleven");
  tap(named("tabs") / text(tab));
}

LEG(festival_sales) {
  constexpr int ON_FLASH_SALE = 712001, SHARED_BUY = 709003, IN_SHOP = 709013;
  open("doubleEleven");
  station("flash_sale", named("buyerList") / text("]"));
  // The flash sale hands over ten pieces for 120 gold and lowers the stock by one, so a purse of
  // 1000 gold ends at 880.
  auto before = purse();
  auto had = owned(ON_FLASH_SALE), stock = number("card2/stockLabel");
  tap("card2/buyBtn");
  UNTIL(number("card2/stockLabel") == stock - 1);
  EXPECT_EQ(owned(ON_FLASH_SALE), had + 10);
  EXPECT_EQ(purse().gold, before.gold - 120);
  tap("helpBtn");
  station("help", text("每人限购一份"));
  tapOutside();

  tap("超值团购");
  had = owned(SHARED_BUY);
  tap("offer2/buyBtn");
  told("参团成功");
  UNTIL(read("offer2/countLabel") == "10/10");
  EXPECT_EQ(owned(SHARED_BUY), had + 10);
  station("group_buy");
  drag("offer2/nameLabel", {-150, 0});
  station("next_group_buy", "nextHead");

  tap("折扣商店");
  station("shop", "DoubleElevenViewThreeItem");
  had = owned(IN_SHOP);
  tap("offer5/hitArea");
  station("shop_tip", "buyBtn");
  tap("buyBtn");
  UNTIL(owned(IN_SHOP) == had + 1);

  tap("消费排行");
  // sees() is asked first, so that read() runs only once the label is there.
  UNTIL(sees("valueLabel") && read("valueLabel") == "今日消费：420");
  station("spending_rank", "crossConsumenGiftItem");

  relogin();
  open("doubleEleven");
  UNTIL(number("card2/stockLabel") == stock - 1);
  tap("card2/buyBtn");
  told("每人限购一份");
  tap("超值团购");
  see(text("10/10"));
  tap("offer2/buyBtn");
  told("已经买过");

  closeAll();
  jumpTo(23, 51);
  open("mailIcon");
  see(text("团购返利"));
  see(text("消费排行奖励"));
}

LEG(festival_evening) {
  jumpTo(19, 59);
  openFestival("折扣商店");
  // Names read at 19:59 are compared after 20:00: the item announced on card3 has to move to
  // card2, and the shop has to show a different first offer.
  auto yesterdays = read("offer1/nameLabel");
  tap("超值团购");
  tap("offer1/buyBtn");
  see(text("10/5"));
  tap("限时秒杀");
  auto announced = read("card3/nameLabel");
  tap("card2/buyBtn");
  told("抢购成功");

  jump(1 * MINUTES);
  UNTIL(read("card2/nameLabel") == announced);
  station("new_slot", named("buyerList") / text(HERO));
  tap("card2/buyBtn");
  told("抢购成功");
  tap("超值团购");
  see(text("9/5"));
  tap("offer1/buyBtn");
  told("参团成功");
  tap("折扣商店");
  EXPECT(read("offer1/nameLabel") != yesterdays);
}

LEG(festival_cards) {
  openFestival("幸运翻牌");
  station("preview", text("还可翻牌9次"));
  tap("startBtn");
  auto before = purse();
  // Each card costs 30 gold and lowers the counter by one: it reads 6 after the third card and 0
  // after the ninth, with 270 gold spent.
  for (int card = 1; card <= 9; ++card) {
    tap("back" + std::to_string(card));
    UNTIL(number("flipsLabel") == 9 - card);
    if (card == 3) station("three_turned");
  }
  EXPECT_EQ(purse().gold, before.gold - 9 * 30);
  tap("back12");
  told("次数已用完");
  jumpTo(11, 1);
  UNTIL(number("flipsLabel") == 9);
  gone("back12");
  tap("startBtn");
  before = purse();
  jumpTo(12);
  tap("back1");  // a card of the previous round, which is still shown
  told("新一轮翻牌开始了");
  EXPECT_EQ(purse().gold, before.gold);
  gone("back12");
}

LEG(festival_recharge) {
  openFestival("充值返利");
  station("first_day", "DoubleElevenSixItem");
  auto before = purse();
  tap("tier2/payBtn");
  station("question", "alertPanel");
  confirm();
  station("recharged", "tier2/claimBtn");
  tap("tier2/claimBtn");
  see(named("tier2") / text("已领取"));
  // The recharge brings 980 gold and each claim 400, so 1000 gold become 2380 here and 2780 after
  // the next day's claim.
  EXPECT_EQ(purse().gold, before.gold + 980 + 400);

  midnight();
  station("second_day", named("tier1") / text("已结束"));
  relogin();
  openFestival("充值返利");
  tap("tier2/claimBtn");
  UNTIL(purse().gold == before.gold + 980 + 2 * 400);
}

}  // namespace tour
