#include "tour/kit/copies.h"

#include "data/model/copies/copy_info.h"
#include "data/static/copies/copy_template.h"
#include "data/static/welfare/vip_template.h"
#include "hud/copies/copy_pages.h"
#include "sandbox/bag/purse.h"
#include "sandbox/copies/copies.h"
#include "sandbox/copies/spirit_realm.h"
#include "sandbox/sandbox.h"
#include "tour/kit/backstage.h"

namespace tour {

namespace {
constexpr int STRENGTH_STONE = 101001;

}  // namespace

LEG(expedition) {
  openCopyPage(CopyPage::expedition);
  pass(2);  // the pictures are still loading, because the hero has only just logged in
  station("page", "copyView6");
  tap("slot3/headIcon");
  tap("fightBtn");
  told("请先击败前面的首领");
  tap("slot1/headIcon");
  auto before = purse();
  tap("fightBtn");
  arriveInCopy(CopyId::EXPEDITION);
  station("fight", "copyFollowView6");
  winUntil([] { return read("monster_label") == "1/1"; });
  station("result", "copyOverView4");
  EXPECT(purse().copper >= before.copper + number("txtTime"));
  tap("btnGet");
  see("slot1/killedMark");

  server().world.topic<sandbox::Copies>().pass(heroOnServer(), *sandbox::missionAt(CopyId::EXPEDITION, 8));
  see("slot8/killedMark");
  tap("fightBtn");
  arriveInCopy(CopyId::EXPEDITION);
  winUntil([] { return sees("copyOverView2"); });
  jump(2 * 60);  // the wheel waits for the player even after the dungeon's time is up
  tap("roll_btn");
  station("wheel", "select_light");
  tap("btnGet");

  station("chapter_done", "已完成");
  tap("resetBtn");
  told("请先领取通关宝箱");
  tap("chest");
  station("chest", "copyCompleteAwardPanel");
  auto stones = owned(STRENGTH_STONE);
  tap("claimBtn");
  see("第二章");
  EXPECT_EQ(owned(STRENGTH_STONE), stones + 10);

  relogin();
  openCopyPage(CopyPage::expedition);
  see("第二章");
  tap("resetBtn");
  confirm();
  see("第一章");
  tap("sweepBtn");
  told("VIP8");
  rechargeHero(1'000'000);
  pass(1);
  before = purse();
  tap("sweepBtn");
  confirm();
  station("swept", "copyRaidsOverView1");
  EXPECT_EQ(purse().gold, before.gold - 18);
  tap("acceptBtn");
  see("slot9/killedMark");
}

LEG(material_copy) {
  openCopyPage(CopyPage::material);
  pass(2);
  station("page", "copyView5");
  auto entries = number("numLabel");
  tap("enter_Continue");
  arriveInCopy(CopyId::MATERIAL);
  winUntil([] { return sees("copyBossKillPanel"); });
  station("boss_killed");
  winUntil([] { return read("monster_label") == "3/3"; });
  station("result", "copyOverView5");
  EXPECT_EQ(number("txtV2"), 3000);
  see("copyView5");  // the result closes by itself
  EXPECT_EQ(number("numLabel"), entries - 1);

  tap("enter_Continue");  // this time, the player stays until the dungeon's time runs out
  arriveInCopy(CopyId::MATERIAL);
  tap("hangup_btn");
  jump(run().endsAt - server().world.seconds() - 20);
  station("last_seconds", "time_layer");
  tap("chatBtn");  // after the dungeon, its page must open again even though the player has used the chat
  pass(1);
  jump(20);
  told("时间已到");
  tap("quitBtn");
  midnight();
  UNTIL(number("numLabel") == entries);
}

LEG(spirit_realm) {
  openCopyPage(CopyPage::spiritRealm);
  tap("choice3");
  told("跨服");
  tap("choice2");
  tap("copyView7/enterBtn");
  arriveInCopy(CopyId::QIN_QI_LINGJING);
  station("fight", "copyFollowView2");
  winUntil([] { return sees("copyOverView5"); });
  station("result");
  tap("quitBtn");
  station("page", "copyView7");
  EXPECT_EQ(number("countLabel"), 19);
  EXPECT(sees("copyView7/selectMark2"));  // the realm that was just played is still chosen

  for (int i = 0; i < 19; ++i) server().world.topic<sandbox::SpiritRealm>().takeTry(heroOnServer());
  station("no_tries", "priceView");
  auto before = purse();
  tap("copyView7/enterBtn");
  confirm();
  gone("priceView");
  EXPECT_EQ(purse().gold, before.gold - 30);
  jump(30 * MINUTES);
  UNTIL(number("countLabel") == 11);
}

}  // namespace tour
