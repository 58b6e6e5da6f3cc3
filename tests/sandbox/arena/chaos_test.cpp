// Tests the battle of three against three, and its lobby.

#include "protocol/chaos.h"

#include "data/static/copies/copy_template.h"
#include "protocol/arena.h"
#include "protocol/bonds.h"
#include "protocol/daily.h"
#include "protocol/system.h"
#include "protocol/team.h"
#include "sandbox/arena/match.h"
#include "sandbox/bots/bots.h"
#include "sandbox/team/teams.h"
#include "tests/sandbox/trial_server_test.h"

namespace {

// Adds the steps of the lobby to the trial server: a captain asks a mate for a seat, the mate
// accepts with the same seat, and a player opens the lobby. Each step moves the clock so that the
// request is handled before the next one.
struct ChaosBattle : TrialServerTest {
  void ask(FakePlayer& captain, FakePlayer& mate, int seat) {
    captain.send(MessageType::INVITE_FRIEND_3V3, {mate.id, seat});
    clock.advance(100);
  }
  void sayYes(FakePlayer& mate, FakePlayer& captain, int seat) {
    mate.send(MessageType::INVITE_REQUEST_3V3, {captain.id, SeatAnswer::accept, seat});
    clock.advance(100);
  }
  // TAOYUAN_INFO has to come directly before SELF_INFO_3V3, since this pair is what counts as
  // opening the lobby. Messages received before that are dropped, so a test that reads on
  // afterwards sees only what the opening caused.
  SelfInfo3V3 openLobbyOfThree(FakePlayer& player) {
    player.send(MessageType::TAOYUAN_INFO);
    clock.advance(100);
    player.dropMessages();
    player.send(MessageType::SELF_INFO_3V3);
    return player.expect(MessageType::SELF_INFO_3V3);
  }
};

TEST_F(ChaosBattle, FriendsWhoInviteEachOtherBecomeOneTeam) {
  bo.send(MessageType::INVITE_FRIEND_3V3, {cai.id, 2});
  cai.send(MessageType::INVITE_FRIEND_3V3, {bo.id, 2});
  bo.send(MessageType::BEGIN_MATCH_3V3);
  clock.advance(100);
  // Both invitations are open and bo is already searching when he accepts cai's. That makes cai
  // the captain and has to cancel bo's search.
  bo.send(MessageType::INVITE_REQUEST_3V3, {cai.id, SeatAnswer::accept, 2});
  EXPECT_EQ(cai.expect(MessageType::INVITE_REQUEST_3V3).code, InviteRequest3V3::joined);
  waitForMatch();
  auto& copies = world.feature<sandbox::Copies>();
  EXPECT_FALSE(copies.runOf(*world.player(cai.id))) << "bo has joined cai's team, which has ended the search that bo had started";
  // Only the captain searches; bo is taken along as his mate.
  cai.send(MessageType::BEGIN_MATCH_3V3);
  world.player(bo.id)->hp = 0;
  waitForMatch();
  EXPECT_TRUE(copies.runOf(*world.player(bo.id))) << "a hero who dies during the search fights too";
}

TEST_F(ChaosBattle, ASeasonOfTheBattleOfThreeIsAwardedByThePlacesAtItsEnd) {
  auto win = [&](FakePlayer& player) {
    player.send(MessageType::BEGIN_MATCH_3V3);
    waitForMatch();
    player.receiveMap();
    // The battle needs six players, and bots may arrive later than the player, so a rival from the
    // other side may not exist earlier.
    clock.waitUntil([&] { return runOf(player)->zone.players.size() == 6; });
    auto& hero = *world.player(player.id);
    auto& rival = *std::ranges::find_if(hero.zone->players, [&](auto& each) { return each.second->side != hero.side; })->second;
    // Two hundred reported kills make the hero's side win for certain.
    for (int kill = 0; kill < 200; ++kill) world.callHook(&sandbox::Feature::onPlayerDied, rival, hero);
    EXPECT_EQ(player.expect(MessageType::RESULT_INFO_3V3, 5000).sign, 1);
    waitForExit(player);
    player.receiveMap();
  };
  win(anna);
  anna.send(MessageType::RANK_INFO_3V3, {1, 10});
  // The place is remembered and not assumed to be 1, as others may stand above anna.
  int place = anna.expect(MessageType::RANK_INFO_3V3).own.rank;
  world.removePlayer(*world.player(anna.id));
  clock.skipDays(7);
  clock.advance(1000);
  // Two victories in the new season outdo anna's single one, so places read at her login would
  // differ from those at the season's end.
  for (int victory = 0; victory < 2; ++victory) win(bo);
  FakeClient later{clock, SERVER};
  later.login("anna", anna.id);
  EXPECT_EQ(receiveLetter(later, "三人争霸赛季奖励"), "你参加的三人争霸赛季已经结束，你名列第" + std::to_string(place) + "名。");
}

TEST_F(ChaosBattle, ABattleThatNobodyFinishesCostsNoTry) {
  int tries = openLobbyOfThree(anna).times;
  anna.send(MessageType::BEGIN_MATCH_3V3);
  waitForMatch();
  anna.receiveMap();
  // The try is taken as soon as the battle starts, not when it ends.
  EXPECT_EQ(openLobbyOfThree(anna).times, tries - 1);
  // Anna was the only real player in the battle, so with her gone nobody is left to finish it.
  world.removePlayer(*world.player(anna.id));
  passMinutes(MINUTES_UNTIL_LOST);
  anna.login("anna", anna.id);
  anna.enterMap(-1);
  EXPECT_TRUE(anna.expect(MessageType::SYS_MESS).text.ends_with("本次不计次数"));
  // The try has been given back: with 10 at first, the lobby shows 9 during the battle and 10
  // again afterwards.
  EXPECT_EQ(openLobbyOfThree(anna).times, tries);
}

TEST_F(ChaosBattle, FriendsOfOneTeamStandOnOneSideOfTheBattle) {
  bo.send(MessageType::INVITE_FRIEND_3V3, {cai.id, 2});
  clock.advance(100);
  cai.send(MessageType::INVITE_REQUEST_3V3, {bo.id, SeatAnswer::accept, 2});
  // Bo searches as captain and brings cai along; anna searches alone. Bots fill the remaining
  // three places.
  for (auto* player : {&anna, &bo}) player->send(MessageType::BEGIN_MATCH_3V3);
  waitForMatch();
  for (auto* player : {&anna, &bo, &cai}) player->receiveMap();
  ASSERT_TRUE(runOf(anna));
  ASSERT_EQ(runOf(anna), runOf(bo));
  ASSERT_EQ(runOf(bo), runOf(cai));
  EXPECT_EQ(runOf(anna)->zone.players.size(), 6u);
  // Lets the battle run past its full time, so that it ends with a result without any fighting.
  passMinutes(runOf(anna)->copy.copyTime / 60 + 1);
  auto result = [](FakePlayer& player) { return player.expect(MessageType::RESULT_INFO_3V3).sign; };
  // Opposite sides get different signs, so anna must differ from bo while cai, who fought beside
  // him, must have the same sign.
  int hers = result(anna), his = result(bo);
  EXPECT_NE(hers, his);
  EXPECT_EQ(result(cai), his);

  for (auto* player : {&cai, &bo}) {  // back in the lobby, they are still one team without a new invitation
    player->receiveMap();
    openLobbyOfThree(*player);
  }
  // Cai opened the lobby first, so this call to seat 2 was caused by bo's return and not by a new
  // invitation.
  EXPECT_EQ(cai.expect(MessageType::INVITE_REQUEST_3V3).seat, 2);
  EXPECT_EQ(openLobbyOfThree(cai).myPos, 2);
}

TEST_F(ChaosBattle, TeamMatesWhoSearchWithoutALobbyStandOnOneSide) {
  FakePlayer dan{clock, "dan", "小丹", MAN, SERVER}, eve{clock, "eve", "小夜", WOMAN, SERVER}, fay{clock, "fay", "小菲", WOMAN, SERVER};
  // These three are united as an ordinary team, and no invitation to the lobby is ever sent.
  for (auto* mate : {&cai, &eve}) world.feature<sandbox::Teams>().unite(anna.id, mate->id);
  // The three strangers search first and the mates last, 50 ms apart, so the order of arrival must
  // not decide who stands together. Six real players leave no place for bots.
  for (auto* player : {&bo, &dan, &fay, &anna, &cai, &eve}) {
    player->send(MessageType::BEGIN_MATCH_3V3);
    clock.advance(50);
  }
  waitForMatch();
  EXPECT_EQ(runOf(bo)->members.size(), 6u);
  for (auto* mate : {&cai, &eve}) EXPECT_EQ(world.player(anna.id)->side, world.player(mate->id)->side);
}

TEST_F(ChaosBattle, TwoMatesDoNotPushOutALobbyOfThree) {
  FakePlayer dan{clock, "dan", "小丹", MAN, SERVER}, eve{clock, "eve", "小夜", WOMAN, SERVER}, fay{clock, "fay", "小菲", WOMAN, SERVER};
  ask(anna, bo, 2);
  sayYes(bo, anna, 2);
  ask(anna, cai, 3);
  sayYes(cai, anna, 3);
  world.feature<sandbox::Teams>().unite(eve.id, fay.id);
  // Dan comes first, then anna with her lobby of three, then the two mates: 1 + 3 + 2 = 6. This
  // fits only if the lobby fills one side and dan joins eve and fay on the other.
  for (auto* player : {&dan, &anna, &eve, &fay}) {
    player->send(MessageType::BEGIN_MATCH_3V3);
    clock.advance(50);
  }
  waitForMatch();
  // Six members in dan's run mean that all six real players got in and none was left searching.
  EXPECT_EQ(runOf(dan)->members.size(), 6u);
}

TEST_F(ChaosBattle, ATeamMateInSomebodyElsesLobbyIsNoEnemy) {
  world.feature<sandbox::Teams>().unite(anna.id, cai.id);
  ask(bo, cai, 2);
  sayYes(cai, bo, 2);
  // Cai does not search; bo takes him along. Anna is tied to cai by the ordinary team only, and
  // the three together just fill one side.
  for (auto* player : {&anna, &bo}) player->send(MessageType::BEGIN_MATCH_3V3);
  waitForMatch();
  EXPECT_EQ(world.player(anna.id)->side, world.player(cai.id)->side);
}

TEST_F(ChaosBattle, ALostConnectionCostsNobodyTheSeatInTheLobby) {
  ask(anna, bo, 2);
  sayYes(bo, anna, 2);
  ask(anna, cai, 3);
  sayYes(cai, anna, 3);
  for (auto* player : {&anna, &bo, &cai}) openLobbyOfThree(*player);
  // The cut hits a mate, then the captain, then everybody at once, because each case could lose
  // the seats in a different way.
  for (const std::vector<FakePlayer*>& cut : {std::vector{&bo}, {&anna}, {&cai, &anna, &bo}}) {
    reconnect(cut);
    // Bo opens the lobby before the captain does, so a mate's seat must survive the time in which
    // the captain is not there.
    for (auto* player : {&bo, &anna, &cai}) openLobbyOfThree(*player);
    EXPECT_EQ(std::pair(openLobbyOfThree(bo).myPos, openLobbyOfThree(cai).myPos), std::pair(2, 3)) << cut.size();
  }
}

TEST_F(ChaosBattle, AMateWhoSearchesAloneIsNotCalledBackToTheCaptainsTeam) {
  ask(bo, cai, 2);
  sayYes(cai, bo, 2);
  for (auto* player : {&bo, &cai}) openLobbyOfThree(*player);
  reconnect({&bo, &cai});
  // Cai returns before his captain and starts a search of his own. Joining a team ends a running
  // search, so a call back to bo's team when bo opens the lobby would cost cai his fight.
  openLobbyOfThree(cai);
  cai.send(MessageType::BEGIN_MATCH_3V3);
  clock.advance(2000);
  openLobbyOfThree(bo);
  waitForMatch();
  EXPECT_TRUE(runOf(cai));
}

TEST_F(ChaosBattle, AnInvitationDoesNotTakeTheSeatOfAMateWhoHasReturned) {
  ask(bo, cai, 2);
  sayYes(cai, bo, 2);
  openLobbyOfThree(bo);
  // The seat is offered to somebody else, to cai again, and to cai under another number. In all
  // three cases cai must keep seat 2, both after the invitation and after it is accepted.
  for (auto [asked, seat] : {std::pair{&anna, 2}, {&cai, 2}, {&cai, 3}}) {
    reconnect({&cai});
    ask(bo, *asked, seat);
    EXPECT_EQ(openLobbyOfThree(cai).myPos, 2);
    bo.dropMessages();
    sayYes(*asked, bo, seat);
    EXPECT_FALSE(bo.receive(MessageType::INVITE_ERROR_3V3, 100)) << "no refusal is reported";
    EXPECT_EQ(openLobbyOfThree(cai).myPos, 2);
  }
}

TEST_F(ChaosBattle, TheBattleOfThreeDoesNotCallPlayersWithoutTriesLeft) {
  constexpr int TRIES = 10, ICON = ActivityIconList::PVP33;
  // The icon is shown only during the hours of the battle, so the test starts when they begin.
  advanceTo(sandbox::hoursOf(ICON).fromSecondOfDay);
  std::set<int> gone;
  for (int fight = 1; fight <= TRIES; ++fight) {
    // Checked before each fight: as long as a try is left, the icon must not have been taken away.
    EXPECT_FALSE(gone.contains(ICON)) << fight;
    bo.send(MessageType::BEGIN_MATCH_3V3);
    waitForMatch();
    bo.send(MessageType::QUIT_COPY);
    bo.receiveMap();
    while (auto event = bo.receive(MessageType::BROADCAST_QUIT_MAP)) gone.insert(event->iconId);
  }
  // The tenth fight has used the last try, and only then is the icon removed.
  EXPECT_TRUE(gone.contains(ICON));
}

TEST_F(ChaosBattle, APlayerWithoutTriesLeftNeitherLeadsATeamNorIsTakenAlong) {
  constexpr int TRIES = 10;
  // Plays one battle that everybody leaves at once and then opens the lobby for all. Each player
  // who took part has one try less.
  auto fight = [&](FakePlayer& captain, std::vector<FakePlayer*> mates) {
    captain.send(MessageType::BEGIN_MATCH_3V3);
    waitForMatch();
    mates.push_back(&captain);
    for (auto* player : mates) {
      player->receiveMap();
      player->send(MessageType::QUIT_COPY);
      player->receiveMap();
    }
    for (auto* player : mates) openLobbyOfThree(*player);
  };
  // Bo fights once without cai, which leaves him 9 tries against cai's 10, so the captain runs out
  // first.
  fight(bo, {});
  ask(bo, cai, 2);
  sayYes(cai, bo, 2);
  // Nine battles together bring bo from 9 to 0 and cai from 10 to 1.
  for (int tries = TRIES - 1; tries > 0; --tries) {
    EXPECT_EQ(openLobbyOfThree(cai).others.size(), 1u);
    fight(bo, {&cai});
  }
  EXPECT_TRUE(openLobbyOfThree(cai).others.empty()) << "the captain has no tries left";
  // Cai's last try is spent under another captain. With 0 left he must vanish from anna's lobby,
  // although she still has tries.
  ask(anna, cai, 2);
  sayYes(cai, anna, 2);
  fight(anna, {&cai});
  EXPECT_EQ(openLobbyOfThree(cai).times, 0);
  EXPECT_TRUE(openLobbyOfThree(anna).others.empty());
}

TEST_F(ChaosBattle, BothSidesOfABattleOfThreeAreAboutEquallyStrong) {
  // Bots are drawn anew for each battle, so one balanced battle would prove little; five are
  // checked.
  for (int day = 0; day < 5; ++day) {
    openLobbyOfThree(anna);
    anna.send(MessageType::BEGIN_MATCH_3V3);
    waitForMatch();
    anna.receiveMap();
    std::map<int, int> strengths;
    // Adds up the combat power of each side; the sides are numbered 1 and 2.
    for (auto& [id, one] : runOf(anna)->zone.players) strengths[one->side] += world.powers(one->hero).combat();
    // Allows a difference of about 8 percent: 1050 against 1000 passes, 1100 against 1000 does
    // not.
    EXPECT_NEAR(1.0 * strengths[1] / strengths[2], 1, 0.08);
    anna.send(MessageType::QUIT_COPY);
    anna.receiveMap();
  }
}

TEST_F(ChaosBattle, CombatPowerIsLentOnlyToAnOpenLobbyAlsoOnASlowLine) {
  anna.send(MessageType::TAOYUAN_INFO);
  anna.send(MessageType::ARENA_RANK, {ArenaKind::honour});  // precedes SELF_INFO_3V3 after a login
  anna.send(MessageType::SELF_INFO_3V3);
  clock.advance(100);
  // Another request came between the two, so this was not an opened lobby and no power is lent,
  // although all three arrived together.
  EXPECT_EQ(world.player(anna.id)->lentCombat, 0);
  anna.send(MessageType::TAOYUAN_INFO);
  // Five seconds pass between the two requests with nothing else in between. The order decides,
  // not the time.
  clock.advance(5000);
  anna.send(MessageType::SELF_INFO_3V3);
  clock.advance(100);
  EXPECT_GT(world.player(anna.id)->lentCombat, 0);
}

TEST_F(ChaosBattle, AFriendWhoLogsOutDoesNotLowerTheCombatPowerShownInTheLobby) {
  world.feature<sandbox::Teams>().unite(anna.id, bo.id);
  openLobbyOfThree(anna);
  anna.dropMessages();
  world.removePlayer(*world.player(bo.id));
  // Compares two truths for each member: anna must show more than 100,000 thanks to the lent
  // power, and everybody else must not.
  for (auto& member : anna.expect(MessageType::TEAM_UPDATE).members) EXPECT_EQ(member.combat > 100'000, member.userId == anna.id);
}

}  // namespace
