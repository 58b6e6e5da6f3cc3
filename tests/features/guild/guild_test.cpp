/*
 * These tests cover the guild windows from the list and founding to the notice, members,
 * applicants, skills, warehouse and bosses. Most of them call openAs, which delivers the guild's
 * data and the player's post before it opens a page. They then send further server messages, run
 * frames so that the window catches up, and compare the labels, the guild model and the requests
 * that went out. Taking a request removes it, so the order of the checks matters.
 */
#include "core/events/player.h"
#include "core/global_data.h"
#include "core/logout_reminder.h"
#include "data/model/copies/copy_info.h"
#include "data/model/people/league_info.h"
#include "data/model/red_dots.h"
#include "data/model/system_date_info.h"
#include "data/static/copies/copy_template.h"
#include "engine/app/text_input.h"
#include "engine/scene/edit_box.h"
#include "engine/scene/scroll.h"
#include "features/guild/copy_league_boss_follow_panel.h"
#include "features/guild/install.h"
#include "features/guild/league_panel.h"
#include "guide/red_dots/player_info_tester.h"
#include "protocol/inspection.h"
#include "tests/support/belongings.h"
#include "tests/support/items.h"
#include "ui/kit/windows/ui_panel_container.h"
#include "ui/panel_tab.h"
#include "ui/window_pages.h"

struct GuildTest : BelongingsTest {
  static constexpr int64_t SELF = 7;
  static constexpr int NOW = 1'700'000'000, DAY = 86'400;

  GuildTest() : BelongingsTest({installGuild}) {
    selfInfo().userId = SELF;
    models::systemDateInfo->syncSystemDate(NOW);
  }
  // The guild's data and the post come in separate messages, and both precede the page, which thus
  // opens with the rights of that post. The frames afterwards let the page fill.
  void openAs(GuildJob::Job job, GuildPage::Page page) {
    server.send(MessageType::LEAGUE_INFO, {.id = 1, .name = "甲帮", .level = 1, .wealth = 3999, .descript = "旧公告"});
    setJob(job);
    selfInfo().uniteId = 1;
    openPage(page);
    app().runFrames(10);
  }
  // Sending the same post again changes no rights, so tests also use this to make an open page
  // redraw.
  void setJob(GuildJob::Job job) { server.send(MessageType::LEAGUE_GONGXIAN_INFO, {job, 100, 500}); }
  void listMembers(std::vector<GuildMember> members) {
    server.send(MessageType::LEAGUE_MEMBER_LIST, {std::move(members)});
    app().runFrames(10);
  }
  // The row and the child must already exist, since both lookups are dereferenced directly. Tests
  // therefore run frames after a list has arrived.
  Widget& inRow(int row, std::string_view child) { return *static_cast<ListView&>(widget("listView")).item(row)->find<Widget>(child); }
  void tapInRow(int row, std::string_view child) {
    finger.tap(inRow(row, child));
    app().runFrames(1);
  }
  LeagueInfo& guild = *models::leagueInfo.get();
};

TEST_F(GuildTest, TheListCopesWithLargeGuildsAndTakesThreeApplications) {
  openPage(PanelTab::leagueList);
  GuildList list{{{.id = 1, .level = 99, .rank = 1, .autoLevel = 200, .member = 200}}};
  // The ids 2 to 5 get the autoLevel values 10 to 13.
  for (int id = 2; id <= 5; ++id) list.guilds.push_back({.id = id, .level = 1, .rank = id, .autoLevel = 8 + id});
  server.send(MessageType::LEAGUE_LIST, list);
  // The member count is shown as received even though 200 exceeds the limit of 70, and a guild
  // this full takes no application.
  EXPECT_EQ(text("slot1/memberLabel"), "200/70");
  EXPECT_FALSE(widget("slot1/applyBtn").enabled());
  EXPECT_EQ(guild.canInList.size(), 3u);  // not guild 1, which requires level 200, and not guild 2, which requires VIP 10
  // Four taps lead to three requests and one tip, because three applications are the limit.
  for (int number = 2; number <= 5; ++number) tap(formatText("slot%s/applyBtn", number));
  EXPECT_EQ(server.takeRequestCount(MessageType::LEAGUE_REQUEST), 3);
  EXPECT_EQ(takeTip(), texts("LeagueItemView.text2"));
}

