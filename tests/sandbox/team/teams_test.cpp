// Tests teams and their votes on whether to enter a dungeon.

#include "sandbox/team/teams.h"

#include "data/static/people/channel_type.h"
#include "protocol/chat.h"
#include "protocol/copies.h"
#include "protocol/copy_vote.h"
#include "protocol/system.h"
#include "protocol/team.h"
#include "sandbox/friends/friends.h"
#include "sandbox/map/travel.h"
#include "tests/sandbox/small_world_test.h"
#include "tests/sandbox/trial_server_test.h"

namespace {

// Bo is asked by anna, who then vanishes, and afterwards by cai. Bo's consent must count for cai's
// vote, which works only if anna's vote no longer stands in the way.
TEST_F(TrialServerTest, AVoteEndsWhenTheLeaderWhoStartedItLosesTheConnection) {
  auto& teams = world.feature<sandbox::Teams>();
  auto ask = [&](FakePlayer& leader) {
    teams.unite(leader.id, bo.id);
    leader.send(MessageType::COPY_ENTER_APPLY, {CopyId::DEFENED});
    clock.advance(100);
  };
  ask(anna);
  world.removePlayer(*world.player(anna.id));
  ask(cai);
  bo.send(MessageType::COPY_ENTER_AGREE, {CopyVote::agrees, CopyId::DEFENED, 1});
  clock.advance(100);
  // A run exists for cai only if the vote succeeded and the dungeon was entered.
  EXPECT_TRUE(world.feature<sandbox::Copies>().runOf(*world.player(cai.id)));
}

// Bo agrees and cai stays silent. Whichever client refuses first when the time is over, the
// message must begin with cai's name. In the second round this is bo, who had agreed before and
// must not be blamed.
TEST_F(TrialServerTest, AVoteThatRunsOutNamesTheMemberWhoHasNotAnswered) {
  for (auto* mate : {&bo, &cai}) world.feature<sandbox::Teams>().unite(anna.id, mate->id);
  for (auto* first : {&anna, &bo}) {  // the client whose time to answer runs out first; it then refuses by itself
    anna.send(MessageType::COPY_ENTER_APPLY, {CopyId::DEFENED});
    clock.advance(100);
    bo.send(MessageType::COPY_ENTER_AGREE, {CopyVote::agrees, CopyId::DEFENED, 1});
    clock.advance(30'000);  // then the clients refuse
    // Removes what was said during the vote, so that the next message is the one about its end.
    anna.dropMessages();
    first->send(MessageType::COPY_ENTER_AGREE, {CopyVote::refuses, CopyId::DEFENED, 1});
    EXPECT_TRUE(anna.expect(MessageType::SYS_MESS).text.starts_with("小蔡"));
  }
}

TEST_F(TrialServerTest, InvitationsAreSwitchedOffForAPlayerWhoKeepsRefusingTheSameInviter) {
  // Lets the inviter ask and anna refuse, and returns whether her client is then told of a changed
  // setting.
  auto refuse = [&](FakePlayer& inviter) {
    inviter.send(MessageType::TEAM_INVITE, {SERVER, "安娜"});
    clock.advance(100);
    anna.send(MessageType::TEAM_RESPONSE, {false, inviter.id});
    return anna.receive(MessageType::TEAM_CHANGE_SETTING, 200).has_value();
  };
  // Bo is refused three times and cai once without any effect. The next refusal is bo's fourth and
  // switches invitations off.
  for (auto* inviter : {&bo, &cai, &bo, &bo}) EXPECT_FALSE(refuse(*inviter));
  EXPECT_TRUE(refuse(bo));
}

// Bots give way to human players in three situations: they do not answer while humans are near,
// they do not keep two humans apart, and they leave their place in a full team.
TEST_F(TrialServerTest, HumanPlayersCanUniteWhateverBotsAreInTheirTeams) {
  auto& teams = world.feature<sandbox::Teams>();
  auto& bots = world.bots.roster();
  auto agree = [&](FakePlayer& invited, int64_t inviter) {
    invited.send(MessageType::TEAM_RESPONSE, {true, inviter});
    clock.advance(100);
  };
  anna.dropMessages();
  for (auto& [id, other] : world.player(anna.id)->zone->players)
    if (id != anna.id) anna.send(MessageType::TEAM_INVITE, {SERVER, other->hero.name, true});
  // One second more than the time for an answer, so that all these invitations have run out.
  clock.advance(sandbox::Teams::ANSWER_TIMEOUT_MS + 1000);
  EXPECT_FALSE(teams.findTeam(anna.id)) << "bots do not join while other human players are near";
  EXPECT_NE(anna.expect(MessageType::SYS_MESS).text.find("没有回应"), std::string::npos);

  world.feature<sandbox::Friends>().befriend(anna.id, bo.id);
  for (auto* player : {&bo, &anna}) EXPECT_TRUE(teams.invite(bots[0].id, player->id));
  // Bo accepts first and so has a team with the bot. When anna accepts the same bot's invitation,
  // she joins that team and does not get one of her own.
  for (auto* player : {&bo, &anna}) agree(*player, bots[0].id);
  EXPECT_EQ(teams.findTeam(anna.id)->members, (std::vector{bo.id, bots[0].id, anna.id})) << "the bot was in bo's team by then";
  anna.send(MessageType::TEAM_QUIT);
  anna.send(MessageType::TEAM_INVITE, {SERVER, "阿波"});
  clock.advance(100);

  world.removePlayer(*world.player(anna.id));
  // Bo accepts while anna is away. The invitation must still hold, and anna leads the team when
  // she is back.
  agree(bo, anna.id);
  anna.login("anna", anna.id);
  anna.enterMap(-1);
  EXPECT_EQ(teams.findTeam(anna.id)->members.front(), anna.id) << "an invitation outlasts a moment without connection";
  EXPECT_TRUE(teams.invite(anna.id, bots[1].id));
  // With anna, bo and a bot there is no place for a second bot. Cai still gets in below, and the
  // final three are all human, so the first bot has made room.
  EXPECT_FALSE(teams.invite(anna.id, bots[2].id));
  agree(cai, anna.id);
  EXPECT_EQ(teams.findTeam(anna.id)->members, (std::vector{anna.id, bo.id, cai.id}));
}

// Both have an open invitation from the other, and both accept. The second acceptance meets a team
// that already exists and must neither fail nor leave an invitation to run out.
TEST_F(TrialServerTest, PlayersWhoHaveInvitedEachOtherAreATeamOnceOneAccepts) {
  for (auto [player, other] : {std::pair{&anna, &bo}, {&bo, &anna}})
    EXPECT_TRUE(world.feature<sandbox::Teams>().invite(player->id, other->id));
  for (auto [player, other] : {std::pair{&anna, &bo}, {&bo, &anna}}) {
    // Drops the messages about the invitations themselves, which would otherwise be found by the
    // search below.
    player->dropMessages();
    player->send(MessageType::TEAM_RESPONSE, {true, other->id});
  }
  clock.advance(sandbox::Teams::ANSWER_TIMEOUT_MS + 1000);
  for (auto* player : {&anna, &bo})
    while (auto word = player->receive(MessageType::SYS_MESS, 0)) EXPECT_EQ(word->text.find("邀请"), std::string::npos) << word->text;
  // That bo hears of anna's leaving shows that the two really were in one team.
  anna.send(MessageType::TEAM_QUIT);
  EXPECT_EQ(bo.expect(MessageType::SYS_MESS).text, "安娜离开了队伍");
}

TEST_F(TrialServerTest, BotsJoinWhereNoHumanPlayerIsInSight) {
  auto& player = *world.player(anna.id);
  // Bo and cai stand 2000 away from anna, out of her sight. The nearest free place is taken
  // because the exact point may be blocked.
  for (auto [one, x] : {std::pair{&anna, 300}, {&bo, 2300}, {&cai, 2300}})
    world.travel.setPlace(*world.player(one->id), player.zone->ground->nearestFree({x, player.place.y}));
  // A player without a session is a bot, so no human is invited.
  for (auto& [id, other] : player.zone->players)
    if (!other->session) anna.send(MessageType::TEAM_INVITE, {SERVER, other->hero.name, true});
  // Far less than the time for an answer: the bots must accept at once.
  clock.advance(100);
  EXPECT_TRUE(world.feature<sandbox::Teams>().findTeam(anna.id));
}

TEST_F(TrialServerTest, APlayerWhoIsCutOffKeepsThePlaceInTheTeamForAMinute) {
  auto& teams = world.feature<sandbox::Teams>();
  teams.unite(anna.id, bo.id);
  // Cuts anna off for the given time and returns whether she leads the team again after her
  // return. Meanwhile the lead passes to bo.
  auto leadsAfter = [&](int seconds) {
    clock.advance(100);
    bo.dropMessages();
    world.removePlayer(*world.player(anna.id));
    EXPECT_EQ(teams.findTeam(bo.id)->members.front(), bo.id) << "bo leads while anna is away";
    EXPECT_EQ(bo.expect(MessageType::SYS_MESS).text, "安娜下线了");
    clock.advance(seconds * 1000);
    anna.dropMessages();
    anna.login("anna", anna.id);
    return anna.receive(MessageType::TEAM_UPDATE).value_or(TeamUpdate{}).leaderId == anna.id;
  };
  EXPECT_TRUE(leadsAfter(40));
  // The two absences add up to 80 seconds, but each is shorter than a minute, so anna keeps her
  // place. The 61 seconds that follow are too long.
  EXPECT_TRUE(leadsAfter(40)) << "the minute begins anew each time";
  EXPECT_FALSE(leadsAfter(61));
  EXPECT_EQ(teams.findTeam(bo.id)->members, std::vector{bo.id});
  anna.enterMap(-1);
  for (auto* player : {&anna, &bo}) EXPECT_NE(player->expect(MessageType::SYS_MESS).text.find("离线"), std::string::npos);

  teams.unite(bo.id, anna.id);
  world.removePlayer(*world.player(anna.id));
  bo.send(MessageType::TEAM_KICK, {anna.id});
  clock.advance(100);
  anna.login("anna", anna.id);
  // Dropping the messages between login and map shows that the news is told only when anna enters
  // the map.
  anna.dropMessages();
  anna.enterMap(-1);
  EXPECT_NE(anna.expect(MessageType::SYS_MESS).text.find("离线"), std::string::npos) << "also if the leader has removed anna meanwhile";
}

// A waiting dungeon holds the place longer than the usual minute: after two minutes bo is still a
// member. Once MINUTES_UNTIL_LOST more have passed, the place is gone as well.
TEST_F(TrialServerTest, ATeamKeepsThePlaceOfAMemberForWhomADungeonWaits) {
  auto& teams = world.feature<sandbox::Teams>();
  teams.unite(anna.id, bo.id);
  bo.send(MessageType::ENTER_COPY, {CopyId::DEFENED});
  // Bo must have arrived in the dungeon before the connection is lost, or no run would wait for
  // him.
  bo.receiveMap();
  world.removePlayer(*world.player(bo.id));
  for (int minutes : {2, MINUTES_UNTIL_LOST}) {
    passMinutes(minutes);
    EXPECT_EQ(teams.findTeam(bo.id) != nullptr, minutes == 2);
  }
}

// The lead passes on with each member who is cut off, so the team has to remember that anna had it
// first.
TEST_F(TrialServerTest, WhenAllMembersAreCutOffAtOnceTheSameOneLeadsAfterwards) {
  auto& teams = world.feature<sandbox::Teams>();
  teams.unite(anna.id, bo.id);
  teams.unite(anna.id, cai.id);
  reconnect({&anna, &bo, &cai});
  EXPECT_EQ(teams.findTeam(bo.id)->members.front(), anna.id);
}

TEST_F(SmallWorldTest, ATeamCanBeFoundedJoinedAndDisbandedAndItsChatIsPrivate) {
  FakePlayer anna(clock, "anna", "安娜"), bo(clock, "bo", "阿波"), cai(clock, "cai", "小蔡");
  anna.send(MessageType::TEAM_CREATE);
  clock.advance(100);
  bo.send(MessageType::TEAM_NOFULL_INFO);
  // An invitation to the leader of a listed team works as a request to join it. Anna's consent
  // makes bo a member, and she stays the leader.
  bo.send(MessageType::TEAM_INVITE, {1, bo.expect(MessageType::TEAM_NOFULL_INFO).teams.at(0).nick});
  anna.send(MessageType::TEAM_RESPONSE, {true, anna.expect(MessageType::TEAM_RESPONSE).userId});
  EXPECT_EQ(bo.expect(MessageType::TEAM_UPDATE).leaderId, anna.id);

  cai.send(MessageType::TEAM_RESPONSE, {true, anna.id});  // anna has not invited cai
  bo.send(MessageType::TEAM_KICK, {anna.id});             // bo is not the leader
  // Covers both requests above: neither the uninvited cai nor the kick by a plain member may
  // change the team.
  EXPECT_FALSE(bo.receive(MessageType::TEAM_UPDATE));
  bo.send(MessageType::CHAT, {.channel = ChannelType::TEAM, .message = "走"});
  EXPECT_EQ(anna.expect(MessageType::CHAT).message, "走");
  EXPECT_FALSE(cai.receive(MessageType::CHAT));

  anna.send(MessageType::TEAM_DISBAND);
  EXPECT_EQ(bo.expect(MessageType::TEAM_UPDATE).leftIds, std::vector{bo.id});
  cai.send(MessageType::TEAM_NOFULL_INFO);
  EXPECT_TRUE(cai.expect(MessageType::TEAM_NOFULL_INFO).teams.empty());
}

}  // namespace
