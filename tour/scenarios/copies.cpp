/*
 * Drives three dungeon pages through the game's own controls and checks the outcome on screen, in
 * the purse and in the hero's goods. Each scenario opens a page, enters the dungeon and fights
 * until a label or panel shows the win. Some progress is written straight to the sandbox server,
 * and the clock is moved instead of waiting. Amounts are noted before the tap that changes them,
 * so the order of these lines matters.
 */
#include "tour/kit/copies.h"

#include "data/model/copies/copy_info.h"
#include "data/static/copies/copy_template.h"
#include "data/static/welfare/vip_template.h"
#include "hud/copies/copy_pages.h"
#include "sandbox/bag/purse.h"
#include "sandbox/copies/copies.h"
#include "sandbox/copies/spirit_realm.h"
#include "sandbox/sandbox.h"
#include "tests/support/items.h"
#include "tour/kit/backstage.h"

namespace tour {

SCENARIO(expedition) {
  openCopyPage(CopyPage::expedition);
  waitSeconds(2);  // the pictures are still loading, because the hero has only just logged in
  screenshot("page", "copyView6");
  tap("slot3/headIcon");
  tap("fightBtn");
  waitForNotice("请先击败前面的首领");
  tap("slot1/headIcon");
  auto before = purse();
  tap("fightBtn");
  waitForCopy(CopyId::EXPEDITION);
  screenshot("fight", "copyFollowView6");
  winUntil([] { return readText("monster_label") == "1/1"; });
  screenshot("result", "copyOverView4");
  // The label belongs to the result panel, so this check has to come before the tap that collects.
  // It sets a lower bound, so extra copper does not fail it.
  EXPECT_SOON(purse().copper >= before.copper + readNumber("txtTime"));
  tap("btnGet");
  waitFor("slot1/killedMark");

  // Writes the win at stage 8 directly on the server, so the scenario goes from slot 1 to the mark
  // on slot 8 without fighting in between.
  server().world.feature<sandbox::Copies>().recordVictory(heroOnServer(), *sandbox::missionAt(CopyId::EXPEDITION, 8));
  waitFor("slot8/killedMark");
  tap("fightBtn");
  waitForCopy(CopyId::EXPEDITION);
  winUntil([] { return isVisible("copyOverView2"); });
  advanceClock(2 * 60);  // the wheel waits for the player even after the dungeon's time is up
  tap("roll_btn");
  screenshot("wheel", "select_light");
  tap("btnGet");

  screenshot("chapter_done", "已完成");
  // With the chest still unclaimed, the reset is refused. The same button works after the chest
  // has been claimed and the second chapter has opened.
  tap("resetBtn");
  waitForNotice("请先领取通关宝箱");
  tap("chest");
  screenshot("chest", "copyCompleteAwardPanel");
  auto stones = ownedCount(STRENGTH_STONE);
  tap("claimBtn");
  waitFor("第二章");
  EXPECT_SOON_EQ(ownedCount(STRENGTH_STONE), stones + 10);

  relogin();
  openCopyPage(CopyPage::expedition);
  waitFor("第二章");
  tap("resetBtn");
  confirm();
  waitFor("第一章");
  tap("sweepBtn");
  waitForNotice("VIP8");
  rechargeHero(1'000'000);
  waitSeconds(1);
  // Read again after the recharge, because the recharge itself changes the gold and would spoil
  // the price check below.
  before = purse();
  tap("sweepBtn");
  int64_t price = confirmPrice();
  screenshot("swept", "copyRaidsOverView1");
  EXPECT_SOON_EQ(purse().gold, before.gold - price);
  tap("acceptBtn");
  waitFor("slot9/killedMark");
}

SCENARIO(material_copy) {
  openCopyPage(CopyPage::material);
  waitSeconds(2);
  screenshot("page", "copyView5");
  auto entries = readNumber("numLabel");
  tap("enter_Continue");
  waitForCopy(CopyId::MATERIAL);
  winUntil([] { return isVisible("copyBossKillPanel"); });
  screenshot("boss_killed");
  winUntil([] { return readText("monster_label") == "3/3"; });
  screenshot("result", "copyOverView5");
  EXPECT_SOON_EQ(readNumber("txtV2"), 3000);
  waitFor("copyView5");  // the result closes by itself
  EXPECT_SOON_EQ(readNumber("numLabel"), entries - 1);

  tap("enter_Continue");  // this time, the player stays until the dungeon's time runs out
  waitForCopy(CopyId::MATERIAL);
  tap("hangup_btn");
  // Stops 20 seconds short of the end: with 300 seconds left, the clock moves by 280. The later
  // step of 20 then reaches the end.
  advanceClock(server().world.secondsUntil(currentRun().endsAt) - 20);
  screenshot("last_seconds", "time_layer");
  tap("chatBtn");  // after the dungeon, its page must open again even though the player has used the chat
  waitSeconds(1);
  advanceClock(20);
  waitForNotice("时间已到");
  tap("quitBtn");
  advanceToMidnight();
  // Two entries have been used by now, so reaching the first count again shows that midnight
  // restored them.
  WAIT_UNTIL(readNumber("numLabel") == entries);
}

SCENARIO(spirit_realm) {
  openCopyPage(CopyPage::spiritRealm);
  tap("choice3");
  waitForNotice("跨服");
  tap("choice2");
  tap("copyView7/enterBtn");
  waitForCopy(CopyId::QIN_QI_LINGJING);
  screenshot("fight", "copyFollowView2");
  winUntil([] { return isVisible("copyOverView5"); });
  screenshot("result");
  tap("quitBtn");
  screenshot("page", "copyView7");
  EXPECT_SOON_EQ(readNumber("countLabel"), 19);
  EXPECT_SOON(isVisible("copyView7/selectMark1"));

  // One try went into the fight above; these 19 use up the rest, which brings up the price.
  for (int i = 0; i < 19; ++i) server().world.feature<sandbox::SpiritRealm>().useTry(heroOnServer());
  screenshot("no_tries", "priceView");
  auto before = purse();
  tap("copyView7/enterBtn");
  int64_t price = confirmPrice();
  waitUntilGone("priceView");
  EXPECT_SOON_EQ(purse().gold, before.gold - price);
  advanceClock(30 * MINUTES);
  // The tries were used up, so these 11 come from the purchase and the half hour together.
  WAIT_UNTIL(readNumber("countLabel") == 11);
}

}  // namespace tour