TEST_F(GuildTest, FoundingAGuildIsCheckedBeforeTheRequest) {
  openPage(PanelTab::leagueList);
  tap("createBtn");
  // One character is too short and seven are too long. Two characters pass the checks of the name,
  // so the last tip comes from a check that follows them, and still nothing is sent.
  for (auto [name, refusal] : {std::pair{"", "LeagueListPanel.text10"},
                               {"一", "StartCreateRoleView.text1"},
                               {"一二三四五六七", "StartCreateRoleView.text2"},
                               {"一二", "common.btnlabel12"}}) {
    static_cast<EditBox&>(widget("input")).text(name);
    tap("copperBtn");
    EXPECT_EQ(takeTip(), texts(refusal));
  }
  EXPECT_EQ(server.takeRequestCount(MessageType::LEAGUE_CREATE), 0);
}

TEST_F(GuildTest, ANoticeSurvivesARedrawWhileItIsTypedAndAfterItWasSent) {
  openAs(GuildJob::leader, GuildPage::info);
  auto& box = static_cast<EditBox&>(widget("input"));
  box.focus();
  box.text("新公告");
  // The redraw comes while the box has the focus and must not put the old notice back over the
  // typed text.
  setJob(GuildJob::leader);
  box.blur();
  app().runFrames(1);
  // This second redraw comes after the notice was sent but before the server has confirmed it, so
  // the model may still hold the old text.
  setJob(GuildJob::leader);
  EXPECT_EQ(server.takeRequest(MessageType::LEAGUE_NOTICE_UPDATE).value().text, "新公告");
  EXPECT_EQ(text("input"), "新公告");
  box.focus();
  box.blur();
  app().runFrames(1);
  EXPECT_EQ(text("input"), "新公告") << "the server may have refused it, and the player can still correct it";
  // Discards whatever leaving the unchanged box may have sent, so that the last check sees the
  // request caused by closing.
  server.dropRequests(MessageType::LEAGUE_NOTICE_UPDATE);
  box.focus();
  box.text("又一则");
  // The letters are still being composed when the window closes. They must be part of the notice,
  // which therefore ends in "dian".
  textInput().showComposed("dian");
  tap("closeBtn");
  EXPECT_EQ(server.takeRequest(MessageType::LEAGUE_NOTICE_UPDATE).value().text, "又一则dian");
}

