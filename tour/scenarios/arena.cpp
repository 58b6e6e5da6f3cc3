/*
 * Drives the client through ranked fights, team battles, duels, a scored contest, a race and the
 * fight for posts, most of them reached through one window whose tabs openArenaTab selects. A
 * scenario typically notes a figure such as combat power or prestige, acts by taps, and expects
 * the figure to change. Guests act as other players by sending messages, while bots are knocked
 * down directly on the server. Long waits are skipped by moving the clock. After a battle,
 * waitForEndOfCopy has to come before the next window is opened.
 */
#include "core/trigger_type.h"
#include "data/model/arena/arena_info.h"
#include "data/model/hero/self_player_info.h"
#include "data/model/red_dots.h"
#include "data/static/copies/copy_id.h"
#include "data/static/copies/copy_template.h"
#include "guide/popup_triggers.h"
#include "hud/copies/copy_pages.h"
#include "protocol/chaos.h"
#include "protocol/contest.h"
#include "protocol/guard.h"
#include "protocol/posts.h"
#include "sandbox/bots/bots.h"
#include "sandbox/copies/copies.h"
#include "sandbox/copies/dungeon_bots.h"
#include "sandbox/friends/friends.h"
#include "sandbox/sandbox.h"
#include "tour/kit/backstage.h"
#include "tour/kit/copies.h"
#include "tour/kit/guest.h"

