/*
 * Plays through the windows of promotions: those for a server's opening, those after a merger of
 * servers, and those run by operators. A scenario opens a window by its icon, changes pages with
 * turnTo(), claims or buys, and compares the purse or the owned items with values read beforehand.
 * Several scenarios move the clock or log in again, to check that offers end on time and that
 * claims are remembered.
 */
#include "protocol/promotions.h"

#include "sandbox/guild/guilds.h"
#include "sandbox/sandbox.h"
#include "tests/support/items.h"
#include "tour/kit/backstage.h"
#include "tour/tour.h"

namespace tour {

namespace {

// Waits for the title because pages share names such as "claimBtn" and "listPanel"; a tap made too
// early could hit the page before.
void turnTo(const std::string& page) {
  tap(named("tabList") / page);
  waitFor(named("pageTitle") / page);
}

Target inRow(int place, const Target& wanted) { return row("listPanel", place) / wanted; }

// Returns the price.
int64_t buyOne(const std::string& goods, int tenths) {
  // The discount is given as the tenths still to be paid: 6 stands for 6折, or 60% of the full
  // price. The price is read before the purchase is confirmed.
  tap(beside(goods, "buyBtn"));
  int64_t price = readNumber("NumberPanel/priceLabel");
  tap("NumberPanel/buyBtn");
  waitForNotice("购买成功");
  waitForNotice("享受" + std::to_string(tenths) + "折优惠");
  return price;
}

// Changes the guild on the server directly, and needs at least one guild there, because front() of
// an empty list is undefined.
void joinFirstGuild() {
  auto& guilds = server().world.feature<sandbox::Guilds>();
  guilds.join(*guilds.byStrength().front(), heroId());
}

void turnTheWheel() {
  auto before = purse();
  tap("startBtn");
  int64_t price = confirmPrice();
  // The price comes from the confirmation itself, so the check holds whatever a turn costs.
  WAIT_UNTIL(purse().gold == before.gold - price);
  screenshotAtOnce("turning");
  waitSeconds(3);
  WAIT_UNTIL(hasExchanged(MessageType::ZHUANPAN_XUNBAO_GET));
  screenshot("wheel", "CombineActive4");
}

}  // namespace

SCENARIO(opening_gifts, .keepPopUps = true) {
  for (auto* window : {"shopBtn", "chatBtn"}) {
    open(window);
    waitSeconds(4);
    closeAll();
    waitSeconds(2);
    EXPECT_SOON(!isVisible("openPanel"));  // this panel opens by itself only after the player has been idle for a while
  }
  screenshot("opens_by_itself", named("pageTitle") / "坐骑竞技");
  turnTo("充值活动");
  EXPECT_SOON_EQ(readNumber(inRow(0, "countLabel")), 4);
  screenshot("recharge", "openView1Item");
  auto before = purse();
  tap(inRow(0, "claimBtn"));
  waitFor("剩余4/5次");
  EXPECT_SOON_EQ(purse().bindGold, before.bindGold + 50);

  turnTo("消费有礼");
  screenshot("spending", "还需消费100钻石");
  turnTo("宠物进阶");
  tap(inRow(0, "claimBtn"));
  screenshot("stages", inRow(0, "takenMark"));
  turnTo("全民进阶");
  tap(inRow(0, "claimBtn3"));
  // The third goal needs a higher VIP level, so its refusal is checked before the first goal is
  // claimed.
  waitForNotice("需要VIP5");
  tap(inRow(0, "claimBtn1"));
  screenshot("goals", inRow(0, "takenMark1"));
  turnTo("当日充值");
  screenshot("payers", inRow(0, text("20/20")));
  tap(inRow(0, "claimBtn"));
  waitFor(inRow(0, "takenMark"));
  turnTo("威名称号");
  screenshot("title", "威震八方");
  tap("claimBtn");
  waitForNotice("获得称号");

  // The gift claimed before the new login must still be counted: 4 of 5 remain.
  relogin();
  open("openIcon");
  waitFor("剩余4/5次");
  turnTo("坐骑进阶");
  tap(inRow(1, "前往进阶"));
  waitFor("xiaofeiPanel");
}

// Buying or spending gold on one page of the window also updates its other pages.
SCENARIO(opening_gifts_for_paying) {
  open("openIcon");
  turnTo("充值活动");
  EXPECT_SOON_EQ(readNumber(inRow(0, "countLabel")), 4);
  // Visits this page before any gold is spent, so that the later visit shows whether it was
  // updated.
  turnTo("消费有礼");
  turnTo("每日特卖");
  tap("rechargeBtn");
  tap("3280钻石");
  tap("PayPanel/closeBtn");
  turnTo("折扣商店");
  tap(named("buyBtn")[3]);
  // The keys 1 and 8 enter an amount of 18.
  for (auto* key : {"btn1", "btn8", "buyBtn"}) tap(named("NumberPanel") / key);
  turnTo("消费有礼");
  waitFor("还需消费374钻石");
  waitFor(named("pageTab3") / "dot");
  turnTo("充值活动");
  EXPECT_SOON_EQ(readNumber(inRow(0, "countLabel")), 5);
}

SCENARIO(opening_races) {
  open("openIcon");
  for (std::string kind : {"宠物", "坐骑", "翅膀", "精灵", "神兵", "法阵", "龙魂"}) {
    turnTo(kind + "进阶");
    turnTo(kind + "竞技");
    // The index counts from 0, so this waits for the third fight value to be filled in before the
    // picture is taken.
    WAIT_UNTIL(!readText(named("fightValue")[2]).empty());
    screenshot("race", "commonRankItem");
  }
  turnTo("红包积分");
  screenshot("red_packets", "我的红包积分：0");
  tap("box1");
  tapOutside();
  tap("goBtn");
  screenshot("send_a_packet");
}

SCENARIO(opening_shops) {
  open("openIcon");
  turnTo("折扣商店");
  auto before = purse();
  int64_t price = buyOne("高级伙伴技能书", 6);
  EXPECT_SOON_EQ(purse().gold, before.gold - price);
  screenshot("discounts", "2个");

  turnTo("徽章兑换");
  auto badges = ownedCount(STAR_BADGE), stones = ownedCount(ADVANCE_STONE);
  tap(inRow(0, "claimBtn"));
  // One exchange turns 5 badges into 3 stones.
  WAIT_UNTIL(ownedCount(ADVANCE_STONE) == stones + 3);
  EXPECT_SOON_EQ(ownedCount(STAR_BADGE), badges - 5);
  screenshot("exchange", inRow(0, "高级强化石"));  // exchanges that are used up come last

  turnTo("成长计划");
  screenshot("plan_on_offer", "openView12Item");
  tap(inRow(0, "购买"));
  screenshot("price_of_the_plan", "花费1000钻石");
  confirm();
  tap(inRow(0, "领取"));
  // The comparison still uses the purse from the start of the scenario. That works as long as the
  // steps in between leave the bound gold alone.
  WAIT_UNTIL(purse().bindGold == before.bindGold + 300);
  screenshot("plan_bought");

  turnTo("寻宝转盘");
  turnTheWheel();

  turnTo("每日特卖");
  auto cards = ownedCount(MOUNT_WISH_CARD);
  buyOne("坐骑祝福卡", 5);
  EXPECT_SOON_EQ(ownedCount(MOUNT_WISH_CARD), cards + 1);
  screenshot("special_sale", "今日还可买1个");
  tap(beside("坐骑祝福卡", "buyBtn"));
  advanceClockTo(0);  // midnight closes the window below the keypad, and the keypad then buys from the new day's offer
  waitUntilGone("openPanel");
  tap("NumberPanel/buyBtn");
  waitForNotice("购买成功");
  EXPECT_SOON_EQ(ownedCount(MOUNT_WISH_CARD), cards + 2);
}

SCENARIO(wish_card_on_sale) {
  open("riderBtn");
  tap("start_btn");
  tap("btnGetBack");  // closes the gift for the new stage
  // Takes away all wish cards the hero owns, so that the panel offers to buy one.
  takeFromHero({{MOUNT_WISH_CARD, static_cast<int>(ownedCount(MOUNT_WISH_CARD))}});
  tap(named("wish_btn") / "购买");
  screenshot("leads_to_the_sale", named("pageTitle") / "每日特卖");
  waitFor("坐骑祝福卡");
}

SCENARIO(a_server_that_opens_at_night) {
  advanceClockTo(4, 30);
  playAs("夜行人");
  open("openIcon");
  turnTo("当日充值");
  waitFor("开服当天");
}

SCENARIO(opening_days) {
  open("openIcon");
  turnTo("消费有礼");
  // 7 * 24 - 11 = 157 hours are left of the week.
  EXPECT_SOON_EQ(readNumber("timeLabel"), 7 * 24 - 11);
  turnTo("当日充值");
  waitFor("开服当天");
  advanceToMidnight();
  waitUntilGone("openPanel");
  open("openIcon");
  turnTo("当日充值");
  waitFor("开服后第1天");
  waitFor(text("19/20"));
  turnTo("红包积分");
  int64_t hoursLeft = readNumber("timeLabel");
  EXPECT_SOON(hoursLeft > 0 && hoursLeft < 30 * 24);
  // Together with the midnight before, this passes the end of the first week. The window closes
  // and has to be opened again.
  advanceClock(6 * DAYS);
  waitUntilGone("openPanel");
  open("openIcon");
  turnTo("消费有礼");
  screenshot("after_the_first_week", "长期开放");

  logOut();
  // Joins while logged out, so that the client learns of the guild when it logs in.
  joinFirstGuild();
  advanceClock(400 * DAYS);
  logIn();
  open("openIcon");
  turnTo("当日充值");
  screenshot("a_year_later", "开服后第1天");
  turnTo("红包积分");
  open("operateIcon");
  turnTo("新春许愿");
  open("combinedIcon");
  turnTo("帮派争锋");
  // The page is already open when the time runs out, so its button can still be tapped and the
  // server has to refuse the claim.
  advanceClock(2 * DAYS);  // the promotion for guilds is over by then, the others are not
  tap("claimBtn1");
  waitForNotice("活动已结束");
  turnTo("合服贺礼");
  tap("claimBtn");
  waitFor("takenMark");
  turnTo("帮派争锋");
  waitFor(named("timeLabel") / "活动已结束");
}

SCENARIO(merged_servers) {
  joinFirstGuild();
  open("combinedIcon");
  screenshot("rebate", "CombineActive1");
  auto before = purse();
  tap("claimBtn");
  // After the claim the same button offers a recharge instead.
  waitFor(named("claimBtn") / "充值");
  EXPECT_SOON_EQ(purse().gold, before.gold + 2000);
  turnTo("寻宝转盘");
  turnTheWheel();
  turnTo("帮派争锋");
  screenshot("guilds", "CombineActive2");
  auto books = ownedCount(COMPANION_BOOK);
  tap("claimBtn1");
  waitFor("takenMark1");
  EXPECT_SOON_EQ(ownedCount(COMPANION_BOOK), books + 50);
  turnTo("合服贺礼");
  screenshot("gift", "CombineActive3");
  tap("claimBtn");
  waitFor("takenMark");

  open("vipBtn");
  tap("rechargeBtn");
  tap("3280钻石");
  relogin();
  open("combinedIcon");
  turnTo("充值礼包");
  screenshot("packs", "takenMark2");
  // The recharge unlocks the second pack without marking the first as taken.
  EXPECT_SOON(!isVisible("takenMark1"));
  turnTo("合服贺礼");
  waitFor("takenMark");
}

SCENARIO(operators) {
  open("operateIcon");
  turnTo("鹊羽兑换");
  screenshot("exchange", "openView7Item");
  tap("contentBtn");
  waitFor("每天的兑换次数有限");
  tapOutside();
  tap(inRow(0, "claimBtn"));
  WAIT_UNTIL(ownedCount(LUCKY_BAG) == 11);
  EXPECT_SOON_EQ(ownedCount(MAGPIE_FEATHER), 8);

  turnTo("新春集福");
  auto purses = ownedCount(COPPER_BAG);
  for (int bag = 0; bag < 6; ++bag) tap("giveBtn");
  screenshot("collection", "福气进度：20%");
  EXPECT_SOON_EQ(ownedCount(COPPER_BAG), purses + 5);
  tap("gift5");
  waitFor("高级伙伴技能书");
  tapOutside();

  turnTo("新春许愿");
  tap("itemBtn");
  WAIT_UNTIL(ownedCount(WISH_CHARM) == 1);
  auto before = purse();
  tap("goldBtn");
  int64_t price = confirmPrice();
  WAIT_UNTIL(purse().gold == before.gold - price);
  // Two wishes are too few: the first confirmation is refused, and the third cell makes the next
  // one succeed.
  for (auto cell : {"poolCell2", "poolCell7"}) tap(cell);
  tap("confirmBtn");
  waitForNotice("三个心愿");
  tap("poolCell9");
  screenshot("wishes", "springFestivalPanelTwo");
  tap("confirmBtn");
  screenshot("wished");
  // The wishes are settled at midnight, and their result comes by mail.
  advanceToMidnight();
  turnTo("并肩除妖");
  screenshot("plain_page", "operateActiveView");
  tap("jumpBtn");
  waitUntilGone("openPanel");
  open("mailIcon");
  waitFor("心愿成真");
}

}  // namespace tour