TEST_F(GuildTest, AnUpgradeOrNoticeOfAnotherOfficerIsNotOverwritten) {
  openAs(GuildJob::leader, GuildPage::info);
  auto& box = static_cast<EditBox&>(widget("input"));
  // The box gets the focus but no typing, so leaving it later must not send back the old notice
  // that it showed.
  box.focus();
  tap("upgradeBtn");
  // Another officer's upgrade and notice arrive while the question about the upgrade is open. The
  // guild is now at level 2, so the yes given for level 1 must not lead to a second upgrade.
  server.send(MessageType::LEAGUE_INFO, {.id = 1, .name = "甲帮", .level = 2, .wealth = 99'999, .descript = "新公告"});
  tap("nomalBtn1");
  box.blur();
  app().runFrames(1);
  EXPECT_EQ(text("input"), "新公告");
  EXPECT_EQ(server.takeRequestCount(MessageType::LEAGUE_NOTICE_UPDATE), 0);
  EXPECT_EQ(server.takeRequestCount(MessageType::LEAGUE_UPGRADE), 0);
}

TEST_F(GuildTest, AnOfficerLosesTheToolsWithThePostAndLeavingTheGuildClearsItsData) {
  openAs(GuildJob::viceLeader, GuildPage::wareHouse);
  tap("settingsBtn");
  // The player is demoted while the settings window is open: the window has to close, and the
  // button and the tab have to go, without the page being opened anew.
  server.send(MessageType::LEAGUE_JOB_UPDATE, {SELF, GuildJob::member});
  EXPECT_FALSE(globalManager.uiClickContainer->find<Widget>("okBtn"));
  EXPECT_FALSE(widget("settingsBtn").touchable());
  EXPECT_FALSE(isShown("leagueTab7"));
  setJob(GuildJob::leader);
  EXPECT_TRUE(widget("settingsBtn").touchable());
  EXPECT_TRUE(isShown("leagueTab7"));

  // The message has no content, so the client must clear its guild data by itself. It then asks
  // for the guild list once, which a player without a guild needs.
  serverSocket().deliver(MessageType::LEAGUE_QUIT, "");
  EXPECT_EQ(guild.id, 0);
  EXPECT_EQ(guild.level, 0);
  EXPECT_FALSE(guild.isOfficer());
  EXPECT_EQ(guild.myGongxian, 0);
  EXPECT_TRUE(guild.descript.empty());
  EXPECT_EQ(server.takeRequestCount(MessageType::LEAGUE_LIST), 1);
}

TEST_F(GuildTest, MembersStandInOrderAndAViceLeaderMayOnlyKickPlainMembers) {
  openAs(GuildJob::viceLeader, GuildPage::members);
  // The player comes first, then those online by combat power, then those offline, whatever their
  // post. The two with 100 are told apart by their contribution, so 5 stands before 0. The leader
  // was last seen two days and one second ago, which counts as two full days.
  listMembers({{.userId = 1, .name = "帮主", .lastDate = ServerTime{NOW - 2 * DAY - 1}, .job = GuildJob::leader},
               {.userId = 2, .name = "[-]", .fight = 100, .state = true},
               {.userId = 3, .name = "多", .gongxian = 5, .fight = 100, .state = true},
               {.userId = SELF, .name = "我", .fight = 50, .state = true, .job = GuildJob::viceLeader}});
  std::string order;
  for (int row = 0; row < 4; ++row) order += inRow(row, "nameLabel").text() + " ";
  EXPECT_EQ(order, "我 多 [-] 帮主 ");
  EXPECT_EQ(inRow(3, "stateLabel").text(), "离线2天");
  // A tap on the leader asks for his details, as a vice leader has no power over him. The tap on a
  // plain member below opens the buttons instead.
  tapInRow(3, "actBtn");
  EXPECT_EQ(server.takeRequestCount(MessageType::INFO_QUERY), 1);
  tapInRow(2, "actBtn");
  EXPECT_TRUE(widget("kickBtn").enabled());
  EXPECT_FALSE(widget("promoteBtn").enabled());
  EXPECT_FALSE(widget("handOverBtn").enabled());
  server.send(MessageType::LEAGUE_KICK, GuildMemberId{2});
  // A row may show the name "[-]" as it is, but the tip must not begin with it in this raw form.
  EXPECT_FALSE(takeTip().starts_with("[-]"));
  // The leader has moved up from row 3 to row 2, so the kicked member's row is gone.
  EXPECT_EQ(inRow(2, "nameLabel").text(), "帮主");
}

TEST_F(GuildTest, TheMembersStayWhereTheyWereScrolled) {
  openAs(GuildJob::member, GuildPage::members);
  std::vector<GuildMember> members;
  // Twelve rows are enough for the list to be scrolled, which the comparison of offsets depends
  // on.
  for (int id = 1; id <= 12; ++id) members.push_back({.userId = id, .name = "众", .lastDate = ServerTime{NOW - 2 * DAY}});
  listMembers(members);
  app().runFrames(10);
  auto& list = static_cast<ListView&>(widget("listView"));
  list.scrollToPercent(0, 100);
  Point before = list.offset();
  members[0].state = true;
  // The number of members stays at twelve, so the same offset remains valid. The check of row 0
  // shows that the rows were refreshed although the list did not move.
  members[5].userId = 13;  // one member has left, another has joined
  listMembers(members);
  EXPECT_EQ(list.offset().y, before.y);
  EXPECT_EQ(inRow(0, "stateLabel").text(), texts("LeagueMemberItemView.text1"));
}

TEST_F(GuildTest, AcceptingAllTakesTheShownRequestsAndAsksForTheMembersOnce) {
  openAs(GuildJob::leader, GuildPage::requests);
  server.send(MessageType::LEAGUE_REQUEST_LIST, {{{1, "甲", 50, Career{1}}, {2, "乙", 50, Career{1}}, {3, "丙", 50, Career{1}}}});
  app().runFrames(21);
  // Of three applicants only the two shown are accepted, which leaves 丙 to move into the first
  // row. The member list is requested once for the whole batch and not once for each person.
  tap("agreeAllBtn");
  app().runFrames(10);
  EXPECT_EQ(server.takeRequestCount(MessageType::LEAGUE_REQUEST_DEAL), 2);
  EXPECT_EQ(server.takeRequestCount(MessageType::LEAGUE_MEMBER_LIST), 1);
  EXPECT_EQ(inRow(0, "nameLabel").text(), "丙");
}

TEST_F(GuildTest, AllApplicantsAreRefusedWithOneTap) {
  openAs(GuildJob::leader, GuildPage::requests);
  app().runFrames(1);
  EXPECT_FALSE(widget("agreeAllBtn").touchable()) << "nobody has applied";
  server.send(MessageType::LEAGUE_REQUEST_LIST, {{{1, "甲", 50, Career{1}}, {2, "乙", 50, Career{1}}}});
  app().runFrames(21);
  tap("refuseAllBtn");
  EXPECT_EQ(server.takeRequestCount(MessageType::LEAGUE_REQUEST_DEAL), 2);
}

TEST_F(GuildTest, OnlyOfficersPollForApplicants) {
  selfInfo().level = 55;
  bus().dispatch(GlobalEventType::playerInfo_selfInfo);
  // Eleven half minutes are five and a half minutes, in which an officer's client asks for the
  // applicants exactly once.
  auto waitAs = [](GuildJob::Job job) {
    selfInfo().updateUniteId(1, job);
    app().runFrames(11 * PlayerInfoTester::HALF_MINUTE_FRAMES);
  };
  waitAs(GuildJob::viceLeader);
  EXPECT_EQ(server.takeRequestCount(MessageType::LEAGUE_REQUEST_LIST), 1);
  server.send(MessageType::LEAGUE_REQUEST_LIST, {{{1, "甲", 50, Career{1}}}});
  app().runFrames(10);
  EXPECT_EQ(redDots().count(PopType::league), 1);
  // Losing the post must also remove the red dot for the applicant already received, as a plain
  // member cannot deal with him.
  waitAs(GuildJob::member);
  EXPECT_EQ(server.takeRequestCount(MessageType::LEAGUE_REQUEST_LIST), 0);
  EXPECT_EQ(redDots().count(PopType::league), 0);
}

TEST_F(GuildTest, EachSkillLevelRaisesTheNextAttributeUntilTheTopLevel) {
  openAs(GuildJob::member, GuildPage::skill);
  server.send(MessageType::LEAGUE_XINFA_INFO, GuildLevel{9});
  EXPECT_EQ(text("valueLabel1"), "80");
  EXPECT_EQ(text("valueLabel2"), "4");
  EXPECT_EQ(text("gainLabel"), "4");
  // At level 1600 nothing is left to buy. The redraw that follows must not bring back the button,
  // the marker or the cost.
  server.send(MessageType::LEAGUE_XINFA_INFO, GuildLevel{1600});
  setJob(GuildJob::member);
  EXPECT_FALSE(widget("upgradeBtn").touchable());
  EXPECT_FALSE(widget("gainMarker").enabled());
  EXPECT_FALSE(widget("cost").enabled());
}

TEST_F(GuildTest, AMemberAsksForOneItemAndNothingIsHandedOutWithoutStock) {
  openAs(GuildJob::leader, GuildPage::wareHouse);
  GuildItemRequestList list{{{STRENGTH_STONE, 1, 0, 500}},
                            {{1, STRENGTH_STONE, "甲"}, {2, STRENGTH_STONE, "乙"}, {SELF, STRENGTH_STONE, "我"}}};
  server.send(MessageType::LEAGUE_ITEM_REQUEST_LIST, list);
  // The repeated message must not count the three applicants twice, or the first row would not
  // fall to 2 below.
  server.send(MessageType::LEAGUE_ITEM_REQUEST_LIST, list);
  // The player had already asked for the stone in row 0. Asking for another item moves that
  // application, so row 0 drops from 3 to 2 and row 1 rises to 1.
  tapInRow(1, "applyBtn");
  EXPECT_EQ(inRow(0, "applicantsLabel").text(), "2");
  EXPECT_EQ(inRow(1, "applicantsLabel").text(), "1");
  tapInRow(2, "applyBtn");  // requires more contribution than the player has earned
  EXPECT_EQ(server.takeRequestCount(MessageType::LEAGUE_ITEM_REQUEST), 1);

  // Only one stone is in stock. Giving it to 甲 uses it up at once on the client, so the second
  // call ends in a tip and sends nothing.
  for (int64_t userId : {1, 2}) LeagueMessageSender::dealWareHouseItem({GuildItemRequestDeal::give, userId, STRENGTH_STONE});
  EXPECT_EQ(takeTip(), texts("LeagueMessageSender.text1"));
  EXPECT_EQ(server.takeRequestCount(MessageType::LEAGUE_ITEM_REQUEST_DEAL), 1);
  EXPECT_EQ(guild.wareHouseLog.at(0).request, "甲");
}

TEST_F(GuildTest, ANewStockKeepsTheApplicants) {
  openAs(GuildJob::leader, GuildPage::wareHouse);
  server.send(MessageType::LEAGUE_ITEM_REQUEST_LIST, {{{STRENGTH_STONE, 1, 0, 500}}, {{1, STRENGTH_STONE, "甲"}}});
  // This message brings a stock of 4 and an empty list of applicants; the empty list must not
  // erase the applicant received before.
  server.send(MessageType::LEAGUE_ITEM_REQUEST_LIST, {{{STRENGTH_STONE, 4, 0, 500}}, {}});
  EXPECT_EQ(inRow(0, "stockLabel").text(), "4");
  EXPECT_EQ(inRow(0, "applicantsLabel").text(), "1");
}

TEST_F(GuildTest, TheReminderCountsOnlyBossesThatCanBeFought) {
  openAs(GuildJob::leader, GuildPage::bosses);
  EXPECT_EQ(logoutReminder().text(), texts("SignOutTipsView.text10", ""));
  // The largest 64-bit number tests the arithmetic: multiplying it by 100 in 64 bits would
  // overflow, yet the row must read 100%.
  server.send(MessageType::CLUBCOPY_BOSS_HP, {{{CopyId::LEAGUEBOSS1, 16120, INT64_MAX}}});
  EXPECT_EQ(inRow(0, "percentLabel").text(), "100%");
  EXPECT_EQ(logoutReminder().text(), "");  // the other boss dungeons need a higher guild level
  tapInRow(0, "resetBtn");
  EXPECT_EQ(takeTip(), texts("LeagueBossItemView.text6"));
  EXPECT_EQ(guild.bossPercent({.copyId = CopyId::LEAGUEBOSS1, .missions = {16111}}), 0);
}

TEST_F(GuildTest, ThePanelInABossDungeonShowsOnlyTheDamageInThisDungeon) {
  globalData.currentCopyId = CopyId::LEAGUEBOSS1;
  scene().add(*make<CopyLeagueBossFollowPanel>());
  server.send(MessageType::CLUBCOPY_HURT, {CopyId::LEAGUEBOSS1, 0, 123'999});
  // Damage in the second dungeon is ignored because currentCopyId names the first. The label shows
  // 123,999 in units of ten thousand, cut to 12.3 and not rounded up to 12.4.
  server.send(MessageType::CLUBCOPY_HURT, {CopyId::LEAGUEBOSS2, 0, 5});
  EXPECT_EQ(text("monster_label"), "12.3万");
}
