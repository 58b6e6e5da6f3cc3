/*
 * Follows guild life as a member, as a leader, in the boss fights and in the features that treat
 * guild members differently. Taps drive the client, and the results are read from labels, from
 * notices and from the client's own guild model. The server's guilds are changed directly only
 * where other members have to leave at a chosen moment. Amounts add up along a scenario, so a
 * value saved early, such as the contribution before the donations, is the base of checks much
 * further down, and moving a step changes the expected sums.
 */
#include "data/model/people/league_info.h"
#include "data/model/red_dots.h"
#include "data/static/copies/copy_id.h"
#include "data/static/people/channel_type.h"
#include "protocol/chat.h"
#include "protocol/welfare.h"
#include "sandbox/bag/purse.h"
#include "sandbox/copies/copies.h"
#include "sandbox/guild/guilds.h"
#include "sandbox/sandbox.h"
#include "tests/support/items.h"
#include "tour/kit/backstage.h"
#include "tour/kit/copies.h"
#include "tour/tour.h"
#include "ui/window_pages.h"

namespace tour {

namespace {

// This is the client's model, not the server's guild, so waiting on it also proves that the
// server's news has arrived. The reference shows the current state; a value needed for a later
// comparison must be copied before the action.
LeagueInfo& ownGuild() { return *models::leagueInfo.get(); }

// The number of the page is part of the tab's name: a page with the value 7 is reached by
// leagueTab7. The window is opened only if it is not on the screen yet, so the function can be
// used to change tabs as well.
void openGuild(GuildPage::Page page) {
  if (page == GuildPage::wareHouse) allowComplaints("#帮派仓库请求");  // the page writes its two requests to the log
  if (!isVisible("LeaguePanel")) open("clubBtn");
  tap(formatText("leagueTab%s", static_cast<int>(page)));
}

// Starts from the club button again, so it can also follow an attempt that was refused. The hero
// must have no guild yet. It returns when the info page is shown, that is, after the guild exists.
void foundGuild(const std::string& name) {
  open("clubBtn");
  tap("createBtn");
  type("input", name);
  tap("copperBtn");
  waitFor("LeagueInfoView");
}

// Suits only buttons that ask a question, since confirm() always follows. Where something must
// happen between the tap and the answer, the scenarios spell out the steps themselves.
void actOn(const std::string& member, const char* button) {
  tap(row("listView", text(member)) / "actBtn");
  tap(button);
  confirm();
}

}  // namespace

SCENARIO(guild_member) {
  open("clubBtn");
  screenshot("list", "slot6/applyBtn");
  drag("slot3/levelLabel", {-120, 0});
  WAIT_UNTIL(readText("pageLabel") == "2/2");
  // The filter hides 听雨楼. It is switched off again by the second tap, because that is the guild
  // the hero applies to below.
  tap("filterCheck");
  EXPECT_SOON(isVisible("凌霄阁") && !isVisible("听雨楼"));
  tap("filterCheck");
  tap("slot2/masterBtn");
  waitFor("InfoQueryPanel");
  open("clubBtn");
  tap(beside("听雨楼", "applyBtn"));
  waitFor("已申请");
  WAIT_UNTIL(ownGuild().name == "听雨楼");

  openGuild(GuildPage::info);
  screenshot("info_of_a_member", "以武会友");
  // Both belong to the leader. guild_leader waits for leagueTab7 to vanish after the guild was
  // handed over.
  EXPECT_SOON(!isVisible("upgradeBtn") && !isVisible("leagueTab7"));
  auto before = purse();
  int wealth = ownGuild().wealth, contribution = ownGuild().myGongxian;
  tap("copperBtn");
  confirm();
  waitFor("剩余4次");
  EXPECT_SOON_EQ(purse().copper, before.copper - 100'000);
  EXPECT_SOON_EQ(readNumber("wealthLabel"), wealth + 200);
  // The first try is refused with a notice about VIP5; the recharge lifts the hero over that
  // limit, and the same button then works. The contribution was saved before the copper donation,
  // so 1200 is the sum of both donations.
  tap("goldBtn");
  waitForNotice("VIP5");
  rechargeHero(10'000);
  waitSeconds(1);
  tap("goldBtn");
  confirm();
  WAIT_UNTIL(ownGuild().myGongxian == contribution + 1200);

  openGuild(GuildPage::skill);
  int power = combat();
  // Each level is awaited before the next tap, so that no tap falls into the time before the
  // server has answered. The first wait for 1 also shows that the hero began at 0.
  for (int step = 1; step <= 3; ++step) {
    tap("upgradeBtn");
    WAIT_UNTIL(ownGuild().xinfaLevel == step);
  }
  screenshot("skill", "gainMarker");
  EXPECT_SOON(combat() > power);

  openGuild(GuildPage::shop);
  screenshot("shop", "LeagueShopItemView");
  auto stones = ownedCount(STRENGTH_STONE);
  tap(row("listView", 0) / "buyBtn");
  tap("NumberPanel/buyBtn");
  WAIT_UNTIL(ownedCount(STRENGTH_STONE) == stones + 20);
  // The donations brought 1200, while the skill levels and the purchase took 300 and 2000
  // together. The label must therefore read 1100 less than the contribution saved at the start.
  EXPECT_SOON_EQ(readNumber("gongxian"), contribution + 1200 - 300 - 2000);

  openGuild(GuildPage::wareHouse);
  tap(row("listView", 0) / "applyBtn");
  waitFor("已申请");
  waitForNotice("已通过邮件发放");
  screenshot("ware_house_of_a_member", "LeagueWareHouseView");
  EXPECT_SOON(!isVisible("已申请"));

  relogin();
  openGuild(GuildPage::skill);
  // After a new login the client has these values from the server, so they show that both the
  // three skill levels and the one copper donation were stored.
  WAIT_UNTIL(ownGuild().xinfaLevel == 3 && ownGuild().copperCount == 1);
  openGuild(GuildPage::info);
  tap("quitBtn");
  confirm();
  tap("autoJoinBtn");
  waitForNotice("已成功加入帮派");
}

SCENARIO(guild_leader) {
  open("clubBtn");
  tap("createBtn");
  type("input", "凌霄阁");
  screenshot("founding", "rulesArea");
  // The name belongs to a guild that exists already, so the founding is refused. The purse is read
  // only afterwards, which leaves the 2,000,000 copper of the successful founding as the whole
  // difference.
  tap("goldBtn");
  waitForNotice("已被使用");
  auto before = purse();
  foundGuild("快意堂");
  EXPECT_SOON_EQ(purse().copper, before.copper - 2'000'000);
  type("input", "今晚八点集合，一起打首领");
  tap("upgradeBtn");
  confirm();
  waitForNotice("升级成功");
  screenshot("info_of_a_leader", "countDownLabel");

  Guest ming("小明");
  ming.send(MessageType::LEAGUE_REQUEST, {ownGuild().id});
  openGuild(GuildPage::requests);
  // Six requests are waiting, one of them from 小明. One is refused and agreeAllBtn accepts the
  // other five, which together with the leader makes the 6 members awaited below.
  WAIT_UNTIL(count("LeagueRequestItemView") == 6);
  screenshot("requests", "LeagueRequestView");
  tap(row("listView", 1) / "refuseBtn");
  tap("agreeAllBtn");
  WAIT_UNTIL(ownGuild().member == 6);
  tap("chooseBtn");
  screenshot("levels_for_joining", "VIP3及以上");
  tap("45级及以上");
  WAIT_UNTIL(ownGuild().autoLevel == 45);

  openGuild(GuildPage::wareHouse);
  tap("settingsBtn");
  tap(row("LeagueContributionView/listView", 0) / "plusBtn");
  tap(row("LeagueContributionView/listView", 1) / "autoCheck");
  screenshot("settings", "LeagueContributionView");
  tap("okBtn");
  waitFor("累计帮贡达到1000");
  // Two requests for the same item, one sent by the guest and one made by the hero, give the list
  // one entry to agree to and one to refuse. The window is closed and opened again so that the
  // page shows both.
  ming.send(MessageType::LEAGUE_ITEM_REQUEST, {STRENGTH_STONE});
  tap(row("listView", 0) / "applyBtn");
  closeAll();
  openGuild(GuildPage::wareHouse);
  screenshot("ware_house", "autoIcon");
  tap(row("listView", 0) / "detailsBtn");
  screenshot("applications", named("LeagueApplyList") / "小明");
  tap(beside(named("LeagueApplyList") / "小明", "agreeBtn"));
  tap(beside(named("LeagueApplyList") / text(HERO), "refuseBtn"));
  EXPECT_SOON_EQ(readNumber("LeagueApplyList/stockLabel"), 1);
  tapOutside();
  tap("logBtn");
  screenshot("log", named("LeagueHistoryList") / "小明");
  tapOutside();

  openGuild(GuildPage::members);
  WAIT_UNTIL(count("LeagueMemberItemView") == 6);
  auto& guilds = server().world.feature<sandbox::Guilds>();
  // Looks the guild up at every call and gives the member with the highest key, so after each
  // departure it names somebody else. The first leave() takes the list from 6 to 5. The next last
  // bot is then chosen for dismissal, leaves by himself, and the count falls to 4 while the
  // question is still open. The server must answer the late confirmation with a refusal.
  auto lastBot = [&] { return guilds.findByMember(heroId())->members.rbegin()->first; };
  guilds.leave(lastBot());
  WAIT_UNTIL(count("LeagueMemberItemView") == 5);
  tap(row("listView", text(server().world.hero(lastBot())->name)) / "actBtn");
  tap("kickBtn");
  guilds.leave(lastBot());  // the member leaves before the player has confirmed the dismissal
  WAIT_UNTIL(count("LeagueMemberItemView") == 4);
  confirm();
  waitForNotice("只能请离本帮的普通成员");
  // The name is copied because the list changes with the dismissal. 小明 must stay for the
  // promotions below; if he is last of the four, the entry at index 1 is taken, which is then
  // somebody else.
  auto weakest = ownGuild().leagueMembers.back().name;
  if (weakest == "小明") weakest = ownGuild().leagueMembers[1].name;
  actOn(weakest, "kickBtn");
  waitForNotice(weakest + "被请离了帮派");
  actOn("小明", "promoteBtn");
  waitForNotice("被任命为副帮主");
  actOn("小明", "relieveBtn");
  waitForNotice("不再担任");
  actOn("小明", "promoteBtn");
  screenshot("members", "LeagueMemberView");
  tap(row("listView", text("小明")) / "actBtn");
  screenshot("actions", "handOverBtn");
  tap("handOverBtn");
  confirm();
  waitUntilGone("leagueTab7");
  // The announcement typed after the founding must come back with a new login, now that the hero
  // is an ordinary member. The dismissal that follows works only because the leadership has really
  // passed to 小明.
  relogin();
  openGuild(GuildPage::info);
  waitFor("今晚八点集合");
  ming.send(MessageType::LEAGUE_KICK, {heroId()});
  waitFor("LeagueListView");
}

SCENARIO(guild_bosses) {
  foundGuild("快意堂");
  WAIT_UNTIL(redDots().count(PopType::leagueBoss) == 2);
  closeAll();
  tap(named("itemList") / text(texts("SceneTaskPanel.text10")));
  // The second boss is closed to a guild that has just been founded, so the notice about level 3
  // is checked before the hero turns to the first one.
  tap(row("listView", 1) / "fightBtn");
  tap("enterBtn");
  waitForNotice("帮派达到3级");
  tap("backBtn");
  tap(row("listView", 0) / "fightBtn");
  tap("enterBtn");
  waitForCopy(CopyId::LEAGUEBOSS1);
  // The boss is the monster with the highest key, and the wave is checked too because earlier
  // waves have a last monster as well. Leaving below half of its health ends the fight unfinished
  // but with progress, which must show as more than 6 percent and outlast the login below.
  fightUntil([] {
    const auto& boss = currentRun().zone.monsters.rbegin()->second;
    return currentRun().waveNumber == 2 && boss.hp < boss.powers.maxHP / 2;
  });
  screenshotAtOnce("fight");
  leaveCopy();
  screenshot("result", "leagueBossResultView");
  tap("okBtn");
  screenshot("copies", "LeagueBossView");
  EXPECT_SOON(readNumber("percentLabel") > 6);

  relogin();
  openGuild(GuildPage::bosses);
  WAIT_UNTIL(readNumber("percentLabel") > 6);
  tap(row("listView", 0) / "fightBtn");
  screenshot("bosses", "lock1");
  tap("enterBtn");
  waitForCopy(CopyId::LEAGUEBOSS1);
  winUntil([] { return isVisible("leagueBossResultView"); }, 120);
  waitForEndOfCopy();
  tap("leagueBossResultView/okBtn");
  screenshot("cleared", "resetBtn");
  // The price is taken from the question, so the check holds whatever the reset costs. It is paid
  // from the guild's wealth, which must be read before the tap.
  int wealth = ownGuild().wealth;
  tap("resetBtn");
  int64_t price = confirmPrice();
  WAIT_UNTIL(readText("percentLabel") == "0%" && ownGuild().wealth == wealth - price);
  // The reset brings the boss back to 0%, but not the hero's attempts: the fight he left and the
  // fight he won have used them up.
  tap(row("listView", 0) / "fightBtn");
  waitForNotice("次数已用完");
  openGuild(GuildPage::wareHouse);
  WAIT_UNTIL(readNumber("stockLabel") > 10);

  int contribution = ownGuild().myGongxian;
  open("playerBtn");
  doubleTap(named("baseBag") / item(GUILD_PILL));
  WAIT_UNTIL(ownGuild().myGongxian == contribution + 500);
}

// What other features offer to the members of a guild.
SCENARIO(guild_in_other_features) {
  open("rankBtn");
  tap("帮派榜");
  screenshot("leaderboard", "凌霄阁");
  tap(beside("凌霄阁", "actBtn"));
  WAIT_UNTIL(ownGuild().name == "凌霄阁");
  closeAll();

  // Only 小明 joins the hero's guild. 路人 stays outside, so the dice and the red packet can be
  // checked on both sides: the member must get the message and the stranger must not.
  Guest ming("小明"), stranger("路人");
  ming.send(MessageType::LEAGUE_REQUEST, {ownGuild().id});
  tap("chatBtn");
  tap("帮派");
  type("input", "大家好");
  tap("sendBtn");
  waitFor("欢迎欢迎");
  type("input", "骰子");
  tap("sendBtn");
  waitSeconds(3);
  screenshot("chat", "掷出了");
  EXPECT_SOON(ming.hasReceived(MessageType::LEAGUE_DICE) && !stranger.hasReceived(MessageType::LEAGUE_DICE));

  open("playerBtn");
  doubleTap(named("baseBag") / item(RED_PACKET_GIFT));
  tap("hbBtn2");
  tap("sendLeagueBtn");
  confirm();
  EXPECT_SOON_EQ(ming.receive(MessageType::RED_PACKET_INFO).clubId, ownGuild().id);
  // Checked after 小明 has received the packet, so it has certainly been sent by now.
  EXPECT_SOON(!stranger.hasReceived(MessageType::RED_PACKET_INFO));

  open("welfareIcon");
  tap("冲榜奖励");
  for (int page = 1; page < 3; ++page) drag("commonRankItem/rankLabel", {-120, 0});
  screenshot("rank_awards", named("welfareRankAwardPanel") / "凌霄阁");
}

}  // namespace tour
