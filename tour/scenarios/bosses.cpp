/*
 * Sends the hero against world, elite, VIP and cross-server bosses and checks the cards, damage
 * boards and results around each fight. For bosses on open maps, one helper joins the fight and
 * then weakens the monster on the server, so the kill doesn't take long. The others are fought
 * inside copies that the scenario enters and wins.
 */
#include "data/model/activities/activity_icon_list.h"
#include "data/static/copies/copy_id.h"
#include "sandbox/copies/copies.h"
#include "sandbox/sandbox.h"
#include "tests/support/items.h"
#include "tour/kit/copies.h"
#include "ui/panel_tab.h"

namespace tour {
namespace {
// Finds the tab by the title that the client itself uses for it.
void openBosses(PanelTab::Id tab) {
  open("worldBossIcon");
  tap(named("container") / text(PanelTab::getTabTitle(tab)));
}

// Finds the boss by its card, joins the fight until the damage ranking `board` names the hero, then kills the boss.
void hunt(const std::string& boss, int map, const std::string& board) {
  tap(beside(text(boss), "board"));
  waitSeconds(2);  // until the pictures are loaded, because the hero has only just logged in
  screenshot("drops", "worldBossInfoList");
  tap("accept_btn_Copy0");
  waitForArrival(map);
  fightUntil([&] { return readText(board).find(HERO) != std::string::npos; });
  screenshot("board", board);
  // Takes the first monster of the zone by reference, so the new hit points act on the live boss
  // and the next hit kills it.
  auto& monster = server().world.openZone(map)->monsters.begin()->second;
  monster.hp = 1;
  fightUntil([&] { return !monster.isAlive(); });
  waitSeconds(1);
}
}  // namespace

SCENARIO(world_boss) {
  auto stones = ownedCount(STRENGTH_STONE);
  open("worldBossIcon");
  tap("card4/kuangbao_btn");
  waitFor("狂暴首领");
  tapOutside();
  hunt("金毛狮王", 2103, "worldBossFollowView2");
  EXPECT_SOON(ownedCount(STRENGTH_STONE) > stones);
  relogin();
  open("worldBossIcon");
  screenshot("list", named("card3") / "14:00刷新");
  // Moves past the refresh time printed on the card, which must then change to the refreshed
  // label.
  advanceClockTo(14, 1);
  waitFor(named("card3") / "已刷新");
}

SCENARIO(elite_boss) {
  waitSeconds(2);
  openBosses(PanelTab::jingYingBoss);
  hunt("紫魂鬼王", 2208, "worldBossFollowView");
  openBosses(PanelTab::jingYingBoss);
  screenshot("list", "card8/kill_icon");
}

SCENARIO(vip_boss) {
  openBosses(PanelTab::worldBossVip);
  tap("card1/startBtn");
  waitForCopy(CopyId::BOSSVIP1);
  winUntil([] { return readText("monster_label") == "1/1"; });
  screenshot("result", "copyOverView5");
  tap("quitBtn");
  screenshot("page", "worldBossVipItem");
  // Read after the first entry, which asked for no price; the second entry must cost exactly what
  // its dialog shows.
  auto before = purse();
  tap("card1/startBtn");
  int64_t price = confirmPrice();
  waitForCopy(CopyId::BOSSVIP1);
  EXPECT_SOON_EQ(purse().gold, before.gold - price);
}

SCENARIO(cross_boss) {
  advanceClockTo(21, 1);
  enterEvent(ActivityIconList::CROSSBOSS, CopyId::CROSSBOSS);
  tap(beside("青龙王", "board"));
  fightUntil([] { return readText("rankPanel").find(HERO) != std::string::npos; });
  screenshot("fight", "crossBossFollowView");
  tap(beside("白虎帝", "board"));
  WAIT_UNTIL(readText("BossName") == "白虎帝");
  // Asks the server's run for the victory instead of reading it from the screen.
  winUntil([] { return currentRun().state == sandbox::Run::won; });
  waitFor("已击杀");
  tap("showBtn");
  waitUntilGone("bossPanel");
  leaveCopy();
}

}  // namespace tour
