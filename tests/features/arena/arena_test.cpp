// Cases that the end-to-end test cannot produce: server answers that never come, come twice, or name something that does not exist.

#include "core/events/copies.h"
#include "core/events/guide.h"
#include "core/events/scene.h"
#include "core/global_data.h"
#include "core/markup.h"
#include "data/model/arena/arena_info.h"
#include "data/model/copies/copy_info.h"
#include "data/model/people/friend_list.h"
#include "data/model/people/oath_info.h"
#include "data/model/server_clock.h"
#include "data/model/system_date_info.h"
#include "data/static/copies/copy_id.h"
#include "data/static/table/table_loader.h"
#include "features/arena/arena_parts.h"
#include "features/arena/contest.h"
#include "features/arena/install.h"
#include "features/arena/race.h"
#include "hud/copies/team_seats.h"
#include "protocol/chaos.h"
#include "protocol/duel.h"
#include "protocol/friends.h"
#include "protocol/posts.h"
#include "tests/support/fake_server.h"
#include "tests/support/models.h"
#include "tests/support/screen_test.h"
#include "tests/support/tip_capture.h"
#include "ui/kit/windows/ui_panel_container.h"
#include "ui/panel_tab.h"
#include "world/install.h"
#include "world/objects/scene_info.h"

namespace {

// A fixed time for the client's clock, so that the waits below can be given as seconds from it.
constexpr int NOW = 1'700'000'000 - 4 * 3600;
constexpr auto HONOUR = ArenaKind::honour;

struct ArenaTest : ScreenTest {
  ArenaTest() : ScreenTest({installWorld, installArena}) {
    loadTables();
    selfInfo().userId = 1;
    selfInfo().setCareer(Career{1});
    models::systemDateInfo->syncSystemDate(NOW);
  }
  // Opens the page and plays the server's answers: own rank 90 and two opponents, ranked 7 and 8.
  // The page's own requests for ARENA_INFO are dropped at the end, so a test that counts them sees
  // only later ones.
  void openLobby(int tries, int nextTryIn = 0) {
    openPage(PanelTab::arena);
    server.send(MessageType::ARENA_INFO, {.kind = HONOUR, .rank = 90, .times = tries, .cdTime = ServerTime{NOW + nextTryIn}});
    server.send(MessageType::ARENA_RANK, {HONOUR, {{.rank = 7}, {.rank = 8}}});
    server.dropRequests(MessageType::ARENA_INFO);
  }
  // Ends with the request for a fight against rank 7 sent but not answered; the test decides what
  // the server does next.
  void challenge() {
    openLobby(5);
    tap("item2");
    tap("fightBtn");
  }

