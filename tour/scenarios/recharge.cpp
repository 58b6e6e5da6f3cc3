/*
 * Buys gold and follows what depends on it: first gifts, tiers of total recharge, VIP levels, red
 * packets, gifts for spending, and the title and mount of the highest VIP level. Purchases and
 * claims go through the game's own windows, apart from rechargeHero(), which prepares the last
 * scenario. New logins check that levels are kept and that used-up icons stay away.
 */
#include "data/model/companions/companions.h"
#include "data/model/hero/self_player_info.h"
#include "data/static/hero/experience_template.h"
#include "sandbox/bag/purse.h"
#include "sandbox/sandbox.h"
#include "tests/support/items.h"
#include "tour/kit/backstage.h"
#include "tour/tour.h"

namespace tour {

SCENARIO(recharge) {
  open("firstIcon");
  tap("rechargeBtn");  // claims the gift, because heroes of the trial server begin as if they had bought gold
  waitUntilGone("FirstGiftPanel");
  open("addUpIcon");
  tap("rechargeBtn");
  WAIT_UNTIL(count("hasgot_icon") == 2);
  screenshot("tiers", "hasgot_icon");
  tap("rechargeBtn");
  screenshot("offers", "PayItem");
  auto before = purse();
  tap("3280钻石");
  waitForNotice("不收取任何费用");
  EXPECT_SOON_EQ(purse().gold, before.gold + 3280);
  // 3280 for the first purchase, 328 as a rebate of 10%, 500 for reaching VIP 5
  EXPECT_SOON_EQ(purse().bindGold, before.bindGold + 3280 + 328 + 500);
  EXPECT_SOON_EQ(selfInfo().vipLevel, 5);

  open("addUpIcon");
  tap("rechargeBtn");
  // Once the last tier is claimed, the panel closes and its icon goes too.
  waitUntilGone("addUpRechargePanel");
  waitUntilGone("addUpIcon");

  open("zhuangxiangIcon");
  screenshot("exclusive_gift", "zhuanXiangWelfarePanel");
  tap("ok_btn_Copy1");
  waitUntilGone("zhuangxiangIcon");

  open("newServerGiftIcon");
  screenshot("new_server_packs", "newServerGiftView");
  tap("tab_btn1");
  tap("pay_btn");
  screenshot("a_pack_is_taken", "takenMark");
  tap("close_btn");

  open("vipBtn");
  screenshot("vip", "VipDesView");
  tap("rightBtn");
  screenshot("vip_title", "VIP7 尊享");
  // The page of VIP 7 is already open, so eight taps lead through levels 8 to 15. Waiting for each
  // title keeps a tap from coming before the page has changed.
  for (int level = 8; level <= 15; ++level) {
    tap("rightBtn");
    waitFor(text("VIP" + std::to_string(level) + " 尊享"));
  }
  screenshot("vip_mount");
  tapIfThere("alertPanel/nomalBtn1");  // the game may ask whether the weapon from the first gift replaces the old one
  tap("vipIconLayer");
  screenshot("privileges", "VIPTipsAttributeItem");
  tapOutside();

  relogin();
  EXPECT_SOON_EQ(selfInfo().vipLevel, 5);
  // Gives the icons time to appear. Without this wait, the check for their absence could pass
  // before the client has placed them.
  waitSeconds(2);
  EXPECT_SOON(count("firstIcon") == 0 && count("addUpIcon") == 0);
}

SCENARIO(recharge_red_packets_and_spending) {
  open("playerBtn");
  doubleTap(named("baseBag") / item(RED_PACKET_GIFT));
  tap("hbBtn2");
  waitSeconds(1);
  screenshot("send", "HongBaoSendView");
  auto before = purse();
  tap("sendWorldBtn");
  int64_t amount = confirmPrice();
  // Sending the packet costs gold, and the same amount comes back as bound gold.
  WAIT_UNTIL(purse().gold == before.gold - amount && purse().bindGold == before.bindGold + amount);
  closeAll();
  waitSeconds(7);
  screenshot("rain", "redPacket");
  tap("redPacket");
  // Sending already brought 500, the amount that spentLabel shows later. Anything above that must
  // come from the packet just caught.
  WAIT_UNTIL(purse().bindGold > before.bindGold + 500);
  relogin();

  open("consumenGiftIcon");
  EXPECT_SOON_EQ(readNumber("spentLabel"), 500);
  tap(beside("消费满500", "getBtn"));
  screenshot("spending_gifts", "hasgot_icon_Copy0");
}

SCENARIO(first_payment, .server = Start::first) {
  // The hero gets the total experience of level 20, so that the payment prompt is offered after
  // the next login.
  auto exp = static_cast<int>(allTemplates::experienceTemplateList->getTemplate(20)->totalExp);
  giveHero({sandbox::experience(exp)});
  advanceToMidnight();
  relogin();
  tap("payIcon");
  screenshot("prompt", "payPrePanel");
  tap("payBtn");
  waitFor("PayItem");
  open("firstIcon");
  screenshot("first_gift", "FirstGiftPanel");
  tap("rechargeBtn");
  // A hero who has not paid yet is led to the offers by this button, while in the first scenario
  // the same button claims the gift.
  waitFor("PayItem");
}

SCENARIO(highest_vip) {
  constexpr int TITLE = 221, MOUNT = 103;
  rechargeHero(500'000);
  waitSeconds(3);
  screenshot("title_offered", "guideTitleItemView");
  tap("guideTitleItemView/useBtn");
  WAIT_UNTIL(selfInfo().titleInfo.getCurrentTitleId() == TITLE);
  EXPECT_SOON_EQ(ownedCount(FIRE_QILIN_CARD), 1);
  open("riderBtn");
  tap("huaxing_btn");
  // The card in the list is found by its picture, which is named after the number of the item.
  tap(named("lookList") / picture(std::to_string(FIRE_QILIN_CARD)));
  tap("active_btn");
  tap("huaxingPanel/huanhua_btn");
  WAIT_UNTIL(models::companions->of(CompanionKind::rider).huanhua == MOUNT);
  screenshot("mount_worn", "huaxingPanel");
}

}  // namespace tour
