/*
 * Plays four kinds of boss fight. The world and elite bosses stand on open maps and share hunt(),
 * while the VIP and cross-server bosses are fought in dungeons. The legs act through the client's
 * windows, but reach into the sandbox server to shorten a hunt, and move the clock for bosses
 * bound to an hour.
 */
#include "data/model/activities/activity_icon_list.h"
#include "data/static/copies/copy_id.h"
#include "sandbox/copies/copies.h"
#include "sandbox/sandbox.h"
#include "tour/kit/copies.h"
#include "ui/panel_tab.h"

namespace tour {
namespace {
void openBosses(int tab) {
  open("worldBossIcon");
  tap(named("container") / text(PanelTab::getTabTitle(tab)));
}

// Finds the boss by its card, joins the fight until the damage ranking `board` names the hero, then kills the boss.
void hunt(const std::string& boss, int map, const std::string& board) {
  tap(beside(text(boss), "board"));
  pass(2);  // until the pictures are loaded, because the hero has only just logged in
  station("drops", "worldBossInfoList");
  tap("accept_btn_Copy0");
  arrive(map);
  fightUntil([&] { return read(board).find(HERO) != std::string::npos; });
  station("board", board);
  // Weakens the first monster of the field, so that the next hit that does damage kills it. This
  // comes after the picture of the ranking, which needs the boss alive until the hero is listed.
  auto& monster = server().world.openField(map)->monsters.begin()->second;
  monster.hp = 1;
  fightUntil([&] { return !monster.alive(); });
  pass(1);
}
}  // namespace

LEG(world_boss) {
  constexpr int STRENGTH_STONE = 101001;
  auto stones = owned(STRENGTH_STONE);
  open("worldBossIcon");
  tap("card4/kuangbao_btn");
  see("狂暴首领");
  tapOutside();
  hunt("金毛狮王", 2103, "worldBossFollowView2");
  EXPECT(owned(STRENGTH_STONE) > stones);
  relogin();
  open("worldBossIcon");
  station("list", named("card3") / "14:00刷新");
  // Moves just past the 14:00 that the card announces, so the boss must be back.
  jumpTo(14, 1);
  see(named("card3") / "已刷新");
}

LEG(elite_boss) {
  pass(2);
  openBosses(PanelTab::jingYingBoss);
  hunt("紫魂鬼王", 2208, "worldBossFollowView");
  openBosses(PanelTab::jingYingBoss);
  station("list", "card8/kill_icon");
}

LEG(vip_boss) {
  openBosses(PanelTab::worldBossVip);
  tap("card1/startBtn");
  arriveInCopy(CopyId::BOSSVIP1);
  winUntil([] { return read("monster_label") == "1/1"; });
  station("result", "copyOverView5");
  tap("quitBtn");
  station("page", "worldBossVipItem");
  // The purse is read after the first entry, so the difference of 30 gold is the price of the
  // second alone.
  auto before = purse();
  tap("card1/startBtn");
  confirm();
  arriveInCopy(CopyId::BOSSVIP1);
  EXPECT_EQ(purse().gold, before.gold - 30);
}

LEG(cross_boss) {
  jumpTo(21, 1);
  enterEvent(ActivityIconList::CROSSBOSS, CopyId::CROSSBOSS);
  tap(beside("青龙王", "board"));
  fightUntil([] { return read("rankPanel").find(HERO) != std::string::npos; });
  station("fight", "crossBossFollowView");
  tap(beside("白虎帝", "board"));
  // The fight must have turned to the second boss before it is won.
  UNTIL(read("BossName") == "白虎帝");
  winUntil([] { return run().state == sandbox::Run::won; });
  see("已击杀");
  tap("showBtn");
  gone("bossPanel");
  leaveCopy();
}

}  // namespace tour