  FakeServer server;
};

TEST_F(ArenaTest, TheWaitForAPostCannotBeSkippedBeforeItIsKnown) {
  openPage(PanelTab::shenbang);
  EXPECT_FALSE(widget("speed_btn").touchable());
}

TEST_F(ArenaTest, TheLossOfAPostIsToldByName) {
  TipCapture tips;
  // The braces in the name are markup characters, so the tip must show them escaped and not
  // interpret them.
  server.send(MessageType::DREVORANK_CHANGE, {1, "{青禾}"});
  EXPECT_EQ(tips.take(), "你在魔榜的神职被" + escapeMarkup("{青禾}") + "夺走了");
}

TEST_F(ArenaTest, TheResultOfAFightForAPostIsReadBeforeTheNextDialog) {
  constexpr int MAYOR = 100101;
  server.send(MessageType::DV_RESULT, {true, 1});
  layers().showNpcPanel(MAYOR);
  EXPECT_TRUE(has("npcName_field"));
  // The dialog has opened, but the result must still be the top window.
  EXPECT_TRUE(globalManager.uiClickContainer->top()->find("successView"));
}

TEST_F(ArenaTest, TipsComeBackWhenAChallengeIsNotAnswered) {
  challenge();
  EXPECT_EQ(server.takeRequest(MessageType::ARENA_FIGHT)->rank, 7);
  EXPECT_FALSE(globalData.isShowQuickTip);
  // The tips are switched off for the fight. If no answer comes, they must return by themselves,
  // and the lobby asks for its data once more.
  runSeconds(11);
  EXPECT_TRUE(globalData.isShowQuickTip);
  EXPECT_EQ(server.takeRequestCount(MessageType::ARENA_INFO), 1);
}

TEST_F(ArenaTest, AChangeOfTheMapEndsTheReplay) {
  selfOnMap() = make<SelfScenePlayerInfo>();
  challenge();
  // The second answer must not start another replay, so there are still just two fighters on the
  // map.
  for (int twice = 0; twice < 2; ++twice) server.send(MessageType::ARENA_FIGHT, {.kind = HONOUR, .rank = 7});
  EXPECT_TRUE(sceneInfo().playArenaMovie);
  EXPECT_EQ(sceneInfo().scenePlayerList.getNearlyPlayerList().size(), 2u);
  // Imitates a change of the map in the middle of the replay: the player's own figure goes first,
  // then everything else in the scene.
  selfOnMap()->dispose();
  sceneInfo().clear();
  runSeconds(10);
  // The time that has passed would let a forgotten timer of the replay act on the cleared map.
  // What the replay had hidden must be back as well.
  EXPECT_FALSE(sceneInfo().playArenaMovie);
  EXPECT_FALSE(has("btnSkip"));
  EXPECT_FALSE(has("rankDesLabel"));
  EXPECT_TRUE(globalData.isShowQuickTip);
  EXPECT_TRUE(layers().fixUIContainer->onScene());
}

TEST_F(ArenaTest, TheReplayShowsHowCloseTheFightWas) {
  // Index 0 is the player's side and index 1 the opponent's, so "winner" can be used to look up
  // the figure and 1 - winner gives the loser.
  constexpr int FIGHTERS[] = {-111, -222}, WINNERS_LIFE = 1000;
  struct Case {
    int ownCombat, opponentsCombat, winner, minLife, maxLife;
  };
  selfOnMap() = make<SelfScenePlayerInfo>();
  // The more even the fight, the less life the winner keeps: 2000 against 1000 leaves 35 to 40
  // percent, 1000 against 1000 only 16 to 20.
  for (auto [own, opponents, winner, minLife, maxLife] : {Case{2000, 1000, 0, 35, 40}, {1000, 1000, 0, 16, 20}, {1000, 1200, 1, 20, 26}}) {
    // Has to come before the combat values are set, because it loads the ranking that they are
    // written into.
    challenge();
    selfInfo().combat = own;
    models::arenaInfo->rankData[0].playerInfo->combat = opponents;
    server.send(MessageType::ARENA_FIGHT, {HONOUR, winner == 0 ? ArenaFight::won : ArenaFight::lost, 7});
    while (!has("rankDesLabel")) runSeconds(1);
    auto lifeLeft = [](int id) { return 100 * sceneInfo().scenePlayerList.getPlayer(id)->getCurrentHp() / WINNERS_LIFE; };
    EXPECT_EQ(lifeLeft(FIGHTERS[1 - winner]), 0);
    EXPECT_GE(lifeLeft(FIGHTERS[winner]), minLife);
    EXPECT_LE(lifeLeft(FIGHTERS[winner]), maxLife);
    // Closes the result so that the next pass can open the lobby again.
    tap("quitBtn");
  }
}

TEST_F(ArenaTest, TheTutorialsChallengeShowsTheNewRank) {
  openLobby(5);
  // The tutorial chooses the opponent itself, here the one ranked 8, so no item is tapped before
  // the fight.
  bus().dispatch(GlobalEventType::newly_arenaSelect);
  tap("fightBtn");
  EXPECT_EQ(server.takeRequest(MessageType::ARENA_FIGHT)->rank, 8);
  EXPECT_FALSE(has("refreshBtn"));
  server.send(MessageType::ARENA_FIGHT, {.kind = HONOUR, .rank = 8});
  // The answer to the fight makes the page ask for its data once; the label changes from 90 to 8
  // with the reply to that.
  EXPECT_EQ(server.takeRequestCount(MessageType::ARENA_INFO), 1);
  server.send(MessageType::ARENA_INFO, {.kind = HONOUR, .rank = 8});
  EXPECT_EQ(text("rankLabel"), "8");
}

TEST_F(ArenaTest, AnAttemptGainedInTheLobbyStartsTheNextWait) {
  // Two attempts, and the next one is due in 2 seconds.
  openLobby(2, 2);
  // No message comes during these 3 seconds, so the client itself must count the third attempt and
  // set the next wait, which is more than 350 seconds long.
  runSeconds(3);
  EXPECT_EQ(models::arenaInfo->times, 3);
  EXPECT_GT(models::arenaInfo->cdTime, serverTime() + 350);
}

TEST_F(ArenaTest, ARaceSearchStaysWhenOtherPopUpsCloseAndEndsWithTheRace) {
  bus().dispatch(GlobalEventType::copy_raceMatching, CopyId::HUA_LINGJING);
  serverSocket().deliver(MessageType::SANDA_MATCHING, "");
  // Closes other pop-ups, but the search must stay open and go on counting.
  bus().dispatch(GlobalEventType::scene_closeOtherPanel);
  EXPECT_EQ(text("timeLabel"), "59秒");
  runSeconds(62);  // the race has closed, which the client checks once a minute
  EXPECT_FALSE(has("canelBtn"));
  // The search must also be cancelled at the server, and only once.
  EXPECT_EQ(server.takeRequestCount(MessageType::SANDA_CANEL_MATCH), 1);
}

TEST_F(ArenaTest, AContestSearchIsCancelledWhenTheMapChanges) {
  openPage(PanelTab::starcraft);
  server.send(MessageType::STARCRAFT_MATCHING, {StarcraftMatching::searching, 0});
  EXPECT_TRUE(has("canelBtn"));
  // No cancel button is tapped here; the change of the map alone has to close the search and tell
  // the server.
  layers().changeScene();
  sceneInfo().clear();
  EXPECT_FALSE(has("canelBtn"));
  EXPECT_EQ(server.takeRequestCount(MessageType::STARCRAFT_QUIT_MATCH), 1);
}

TEST_F(ArenaTest, ASearchStartedByTheServerDoesNotEndAutoFight) {
  // Takes the place of the automatic fight: it hunts until it hears the event that stops it.
  struct Hunter : Owner {
    void stop() { hunts = false; }
    bool hunts = true;
  } hunter;
  bus().addEventListener(GlobalEventType::scene_stopAfk, &Hunter::stop, &hunter);
  openPage(PanelTab::starcraft);  // closing this page must not cancel the search
  // The player has not asked for a race, so this answer starts the search from the server's side.
  serverSocket().deliver(MessageType::SANDA_MATCHING, "");
  globalManager.uiPanelContainer->close();
  app().runFrames(2);
  EXPECT_TRUE(has("canelBtn"));
  EXPECT_TRUE(hunter.hunts);
}

TEST_F(ArenaTest, ALateAnswerDoesNotReopenACancelledSearch) {
  for (int time = 0; time < 2; ++time) {
    bus().dispatch(GlobalEventType::copy_raceMatching, CopyId::HUA_LINGJING);
    tap("canelBtn");
  }
  // Two searches were cancelled before their answers came, so two answers are owed and both must
  // be ignored.
  for (int time = 0; time < 2; ++time) serverSocket().deliver(MessageType::SANDA_MATCHING, "");
  EXPECT_FALSE(has("canelBtn"));
  bus().dispatch(GlobalEventType::copy_raceMatching, CopyId::HUA_LINGJING);
  tap("canelBtn");
  // After this wait the third search's answer is no longer expected, so the next message counts as
  // a new search.
  runSeconds(31);
  serverSocket().deliver(MessageType::SANDA_MATCHING, "");
  EXPECT_TRUE(has("canelBtn")) << "the server has started this search";
  tap("canelBtn");
  server.send(MessageType::STARCRAFT_MATCHING, {StarcraftMatching::searching, 0});
  // Nothing has been tapped since the message, so the client must have sent the request to quit by
  // itself.
  EXPECT_EQ(server.takeRequestCount(MessageType::STARCRAFT_QUIT_MATCH), 1);

  openPage(PanelTab::starcraft);
  // The first tap gets no answer, and the second one, 30 frames later, must not send another
  // request.
  for (int time = 0; time < 2; ++time) {
    tap("matchBtn");
    app().runFrames(30);
  }
  EXPECT_EQ(server.takeRequestCount(MessageType::STARCRAFT_MATCHING), 1);
}

TEST_F(ArenaTest, LateAnswersDoNotChangeTheCaptainsSearch) {
  globalData.eventsAlwaysOpen = true;
  selfInfo().combat = 100000;
  openPage(PanelTab::chaos);
  server.send(MessageType::SELF_INFO_3V3, {.myPos = TeamSeats::CAPTAIN, .times = 5});
  // Delivers one answer and returns whether the search is still shown.
  auto answer = [&](ServerMessage<Result3V3> type) {
    server.send(type, {Result3V3::done});
    return has("canelBtn");
  };
  tap("matchBtn");
  tap("canelBtn");
  // Both answers belong to the search that was cancelled before they came, so neither may bring it
  // back.
  EXPECT_FALSE(answer(MessageType::BEGIN_MATCH_3V3));
  EXPECT_FALSE(answer(MessageType::QUIT_MATCH_3V3));
  tap("matchBtn");
  tap("canelBtn");
  tap("matchBtn");
  // In order, these answer the first start, its cancellation and the second start, so the current
  // search must survive each of them.
  for (auto type : {MessageType::BEGIN_MATCH_3V3, MessageType::QUIT_MATCH_3V3, MessageType::BEGIN_MATCH_3V3}) EXPECT_TRUE(answer(type));
  // The player has cancelled nothing that is still unanswered, so this one ends the search.
  EXPECT_FALSE(answer(MessageType::QUIT_MATCH_3V3)) << "a friend has cancelled it";
}

TEST_F(ArenaTest, ARefusedDuelEndsItsSearch) {
  openPage(PanelTab::zhanXian);
  server.send(MessageType::ZX_INFO, {.time = 1, .duan = 99});
  tap("fightBtn");
  server.send(MessageType::ZX_MATCH_BEGIN, {ZxMatchBegin::searching});
  EXPECT_TRUE(has("canelBtn"));
  // The refusal arrives twice, but the server may be told only once that the search is over.
  for (int twice = 0; twice < 2; ++twice) server.send(MessageType::ZX_MATCH_BEGIN, {ZxMatchBegin::Code{5}});
  EXPECT_FALSE(has("canelBtn"));
  EXPECT_EQ(server.takeRequestCount(MessageType::ZX_MATCH_QUIT), 1);

  server.send(MessageType::ZX_MATCH_BEGIN, {ZxMatchBegin::searching});
  // The escape key must close a search just as a refusal does.
  finger.pressKey("escape");
  EXPECT_FALSE(has("canelBtn"));
}

TEST_F(ArenaTest, JoiningATeamCancelsTheSearchForADuel) {
  openPage(PanelTab::zhanXian);
  server.send(MessageType::ZX_INFO, {.time = 1});
  tap("fightBtn");
  // The server confirms a seat in a team while the search for a duel is still running, so the
  // search must close and the server be told.
  server.send(MessageType::INVITE_REQUEST_3V3, {InviteRequest3V3::joined, 2});
  app().runFrames(2);
  EXPECT_FALSE(has("canelBtn"));
  EXPECT_EQ(server.takeRequestCount(MessageType::ZX_MATCH_QUIT), 1);
}

TEST_F(ArenaTest, OnlyATeamEndsAutoFightInTheLobby) {
  struct Stops : Owner {
    int count = 0;
    Stops() { bus().addEventListener(GlobalEventType::scene_stopAfk, &Stops::add, this); }
    void add() { ++count; }
  } stops;
  openPage(PanelTab::chaos);
  server.send(MessageType::SELF_INFO_3V3, {.myPos = TeamSeats::CAPTAIN});
  EXPECT_EQ(stops.count, 0) << "the player has only opened the lobby";
  // The second message adds a team mate, and only this stops the automatic fight.
  server.send(MessageType::SELF_INFO_3V3, {.myPos = TeamSeats::CAPTAIN, .others = {{9, 2, "mate", Career{1}, {}, 0, 99, 0}}});
  EXPECT_EQ(stops.count, 1);
}

TEST_F(ArenaTest, SwornBrothersGetTheFreeSeats) {
  selfInfo().combat = 100000;
  models::oathInfo->oathPosition = 1;
  FriendGetList friends;
  // Both are sworn brothers and also friends who are online, so either of them could be invited.
  for (int64_t id : {2, 3}) {
    models::oathInfo->playerInfoList.push_back({.userId = id, .online = 1, .nick = "brother"});
    auto& brother = friends.friends.emplace_back();
    brother.userId = id;
    brother.level = 60;
    brother.state = FriendRecord::isFriend;
  }
  models::friendList->loadData(friends);
  openPage(PanelTab::chaos);
  // Puts the given player on seat 2 and returns the invitation that the button sends. The second
  // entry has seat 7, which the team does not have, so it must not take up a free seat. If no
  // request was sent, the offer is empty and its user is 0.
  auto inviteBeside = [this](int64_t seated) {
    server.send(MessageType::SELF_INFO_3V3,
                {.others = {{seated, 2, "mate", Career{1}, {}, 0, 99, 0}, {8, 7, "nowhere", Career{1}, {}, 0, 1, 0}}});
    tap("brothersBtn");
    return server.takeRequest(MessageType::INVITE_FRIEND_3V3).value_or(SeatOffer{});
  };
  EXPECT_EQ(inviteBeside(9).userId, 0);  // one free seat for two friends: nobody is invited, because the player has to choose
  // Brother 2 already sits in the team, so one brother and one free seat remain, and number 3 is
  // invited to seat 3 without a question.
  auto invitation = inviteBeside(2);
  EXPECT_EQ(std::pair(invitation.userId, invitation.seat), std::pair(int64_t{3}, 3));
}

TEST_F(ArenaTest, AcceptingAnInvitationLeavesTheCurrentTeamFirst) {
  openPage(PanelTab::chaos);
  server.send(MessageType::SELF_INFO_3V3, {.others = {{9, 2, "mate", Career{1}, {}, 0, 99, 0}}});
  // Accepts the invitation itself; because the player is already in a team, a second question
  // follows.
  auto accept = [&] {
    server.send(MessageType::INVITE_FRIEND_3V3, {8, 3, "other"});
    tap("nomalBtn1");
  };
  accept();
  // Nothing may be sent until the second question has been answered.
  EXPECT_EQ(server.takeRequestCount(MessageType::INVITE_REQUEST_3V3), 0);
  tap("nomalBtn2");
  EXPECT_EQ(server.takeRequest(MessageType::INVITE_REQUEST_3V3)->answer, SeatAnswer::refuse) << "the inviter is waiting for an answer";
  accept();
  tap("nomalBtn1");
  EXPECT_EQ(server.takeRequestCount(MessageType::QUIT_TEAM_3V3), 1);
  EXPECT_EQ(server.takeRequest(MessageType::INVITE_REQUEST_3V3)->inviterId, 8);
}

TEST_F(ArenaTest, JoiningATeamEndsAWalkToAnotherMap) {
  // A map other than 0 means that a walk is under way; joining has to reset it.
  selfInfo().errand.mapId = 2;
  server.send(MessageType::INVITE_REQUEST_3V3, {.code = InviteRequest3V3::joined});
  EXPECT_EQ(selfInfo().errand.mapId, 0) << "a dialogue at its end would close the lobby";
}

TEST_F(ArenaTest, AnInvitationIsAnsweredEvenIfTheCurrentTeamEndsMeanwhile) {
  for (auto [button, answer] : {std::pair{"nomalBtn1", SeatAnswer::accept}, {"nomalBtn2", SeatAnswer::refuse}}) {
    openPage(PanelTab::chaos);
    server.send(MessageType::SELF_INFO_3V3, {.myPos = 2, .others = {{9, TeamSeats::CAPTAIN, "mate", Career{1}, {}, 0, 99, 0}}});
    server.send(MessageType::INVITE_FRIEND_3V3, {8, 3, "other"});
    tap("nomalBtn1");
    // The captain leaves while the second question is still open. Its buttons must go on working,
    // because the inviter still waits for an answer.
    server.send(MessageType::QUIT_TEAM_3V3, {TeamSeats::CAPTAIN});
    tap(button);
    // A missing request becomes an empty answer here, so the check fails and does not read a value
    // that is not there.
    EXPECT_EQ(server.takeRequest(MessageType::INVITE_REQUEST_3V3).value_or(SeatAnswer{}).answer, answer);
  }
}

// The message holds only the new score, so the old one is worked out: a win adds 100 and a loss
// takes 100 off. With the type set, a win shows the same score against the old and the new limit,
// 300 and 600. A loss without it costs nothing, so 400 stays 400.
TEST_F(ArenaTest, TheChaosResultTellsTheScoreBeforeAndAfter) {
  for (auto [won, atTop, score, expected] : {std::tuple{true, true, 300, "300/300 → 300/600"},
                                             {true, false, 400, "300/600 → 400/600"},
                                             {false, true, 500, "600/600 → 500/600"},
                                             {false, false, 400, "400/600 → 400/600"}}) {
    server.send(MessageType::RESULT_INFO_3V3, {.sign = won, .type = atTop, .duan = 2, .score = score});
    EXPECT_EQ(text("scoreLabel"), expected);
    tap("quitBtn");
  }
}

TEST_F(ArenaTest, ASingleContestRecordOnlyUpdatesAListedPlayer) {
  using enum StarcraftItemInfo::State;
  server.send(MessageType::STARCRAFT_INFO, {9, {{1, 1, present, 300, 1, "a"}, {2, 0, present, 200, 1, "b"}, {3, 5, present, 200, 1, "c"}}});
  // A list with a single player is an update, not a new list: it raises b to the 300 of a, and b
  // moves to the front.
  server.send(MessageType::STARCRAFT_INFO, {9, {{2, 2, present, 300, 1, "b"}}});
  // This player is not in the list, so the record is dropped, although 900 would put it first.
  server.send(MessageType::STARCRAFT_INFO, {9, {{4, 2, present, 900, 1, "d"}}});
  std::string order;
  for (auto& player : models::starcraftCopyInfo->infoList) order += player.nick;
  EXPECT_EQ(order, "bac");
}

// Adds only the race to the game and opens no page, so these checks look at models and events.
struct RaceTest : ModelTest {
  FakeServer server;
  RaceTest() { addRace(game); }
};

TEST_F(RaceTest, HasItsOwnRankingAndReward) {
  // Must be registered before the messages are sent, or the event that follows the award is
  // missed.
  recordEvent(bus(), GlobalEventType::copy_result, "result");
  auto& race = models::copyInfo->copySanDaInfo;
  models::copyInfo->enter({CopyId::HUA_LINGJING, 1, 1});
  server.send(MessageType::SANDA_COPY_INFO, {2, ServerTime{99}, {{7, 1, "Ann", 5'000'000'000}}});
  server.send(MessageType::SANDA_AWARD, {{{5, 2}}});
  EXPECT_EQ(takeRecorded(), "result 93400");
  EXPECT_EQ(race.copyId, CopyId::HUA_LINGJING);
  // The value is above 4,294,967,295, so it would be cut off in a 32-bit number anywhere on its
  // way.
  EXPECT_EQ(race.heartList.at(0).heartHp, 5'000'000'000);
}

TEST(ArenaAwards, EachArenaHasItsOwnRankLimits) {
  // The two arenas part at place 400, which is row 5 for honour but still row 4 for prestige.
  // Place 0 means no rank and gives row 0.
  for (auto [place, honour, prestige] : {std::tuple{0, 0, 0}, {1, 1, 1}, {10, 2, 2}, {11, 3, 3}, {300, 4, 4}, {400, 5, 4}, {501, 5, 5}}) {
    EXPECT_EQ(ArenaInfo::awardRow(HONOUR, place), honour) << place;
    EXPECT_EQ(ArenaInfo::awardRow(ArenaKind::prestige, place), prestige) << place;
  }
}

}  // namespace
