/*
 * Checks the daily activity panel and what hangs on it: activity points and chests, chains of
 * tasks, days with double rewards, and achievements. The scenarios act through the interface,
 * while kills, guild membership and the time of day are set on the sandbox server. Most checks
 * compare a purse, item count or label with a value noted earlier, so the notes must come before
 * the confirming tap. Some scenarios log in again to see that the progress outlasts the session.
 */
#include "data/model/hero/self_player_info.h"
#include "sandbox/guild/guilds.h"
#include "sandbox/sandbox.h"
#include "tests/support/items.h"
#include "tour/tour.h"

namespace tour {

// Counts monsters as killed by the hero, because other scenarios play the fights.
static void heroHasKilled(int monsters) {
  // Reports one deed per monster, so that 50 kills count as 50 separate events, just as in a
  // series of fights.
  auto& world = server().world;
  for (int i = 0; i < monsters; ++i) world.reportDeed(*world.player(heroId()), {sandbox::Deed::monsterKilled});
}

SCENARIO(daily_activity) {
  open("dailyIcon");
  screenshot("morning", "activityPanel");
  tap("chest1");
  screenshot("chest_tip", text("活跃木箱"));
  tapOutside();
  tap(row("activityList", text("每日签到")) / "goBtn");
  tap(named("WelfareSignItem")[0] / "signItem");
  tap("ok_btn_Copy0");

  open("dailyIcon");
  heroHasKilled(50);
  // The 35 points come from the sign-in and the 50 kills together, so both must come before this
  // wait.
  WAIT_UNTIL(readNumber("pointsNumber") == 35);
  screenshot("chest_ready", "completeMark");
  auto before = purse();
  tap("chest1");
  waitFor("claimed1");
  WAIT_UNTIL(purse().copper == before.copper + 10000);

  // The claimed mark must come back from the server after a new login; midnight then clears it
  // along with the points.
  relogin();
  open("dailyIcon");
  waitFor("claimed1");
  advanceToMidnight();
  WAIT_UNTIL(readNumber("pointsNumber") == 0);
  waitUntilGone("claimed1");
  waitFor(row("activityList", text("每日签到")) / "goBtn");
  tap("竞技活动");
  screenshot("events");
  tap(row("activityList", text("荒原挖宝")) / "goBtn");
  WAIT_UNTIL(isVisible("eventLabel") && readText("eventLabel") == "荒原挖宝");
}

// Walks to the innkeeper and picks the chain in his dialogue. It does not wait for the outcome,
// because callers expect either an offer or a refusal.
static void takeRing(const std::string& chain) {
  constexpr int INNKEEPER = 100104;
  visitNpc(INNKEEPER);
  tap(chain);
}

// Uses the button in the chain's row of the daily panel. Depending on the progress, this leads to
// a notice or to an offer to finish the remaining rings for gold.
static void askToFinishQuickly(const std::string& chain) {
  open("dailyIcon");
  tap(row("activityList", text(chain)) / "goBtn");
}

SCENARIO(loop_task) {
  askToFinishQuickly("循环任务");
  waitForNotice("请先到青云镇找钱多多领取任务");
  closeAll();
  takeRing("循环任务");
  screenshot("first_ring", text("还剩"));
  auto before = purse();
  confirm();
  // Waits up to 240 instead of the default, because the hero must first finish the whole ring. The
  // next offer then shows 19 rings left.
  WAIT_UNTIL(isVisible(text("19")) && isVisible("alertPanel"), 240);
  screenshot("second_ring");
  decline();
  EXPECT_SOON(purse().copper >= before.copper + 1400);

  relogin();
  screenshot("tracked", text("冰魂冻住了井"));
  before = purse();
  askToFinishQuickly("循环任务");
  screenshot("quick_finish", text("剩余19环"));
  confirm();
  screenshot("gift", "getBoxAwardPanel");
  tap("ok_btn_Copy0");
  waitFor(row("activityList", text("循环任务")) / text("20/20"));
  EXPECT_SOON_EQ(readNumber("pointsNumber"), 20);
  // One ring of 20 was played, so 19 are paid for: 19 * 2 = 38 gold spent and 19 * 1400 = 26,600
  // copper earned.
  EXPECT_SOON_EQ(purse().gold, before.gold - 19 * 2);
  EXPECT_SOON_EQ(purse().copper, before.copper + 19 * 1400);
  EXPECT_SOON_EQ(ownedCount(DAILY_TASKS_GIFT), 1);
}

SCENARIO(awakening_tasks) {
  constexpr int TAOIST = 100402;
  auto stones = ownedCount(AWAKENING_STONE);
  auto before = purse();
  visitNpc(TAOIST);
  screenshot("offer", "npcTaskPanel");
  tap("npcTaskPanel/btn");
  auto offered = [](int left) {
    // The visibility test comes first, so the text is read only while the panel is there.
    return isVisible("alertPanel") && readText("alertPanel").find(formatText("还剩%s环", left)) != std::string::npos;
  };
  // Counts down with the offers: the first shows 10 left and the last shows 1. Each confirmation
  // starts a task, and the next offer appears when it is done.
  for (int left = 10; left > 0; --left) {
    WAIT_UNTIL(offered(left), 240);
    if (left == 9) screenshot("second_task");
    confirm();
  }
  WAIT_UNTIL(ownedCount(AWAKENING_STONE) == stones + 1, 240);
  EXPECT_SOON(purse().copper >= before.copper + 10 * 1200);
  waitUntilGone(text("觉醒试炼"));
}

SCENARIO(guild_task) {
  takeRing("帮派任务");
  waitForNotice("帮派");
  auto& guilds = server().world.feature<sandbox::Guilds>();
  // Without a guild the chain was refused above. Joining on the server skips the application, and
  // the wealth is noted only afterwards.
  guilds.join(*guilds.find(1), heroId());
  int wealth = guilds.find(1)->wealth;
  takeRing("帮派任务");
  screenshot("first_ring", text("帮派财富"));
  decline();
  askToFinishQuickly("帮派任务");
  screenshot("quick_finish", text("剩余20环"));
  confirm();
  screenshot("gift", text("帮派任务礼包X1"));
  // The first ring was declined, so all 20 are finished at once and add 20 * 10 = 200.
  EXPECT_SOON_EQ(guilds.find(1)->wealth, wealth + 20 * 10);
}

SCENARIO(double_rewards) {
  constexpr int SATURDAY = 6;
  open("dailyIcon");
  waitFor(text("兑换经验"));
  // The mark must be missing on the starting day; otherwise its presence on Saturday would prove
  // nothing.
  waitUntilGone("doubleMark");
  closeAll();
  advanceClockTo(10, 0, SATURDAY);
  open("dailyIcon");
  screenshot("experience", row("activityList", text("兑换经验")) / "doubleImg");
  tap("我要变强");
  screenshot("fortune", row("activityList", text("修炼灵脉")) / "doubleImg");
  tap("竞技活动");
  screenshot("events", row("activityList", text("百花捕蝶")) / "doubleImg");
  tap(named("container") / text("活动日历"));
  screenshot("calendar", row("matterList", text("荒原挖宝")) / "doubleImg");
}

SCENARIO(double_amounts) {
  constexpr int SATURDAY = 6, HONOUR_PER_WIN = 100;
  auto openExchange = [] {
    open("welfareIcon");
    tap("经验兑换");
    WAIT_UNTIL(isVisible("numLabel") && readNumber("numLabel") > 0);
  };
  openExchange();
  // Offer and price are read on the ordinary day, as the base for the doubled amount.
  auto offer = readNumber("expLabel"), price = readNumber("numLabel");
  closeAll();
  advanceClockTo(10, 0, SATURDAY);

  openExchange();
  auto before = purse();
  auto exp = selfInfo().exp;
  tap("exchangeBtn");
  confirm();
  WAIT_UNTIL(selfInfo().exp > exp);
  // For example, 100.5 is offered as 101, but its double is 201, which is 1 less than 2 * 101.
  EXPECT_SOON(std::abs(selfInfo().exp - exp - 2 * offer) <= 1);  // 1 may be missing, because each offer is rounded up
  EXPECT_SOON_EQ(purse().gold, before.gold - price);

  int honour = selfInfo().honour;
  open("warIcon");
  screenshot("lobby", "doubleMark");
  tap("item5");
  tap("fightBtn");
  WAIT_UNTIL(isVisible("挑战成功"), 30);
  screenshot("honour", "ArenaResultPanel");
  EXPECT_SOON_EQ(selfInfo().honour, honour + 2 * HONOUR_PER_WIN);
}

SCENARIO(achievements) {
  open("dailyIcon");
  tap(named("categories") / text("成就"));
  heroHasKilled(100);
  screenshot("reached", row("achievementList", text("初试锋芒")) / text("领取"));
  auto before = purse();
  tap(row("achievementList", text("初试锋芒")) / "claimBtn");
  waitFor(text("斩妖除魔"));
  WAIT_UNTIL(purse().copper == before.copper + 10000);

  constexpr int FIRST_TITLE = 111;
  tap(row("achievementList", text("略有小成")) / "claimBtn");
  screenshot("title", named("tierLayer1") / text("已领取"));
  EXPECT_SOON(selfInfo().titleInfo.getTitle(FIRST_TITLE));
}

}  // namespace tour
