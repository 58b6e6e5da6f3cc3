/*
 * Buys in the store, at the druggist's and in the malls, and checks that each purchase takes the
 * right currency and delivers the right amount. Purchases go through the keypad or an offer's own
 * panel. Refusals are tested as well: daily limits, too little copper, and an offer that can't be
 * bought yet. Owned counts and the purse are read before buying, so the checks don't depend on the
 * hero's initial stock.
 */
#include "data/model/goods/shop_info.h"
#include "data/model/red_dots.h"
#include "data/static/tasks/welcome_gift.h"
#include "sandbox/sandbox.h"
#include "tests/support/items.h"
#include "tour/kit/backstage.h"
#include "tour/tour.h"

namespace tour {

namespace {
constexpr int PHARMACIST = 100102;

// Returns the price.
int64_t buyInStore(const char* name, const char* digitKey) {
  // The price is read after the digit is typed, because it depends on the amount, and before
  // buyBtn completes the purchase.
  tap(row("listView", name) / "buyBtn");
  tap(named("NumberPanel") / digitKey);
  int64_t price = readNumber("NumberPanel/priceLabel");
  tap("NumberPanel/buyBtn");
  return price;
}
}  // namespace

SCENARIO(store) {
  open("shopBtn");
  screenshot("store", "ShopPanelII");
  auto before = purse();
  int64_t books = ownedCount(CategoryType::SKILL_BOOK);
  int64_t price = buyInStore("技能残卷", "btn3");
  waitForNotice("购买成功");
  tap("绑钻专区");
  int64_t boundPrice = buyInStore("技能残卷", "btn2");
  // Both purchases are counted together: 3 paid with gold and 2 with bound gold make 5. The two
  // prices are checked against separate balances.
  WAIT_UNTIL(ownedCount(CategoryType::SKILL_BOOK) == books + 5);
  EXPECT_SOON_EQ(purse().gold, before.gold - price);
  EXPECT_SOON_EQ(purse().bindGold, before.bindGold - boundPrice);

  tap("荣誉商店");
  // Five bags use up the day's limit. After the new login another purchase must still be refused,
  // so the limit can't be kept by the client alone.
  buyInStore("铜钱袋", "btn5");
  waitForNotice("购买成功");
  screenshot("for_honour", "今日还可购买：0");
  tap("ShopPanelII/info_btn");
  screenshot("store_help");
  tapOutside();
  tap("声望商店");
  waitFor("改名卡");

  closeAll();
  relogin();
  open("shopBtn");
  tap("荣誉商店");
  tap(row("listView", "铜钱袋") / "buyBtn");
  waitForNotice("今日已经买完了");
}

SCENARIO(druggist, .server = Start::first) {
  takeFromHero({sandbox::copper(WelcomeGift::COPPER)});  // as if the hero had spent the welcome gift
  WAIT_UNTIL(purse().copper < WelcomeGift::COPPER);
  auto before = purse();
  visitNpc(PHARMACIST);
  tap("购买药品");
  tap(row("listView", "小还丹") / "buyBtn");
  // Two nines enter 99, more than the hero's copper can pay for.
  tap("NumberPanel/btn9");
  tap("NumberPanel/btn9");
  screenshot("too_dear", "NumberPanel");
  tap("NumberPanel/buyBtn");
  waitForNotice("铜币不足");
  screenshot("copper_on_the_spot", "buyAndUseBtn");
  tap("buyAndUseBtn");
  // 10 gold buy copper worth 10,000, which is used at once.
  WAIT_UNTIL(purse().copper == before.copper + 10'000 && purse().gold == before.gold - 10);

  int64_t potions = ownedCount(POTION);
  tap("NumberPanel/buyBtn");  // the keypad for the potions is still open
  WAIT_UNTIL(ownedCount(POTION) == potions + 99);
}

SCENARIO(two_purchases_on_a_slow_line) {
  visitNpc(PHARMACIST);
  tap("购买药品");
  int64_t small = ownedCount(POTION), large = ownedCount(LARGE_POTION);
  // With two seconds of delay, the second purchase is sent before the first is answered. Each must
  // still deliver exactly one potion.
  server().injectedFaults.delayMs = 2000;
  for (auto name : {"小还丹", "大还丹"}) {
    tap(row("listView", name) / "buyBtn");
    tap("NumberPanel/buyBtn");
  }
  WAIT_UNTIL(ownedCount(POTION) == small + 1 && ownedCount(LARGE_POTION) == large + 1);
}

SCENARIO(malls) {
  WAIT_UNTIL(redDots().count(PopType::shenmiShop) == 1);  // the red dot is there before the shop has ever been opened
  open("shenmiShopIcon");
  tap("slot3/bg");
  screenshot("an_offer", "goodsTipSale");
  tap("goodsTipSale/buyBtn");
  screenshot("mystical_shop", "slot3/overImg");
  auto before = purse();
  tap("flushBtn");
  int64_t price = confirmPrice();
  waitUntilGone("slot3/overImg");
  EXPECT_SOON_EQ(purse().gold, before.gold - price);

  closeAll();
  relogin();
  WAIT_UNTIL(models::shenmiShopInfo->hasOffers());

  open("playerBtn");
  // Turns the pages of the bag until the card appears, so the hero has to own one.
  while (!isVisible(item(VIP_CARD))) {
    tap("rightBtn");
    waitSeconds(0.2);
  }
  doubleTap(item(VIP_CARD));
  screenshot("vip_mall", "积分商城");
  int64_t score = readNumber("scoreNum");
  tap("slot2/bg");
  int64_t scorePrice = readNumber("goodsTipSale/priceLabel");
  tap("goodsTipSale/buyBtn");
  WAIT_UNTIL(readNumber("scoreNum") == score - scorePrice);
  tap("slot8/bg");
  tap("goodsTipSale/buyBtn");
  waitForNotice("可购买");
}

}  // namespace tour
