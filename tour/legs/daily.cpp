/*
 * Plays the window of daily activities and that of achievements. Kills are reported straight to
 * the sandbox world, then the legs wait until the client shows the points or rewards that follow.
 * Rewards are checked as differences from a purse or combat value read just before the claim.
 */
#include "protocol/message_type.h"
#include "sandbox/sandbox.h"
#include "tour/tour.h"

namespace tour {

// Spares the leg the fights, which other legs play.
static void heroHasKilled(int monsters) {
  // Each kill is reported as a deed of its own, so whatever counts deeds sees `monsters` of them.
  auto& world = server().world;
  for (int i = 0; i < monsters; ++i) world.did(*world.player(heroId()), {sandbox::Deed::monsterKilled});
}

LEG(daily_activity) {
  open("dailyIcon");
  station("morning", "activityPanel");
  tap("chest1");
  station("chest_tip", text("活跃木箱"));
  tapOutside();
  tap(row("activityList", text("每日签到")) / "goBtn");
  tap(named("WelfareSignItem")[0] / "signItem");
  tap("ok_btn_Copy0");

  open("dailyIcon");
  heroHasKilled(50);
  UNTIL(number("pointsNumber") == 35);
  station("chest_ready", "completeMark");
  auto before = purse();
  tap("chest1");
  see("claimed1");
  UNTIL(purse().copper == before.copper + 10000);

  // A fresh login shows whether the claim was kept by the server and not just by the open window.
  relogin();
  open("dailyIcon");
  see("claimed1");
  midnight();
  UNTIL(number("pointsNumber") == 0);
  gone("claimed1");
  tap("限时活动");
  station("events");
  tap(row("activityList", text("秘境探宝")) / "goBtn");
  // sees() comes first, so the label is read only once it is there.
  UNTIL(sees("eventLabel") && read("eventLabel") == "秘境探宝");
}

LEG(achievements) {
  open("dailyIcon");
  tap(named("categories") / text("成就"));
  heroHasKilled(100);
  station("reached", row("achievementList", text("初试锋芒")) / text("领取"));
  auto before = purse();
  tap(row("achievementList", text("初试锋芒")) / "claimBtn");
  see(text("斩妖除魔"));
  UNTIL(purse().copper == before.copper + 10000);

  int combatBefore = combat();
  tap(row("achievementList", text("略有小成")) / "claimBtn");
  station("title", named("tierLayer1") / text("已领取"));
  UNTIL(combat() > combatBefore);
}

}  // namespace tour