namespace tour {

static void openArenaTab(int tab) {
  waitSeconds(2);  // until the requests that follow a login are answered
  open("warIcon");
  tap(formatText("container/tab%s", tab));
}

// Strikes on the server, without taps, at the bots whose side differs from the hero's. It reads
// the current run, so the hero must already be in the copy.
static void knockDownRivals() {
  for (auto* other : server().world.feature<sandbox::DungeonBots>().botsOn(currentRun().zone))
    if (other->side != heroOnServer().side) knockDown(heroOnServer(), *other);
}

SCENARIO(arena) {
  openArenaTab(1);
  screenshot("lobby", "未上榜");
  int honour = selfInfo().honour;
  tap("awardBtn");
  waitForNotice("领取成功");
  EXPECT_SOON_EQ(selfInfo().honour, honour + 500);
  // The same button claims the award at first and shows the list of awards once it has been
  // claimed, so the order of these taps matters.
  tap("awardBtn");
  screenshot("awards", "300名以后");
  tap("ArenaRankAwardPanel/closeBtn");

  auto before = purse();
  tap("activeBtn");
  // The price comes from the screen, so the check below compares what the client shows with what
  // the server takes.
  int64_t price = readNumber("goldLabel");
  tap("nomalBtn1_Copy0");
  screenshot("activation", text("1/10"));
  tap("nomalBtn2_Copy0");
  EXPECT_SOON_EQ(purse().gold, before.gold - price);
  tap("refreshBtn");
  tap("fightBtn");
  // No opponent has been chosen yet, so the fight must be refused.
  waitForNotice("请先选择");

  tap("item5");
  screenshot("chosen");
  tap("fightBtn");
  waitFor("FightUI");
  // The pictures fall about 1.4, 4.2 and 8.2 seconds after the fight opens. Changing one wait
  // shifts all that follow.
  waitSeconds(1.4);
  screenshotAtOnce("count");
  waitSeconds(2.8);
  screenshotAtOnce("replay");
  waitSeconds(4);
  screenshot("won", "挑战成功");
  EXPECT_SOON_EQ(readNumber("ArenaResultPanel/rankLabel"), models::arenaInfo->rank);
  // The hero began without a rank, so the victory must bring a place within the ranking.
  EXPECT_SOON(models::arenaInfo->rank <= ArenaInfo::LAST_RANK);
  tap("quitBtn");

  EXPECT_SOON_EQ(redDots().count(PopType::arenaFight), 4);
  WAIT_UNTIL(redDots().count(PopType::arena) == 0);
  tap("speedBtn");
  confirm();
  WAIT_UNTIL(models::arenaInfo->times == 5);
  tap("container/tab2");
  tap("item2");
  screenshot("prestige");
  tap("fightBtn");
  tap("btnSkip");
  waitFor("ArenaResultPanel");
  advanceClock(6);
  tap("shopBtn");
  waitFor("ShopPanelII");

  // Noted before midnight, because the new day's award must go by the rank held then. The new
  // login makes the client fetch it from the server.
  int rank = models::arenaInfo->rank;
  closeAll();
  advanceToMidnight();
  relogin();
  WAIT_UNTIL(models::arenaInfo->canGainAward && models::arenaInfo->awardRank == rank);
}

SCENARIO(chaos_battle) {
  advanceClockTo(23);  // outside the usual hours, but on the trial server, events are always open
  auto& friends = server().world.feature<sandbox::Friends>();
  auto& mate = server().world.bots.roster().back();
  friends.befriend(heroId(), mate.id);
  // Noted before tab 4 is opened, since that already raises the combat power. The last check of
  // the scenario compares with this figure.
  int ownCombat = combat();
  openArenaTab(4);
  EXPECT_SOON(combat() > ownCombat);
  tap("chaosPanel/awardBtn");
  waitForNotice("领取成功");
  tap("chaosPanel/awardBtn");
  screenshot("awards", "天下第一");
  tap("ArenaRankAwardPanel/closeBtn");
  tap("rankBtn");
  waitFor(text(mate.name));
  drag("ListViewLayer", Point{-120, 0});
  waitUntilGone(text(mate.name));
  screenshot("ranking", "chaosRankPanel");
  tap("chaosRankPanel/closeBtn");

  tap("item2/board");
  tap(beside(text(mate.name), "inviteBtn"));
  waitFor(named("item2") / text(mate.name));
  // The seat has to be emptied again, because the picture of the friends is taken from an open
  // seat.
  tap("item2/outBtn");
  confirm();
  tap("item2/board");
  screenshot("friends", "chaosInvitePanel");
  tap(beside(text(mate.name), "inviteBtn"));
  waitFor(named("item2") / text(mate.name));
  screenshot("team");
  tap("chaosPanel/closeBtn");
  // Each refusal must keep the team together, as the match below is fought with the same mate.
  decline();
  tap("container/tab1");
  tap("container/closeBtn");  // the client asks first on every tab, because closing the window dissolves the team
  decline();
  tap("container/tab4");
  tap("matchBtn");
  // The search is cancelled once to show that a second one can follow.
  tap("canelBtn");
  tap("matchBtn");
  screenshot("matching", "MarchingPanel");
  waitForCopy(CopyId::CHAOS);
  waitFor(named("chaosFollowPanel") / text(mate.name));
  tap("reportBtn2");
  waitForNotice("不能举报");
  knockDownRivals();
  waitSeconds(2);
  screenshot("battle");
  advanceClock(5 * MINUTES);
  screenshot("result", text("0/300 → 100/300"));
  tap("quitBtn");
  advanceClock(7);
  waitForEndOfCopy();
  EXPECT_SOON_EQ(combat(), ownCombat);  // the lent combat power is gone
}

SCENARIO(chaos_member) {
  Guest captain("小明");
  // Puts the hero in seat 3, the seat that the kick below names. The hero leaves the team in
  // between, so each call is a fresh invitation.
  auto invite = [&] { captain.send(MessageType::INVITE_FRIEND_3V3, {heroId(), 3}); };
  invite();
  screenshot("invitation", "邀请你组队");
  confirm();
  screenshot("seated", named("item1") / "小明");
  captain.send(MessageType::KICK_MEMBER_3V3, TeamSeat{3});
  waitForNotice("请离队伍");
  invite();
  confirm();
  waitFor("chaosPanel");
  captain.send(MessageType::QUIT_TEAM_3V3);
  waitForNotice("队长离开");
  waitUntilGone("chaosPanel");
  invite();
  confirm();
  waitFor(named("item1") / "小明");
  captain.send(MessageType::SH_CREATE_TEAM);
  captain.send(MessageType::SH_INVITE, {heroId(), 2});
  confirm();
  screenshot("asked_first", "退出队伍");
  // The refusal comes first, because it must leave the hero in the team for the second question,
  // which is then accepted.
  decline();
  waitFor(named("item1") / "小明");
  openPopup({.actionType = TriggerEventType::tryCopyDemonPanel});  // as a link in an announcement does
  confirm();
  waitFor("demonPanel");
}

SCENARIO(chaos_idlers) {
  Guest captain("小明");
  captain.send(MessageType::INVITE_FRIEND_3V3, {heroId(), 2});
  confirm();
  waitFor(named("item1") / "小明");
  Guest rival("小华");
  // Both teams have to be searching to meet each other. The hero only follows the captain into the
  // copy.
  for (auto* player : {&rival, &captain}) player->send(MessageType::BEGIN_MATCH_3V3);
  waitForCopy(CopyId::CHAOS);
  screenshot("other_side", named("campLabel") / text("红方"));
  server().world.feature<sandbox::DungeonBots>().dismissAll(currentRun().zone);  // so that no bot attacks the two idle players
  // After 31 idle seconds the report goes through, whereas the early one in chaos_battle is
  // refused.
  advanceClock(31);
  tap("reportBtn1");
  confirm();
  WAIT_UNTIL(captain.hasReceived(MessageType::REPORT_3V3));
  // Now the hero is the one reported, and the warning must disappear by itself.
  captain.send(MessageType::REPORT_3V3, {heroId()});
  screenshot("reported", "alertPanel");
  advanceClock(21);
  waitUntilGone("alertPanel");
}

SCENARIO(duel) {
  openArenaTab(1);
  tap("duelBtn");
  tap("rightBtn");
  screenshot("ranking", text("2/2"));
  drag("pageView", Point{-320, 0});
  screenshot("rewards", "zhanXianSubItemView2");
  drag("pageView", Point{-320, 0});
  screenshot("grade", "progressBar");
  tap("fightBtn");
  screenshot("search", "zhanXianSearchPanel");
  tap("canelBtn");
  tap("fightBtn");
  waitForCopy(CopyId::ZHANXIAN);
  auto& rival = *server().world.feature<sandbox::DungeonBots>().botsOn(currentRun().zone).front();
  knockDown(heroOnServer(), rival, 20);  // nobody can be hurt during the countdown
  EXPECT_SOON(rival.isAlive());
  screenshot("fight", "zhanXianHeadIcon");
  winUntil([] { return isVisible("zhanXianResultPanel"); });
  screenshot("won", text("+50"));
  tap("okBtn");
  advanceClock(7);
  waitForEndOfCopy();

  openArenaTab(1);
  tap("duelBtn");
  // Noted only after the first duel is over, so that the award of 100 is the whole difference.
  int prestige = selfInfo().prestige;
  tap("awardBtn");
  waitForNotice("领取成功");
  EXPECT_SOON_EQ(selfInfo().prestige, prestige + 100);
  tap("fightBtn");
  waitForCopy(CopyId::ZHANXIAN);
  leaveCopy();
  // Leaving a running duel costs the hero 15, against the 50 gained by the victory above.
  screenshot("left", text("-15"));
}

SCENARIO(contest) {
  openArenaTab(3);
  screenshot("lobby", "starcraftInfoItem");
  drag("ListViewLayer", Point{-120, 0});
  // Rank 8 can be read here only after the list has scrolled.
  WAIT_UNTIL(readText("starcraftInfoItem/rankLabel") == "8");
  tap("starcraftPanel/awardBtn");
  screenshot("awards", "季军");
  tap("ArenaRankAwardPanel/closeBtn");
  tap("matchBtn");
  tap("canelBtn");
  Guest ming("小明");
  // The guest is already searching when the hero starts again, so the two meet in one battle.
  ming.send(MessageType::STARCRAFT_MATCHING);
  tap("matchBtn");
  waitForCopy(CopyId::STARCRAFT);
  screenshot("ready", "准备区");
  advanceClock(11);
  waitFor(named("starcraftFollowItem") / text("小明"));
  knockDownRivals();
  screenshot("fight");
  advanceClock(3 * MINUTES);
  screenshot("result", "copyOverView5");
  tap("quitBtn");
  advanceClock(7);
  waitForEndOfCopy();
  openArenaTab(3);
  WAIT_UNTIL(readNumber("ownScoreLabel") >= 40);
  tap("matchBtn");
  // A second match straight after the first must be refused with a call to rest.
  waitForNotice("休息");
}

// The hero can inspect only players of the hero's own server, and the bots belong to the first server.
SCENARIO(contest_inspection, .server = Start::first) {
  // Heroes start low on this server, so this one gains experience before the arena is opened.
  giveHero({sandbox::experience(20'000'000)});
  relogin();
  openArenaTab(3);
  tap("starcraftInfoItem/queryBtn");
  screenshot("a_rival", "InfoQueryPanel");
}

SCENARIO(race) {
  openCopyPage(CopyPage::spiritRealm);
  tap("copyView7/enterBtn");
  waitForCopy(CopyId::QIN_QI_LINGJING);
  winUntil([] { return isVisible("copyOverView5"); });
  tap("quitBtn");
  waitForEndOfCopy();
  tap("choice3");
  tap("copyView7/enterBtn");
  // Leaves time for a surplus panel to appear, which the count would then catch.
  waitSeconds(1);
  EXPECT_SOON_EQ(count("MarchingPanel"), 1);
  tap("canelBtn");
  tap("copyView7/enterBtn");
  waitForCopy(CopyId::SHU_LINGJING);
  waitSeconds(7);
  screenshot("race", "SanDaFollowPanel");
  winUntil([] { return isVisible("copyOverView5"); });
  screenshot("result");
  tap("quitBtn");
  advanceClock(9);
  waitForEndOfCopy();
  // The third choice must still be marked after the return from the copy.
  waitFor("selectMark3");
}

// Lets another player win the hero's post, an office, by defeating its guardian.
static void takePostAway(int missionNumber) {
  // Noted while the hero still holds the post, whose loss must lower it.
  int before = combat();
  Guest rival("小明");
  auto& world = server().world;
  auto& player = *world.player(rival.id);
  rival.send(MessageType::ENTER_COPY, {CopyId::SHENBANG, missionNumber});
  auto& copies = world.feature<sandbox::Copies>();
  // The request to enter is answered later, and runOf is dereferenced on the next line, so the run
  // must exist first.
  WAIT_UNTIL(copies.runOf(player));
  copies.endRun(*copies.runOf(player), sandbox::Run::won);
  WAIT_UNTIL(hasExchanged(MessageType::DREVORANK_CHANGE) && combat() < before);
}

SCENARIO(posts) {
  auto openPost = [](int list, int post) {
    openArenaTab(1);
    tap("postsBtn");
    tap(formatText("container/tab%s", list));
    tap(formatText("role_item%s", post));
  };
  openPost(1, 1);
  screenshot("details", "victim1");
  tap("jobsBtn");
  screenshot("jobs", "神榜神职");
  tap("drevoJobView/closeBtn");
  int before = combat();
  tap("drevoItemInfoView/fightBtn");
  waitForCopy(CopyId::SHENBANG);
  screenshot("challenge", "drevoFollowPanel");
  // Read while the run still exists. takePostAway needs the number to send the rival to the same
  // guardian.
  int missionNumber = currentRun().copy.missionIdToIndex(currentRun().mission->missionId);
  winUntil([] { return isVisible("drevoResultView"); });
  screenshot("won");
  EXPECT_SOON(combat() > before);
  tap("quitBtn");
  advanceClock(6);
  waitForEndOfCopy();

  // The victory over the first post starts a waiting time, so a second challenge is refused until
  // speed_btn ends it for gold. Without that payment, the challenge from the other list further
  // down could be refused too.
  openPost(1, 2);
  tap("drevoItemInfoView/fightBtn");
  waitForNotice("冷却");
  tap("drevoItemInfoView/closeBtn");
  screenshot("gods", named("role_item1") / text(selfInfo().nick));
  auto gold = purse().gold;
  tap("speed_btn");
  int64_t price = confirmPrice();
  WAIT_UNTIL(purse().gold == gold - price);

  closeAll();
  takePostAway(missionNumber);

  openPost(2, 2);
  tap("drevoItemInfoView/fightBtn");
  waitForCopy(CopyId::MOBANG);
  // The hero does not fight here, so the time runs out and the challenge is lost.
  advanceClock(4 * MINUTES);
  screenshot("lost", "虐杀1人！");
}

}  // namespace tour
