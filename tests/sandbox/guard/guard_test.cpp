// Tests the guard dungeon, and the room in which friends gather for it.
#include "protocol/guard.h"

#include "data/static/copies/copy_template.h"
#include "data/static/world/monster_template.h"
#include "protocol/chaos.h"
#include "protocol/copies.h"
#include "protocol/copy_vote.h"
#include "sandbox/copies/dungeon_bots.h"
#include "sandbox/team/teams.h"
#include "tests/sandbox/trial_server_test.h"
#include "tests/support/game_data.h"

namespace {

struct GuardRoom : TrialServerTest {
  // Anna opens the room and bo takes seat 2. The clock has to run between the steps, because bo
  // can only accept an invitation that the server has already handled. The messages are dropped at
  // the end, so that a test sees only what happens in the finished room.
  void gather() {
    anna.send(MessageType::SH_CREATE_TEAM);
    anna.send(MessageType::SH_INVITE, {bo.id, 2});
    clock.advance(100);
    bo.send(MessageType::SH_INVITE_REPLY, {anna.id, SeatAnswer::accept, 2});
    clock.advance(100);
    for (auto* player : {&anna, &bo}) player->dropMessages();
  }
};

TEST_F(TrialServerTest, TwoCaptainsOfEmptyGuardRoomsCanJoinEachOther) {
  for (auto* captain : {&anna, &bo}) captain->send(MessageType::SH_CREATE_TEAM);
  anna.send(MessageType::SH_INVITE, {bo.id, 2});
  clock.advance(100);
  bo.send(MessageType::SH_INVITE, {anna.id, 2});
  clock.advance(100);
  // Both acceptances are sent before the clock runs again, so the second one comes from a captain
  // whose own room has just been joined. Each player must still get exactly one reply, and a room
  // with two members.
  for (auto [invited, captain] : {std::pair{&bo, &anna}, {&anna, &bo}})
    invited->send(MessageType::SH_INVITE_REPLY, {captain->id, SeatAnswer::accept, 2});
  for (auto* player : {&anna, &bo}) {
    EXPECT_EQ(player->expect(MessageType::SH_INVITE_REPLY).code, GuardRoomResult::done);
    EXPECT_FALSE(player->receive(MessageType::SH_INVITE_REPLY, 100));
    player->send(MessageType::SH_TEAM_INFO);
    EXPECT_EQ(player->expect(MessageType::SH_TEAM_INFO).members.size(), 2u);
  }
}

TEST_F(GuardRoom, OpensAgainForPlayersWhoLoseTheConnectionForAMoment) {
  gather();
  // Covers the member, the captain, and both of them in either order, since the room must survive
  // whoever goes first.
  for (const std::vector<FakePlayer*>& cut : {std::vector{&bo}, {&anna}, {&anna, &bo}, {&bo, &anna}}) {
    reconnect(cut);
    for (auto* player : {&anna, &bo}) {
      EXPECT_EQ(player->expect(MessageType::SH_INVITE_REPLY).seat, 2);
      player->send(MessageType::SH_TEAM_INFO);
      EXPECT_EQ(player->expect(MessageType::SH_TEAM_INFO).members.size(), 2u);
    }
  }
  // Takes bo out of the world for the given time, logs him in again and tells whether the server
  // gives him his seat back without a new invitation.
  auto boFindsTheSeatAfter = [&](int seconds) {
    world.removePlayer(*world.player(bo.id));
    clock.advance(seconds * int64_t{1000}, 1000);
    bo.login("bo", bo.id);
    bo.enterMap(-1);
    return bo.receive(MessageType::SH_INVITE_REPLY).has_value();
  };
  // With these 50 seconds and the 30 below, 80 have passed since the last cut in the loop. A
  // minute counted from that cut would be over, so bo finds his seat only if the count starts
  // again. The 61 seconds after that are too long on their own.
  clock.advance(50'000, 1000);
  EXPECT_TRUE(boFindsTheSeatAfter(30)) << "the minute begins anew with each lost connection";
  EXPECT_FALSE(boFindsTheSeatAfter(61));
}

TEST_F(TrialServerTest, ATeamMateWhoLosesTheConnectionKeepsTheRowWithThePoints) {
  world.feature<sandbox::Teams>().unite(anna.id, bo.id);
  anna.send(MessageType::COPY_ENTER_APPLY, {CopyId::DEFENED});
  clock.advance(100);
  bo.send(MessageType::COPY_ENTER_AGREE, {CopyVote::agrees, CopyId::DEFENED, 1});
  for (auto* player : {&anna, &bo}) player->receiveMap();
  // The points are written straight into the run, because only their fate after the lost
  // connection matters here.
  runOf(anna)->tallies[bo.id].score = 30;
  world.removePlayer(*world.player(bo.id));
  anna.dropMessages();
  anna.send(MessageType::COPY_NPCHPUPDATE);
  auto members = anna.expect(MessageType::COPY_NPCHPUPDATE).members;
  // Bo's row must still be there although he has left the world. Anna's comes first, so his is the
  // last.
  ASSERT_EQ(members.size(), 2u);
  EXPECT_EQ(members.back().score, 30);
}

TEST_F(TrialServerTest, ABossHasMoreHealthAgainstFriendsWhoFightTogether) {
  world.feature<sandbox::Teams>().unite(anna.id, bo.id);
  anna.send(MessageType::COPY_ENTER_APPLY, {CopyId::DEFENED});
  clock.advance(100);
  bo.send(MessageType::COPY_ENTER_AGREE, {CopyVote::agrees, CopyId::DEFENED, 1});
  for (auto* player : {&anna, &bo}) player->receiveMap();
  auto* run = runOf(anna);
  // Marks the player as attacking at this moment, then spawns another boss in the same run and
  // returns the health it starts with. Each call thus shows how many attackers the server counts
  // just then.
  auto healthAfterAnAttackBy = [&](const FakePlayer& player) {
    world.player(player.id)->attackedAtMs = world.nowMs;
    return world.feature<sandbox::Copies>().spawn(*run, {.monsterId = run->mission->bossId}, run->zone.ground->middle())->hp;
  };
  int usualHealth = healthAfterAnAttackBy(anna);
  // No time has passed since anna's attack, so both count as fighting.
  EXPECT_GT(healthAfterAnAttackBy(bo), usualHealth);
  // After 11 seconds bo's attack is too old to count. Anna's is renewed by the call below, so the
  // boss is back to the health for one fighter.
  clock.advance(11'000);
  EXPECT_EQ(healthAfterAnAttackBy(anna), usualHealth) << "bo only watches";
}

TEST_F(TrialServerTest, AGuardWithoutARowForItsStarCannotBeUpgraded) {
  // The table has a row for star 2 only, so the server finds none for the guard's present star and
  // must leave the request without a new list of guards.
  fill(*allTemplates::defCopyMonsterTemplateList, {{.star = 2, .type = GuardKind::defender}});
  anna.send(MessageType::ENTER_COPY, {CopyId::DEFENED});
  anna.receiveMap();
  clock.advance(100);
  anna.dropMessages();
  anna.send(MessageType::COPY_NPCUPDATE, CopyChoiceRequest{1});
  EXPECT_FALSE(anna.receive(MessageType::COPY_NPCCALLLIST));
}

TEST_F(GuardRoom, AMatchWithStrangersTakesNobodyOutOfTheRoom) {
  // Bo searches first and joins the room afterwards. The search must not pull him into a dungeon
  // with strangers while the room waits for him.
  bo.send(MessageType::COPY_TEAM_MATCH, {CopyId::DEFENED});
  gather();
  waitForMatch();
  EXPECT_FALSE(runOf(bo));
}

TEST_F(GuardRoom, AMemberWhoHasEnteredAnotherDungeonStaysThereWhenTheRoomStarts) {
  gather();
  bo.send(MessageType::ENTER_COPY, {CopyId::TANBAO});
  bo.receiveMap();
  anna.send(MessageType::SH_ENTER_COPY);
  clock.advance(100);
  // runOf() gives null for a player outside a dungeon, so both are checked before they are
  // dereferenced.
  ASSERT_TRUE(runOf(anna));
  ASSERT_TRUE(runOf(bo));
  // The unary plus turns each constant into a plain int value, which the pair can store and
  // compare with copyId.
  EXPECT_EQ(std::pair(runOf(anna)->copy.copyId, runOf(bo)->copy.copyId), std::pair(+CopyId::DEFENED, +CopyId::TANBAO));
}

TEST_F(TrialServerTest, AServerControlledFigureOfAHeroCannotBeInvitedAndItsIdLeadsToTheHero) {
  // The figure has cai's hero but an id of its own, and it stands on bo's map like a player. Both
  // kinds of invitation must treat it as somebody who is away.
  auto& fighters = world.feature<sandbox::DungeonBots>();
  auto& twin = fighters.addBot(*world.player(bo.id)->zone, *world.hero(cai.id), {.isFighting = false});
  // Copied because the id is looked up once more after the figure has been dismissed. Even then it
  // must lead to cai's hero.
  int64_t id = twin.id;
  anna.send(MessageType::SH_CREATE_TEAM);
  anna.send(MessageType::SH_INVITE, {id, 2});
  EXPECT_EQ(anna.expect(MessageType::SH_INVITE).code, GuardRoomResult::away);
  anna.send(MessageType::INVITE_FRIEND_3V3, {id, 2});
  EXPECT_EQ(anna.expect(MessageType::INVITE_ERROR_3V3).code, InviteError3V3::away);
  fighters.dismiss(twin);
  EXPECT_EQ(world.hero(id), world.hero(cai.id));
}

TEST_F(TrialServerTest, AQuickMatchLeadsTheFriendsOfOneTeamInTogether) {
  // Starts a search, waits until a match would have been made and returns the run, or null if the
  // player is still outside.
  auto search = [&](FakePlayer& player) {
    player.send(MessageType::COPY_TEAM_MATCH, {CopyId::DEFENED});
    waitForMatch();
    return runOf(player);
  };
  world.feature<sandbox::Teams>().unite(anna.id, bo.id);
  EXPECT_FALSE(search(bo)) << "only the leader, anna, can search for the team";
  EXPECT_TRUE(search(anna)) << "bo has agreed by searching";
  EXPECT_TRUE(search(cai));
  EXPECT_EQ(runOf(anna), runOf(bo));
  for (auto* player : {&anna, &bo}) {
    player->receiveMap();
    player->send(MessageType::QUIT_COPY);
    player->receiveMap();
  }

  // Bo's earlier search counted as his consent for the first run only. This time he has not
  // searched, so anna has to wait for his vote.
  EXPECT_FALSE(search(anna));
  bo.send(MessageType::COPY_ENTER_AGREE, {CopyVote::refuses, CopyId::DEFENED, 1});
  anna.dropMessages();
  EXPECT_EQ(anna.expect(MessageType::COPY_TEAM_MATCH, 6000).result, CopyTeamMatch::failed)
      << "after a refusal, the team is not matched with strangers";

  anna.send(MessageType::COPY_TEAM_MATCH, {CopyId::DEFENED});
  // Bo's agreement below arrives after the search was called off, so it must not open the dungeon.
  anna.send(MessageType::COPY_TEAM_QUIT);  // before the vote appears on anna's screen
  clock.advance(100);
  bo.send(MessageType::COPY_ENTER_AGREE, {CopyVote::agrees, CopyId::DEFENED, 1});
  clock.advance(100);
  EXPECT_FALSE(runOf(anna));
}

TEST_F(TrialServerTest, AQuickMatchTakesAFriendWhoSearchesAfterTheLeaderAndOnlyOnce) {
  world.feature<sandbox::Teams>().unite(anna.id, bo.id);
  // The leader searches first here, so bo's own search has to serve as his answer to the vote.
  // Both must be inside after the second step.
  for (auto* player : {&anna, &bo}) {
    player->send(MessageType::COPY_TEAM_MATCH, {CopyId::DEFENED});
    clock.advance(100);
  }
  ASSERT_TRUE(runOf(anna));
  EXPECT_EQ(runOf(anna), runOf(bo));
  ASSERT_TRUE(bo.receiveMap());
  clock.advance(100);
  bo.send(MessageType::QUIT_COPY);
  // If bo's search were still open after he joined anna, these 40 seconds would bring him into a
  // second dungeon.
  clock.advance(40'000);
  EXPECT_FALSE(runOf(bo)) << "the search has ended, too";
}

TEST_F(TrialServerTest, AQuickMatchTakesAFriendWhoSearchesBesideABoss) {
  constexpr int BOSS_MAP = 2101;
  bo.send(MessageType::USER_FLY, {BOSS_MAP, 640, 600});
  ASSERT_TRUE(bo.receiveMap());
  auto& hero = *world.player(bo.id);
  // Reports a hit on the monster there, so that the server takes bo to be fighting the boss when
  // the search begins.
  world.callHook(&sandbox::Feature::onMonsterHit, hero.zone->monsters.begin()->second, hero, 1);
  world.feature<sandbox::Teams>().unite(anna.id, bo.id);
  // Bo searches before the leader, so his consent is already given when anna's search starts.
  for (auto* player : {&bo, &anna}) {
    player->send(MessageType::COPY_TEAM_MATCH, {CopyId::DEFENED});
    clock.advance(100);
  }
  EXPECT_TRUE(runOf(anna));
  EXPECT_EQ(runOf(anna), runOf(bo));
}

TEST_F(TrialServerTest, AQuickMatchPrefersBotsOfTheTeamToStrangers) {
  int64_t mate = world.bots.roster().front().id;  // the lowest level, so by level alone it would come last
  ASSERT_TRUE(world.feature<sandbox::Teams>().invite(anna.id, mate));
  anna.send(MessageType::COPY_TEAM_MATCH, {CopyId::DEFENED});
  waitForMatch();
  // A bot that the match had passed over would still be free.
  EXPECT_FALSE(world.bots.isFree(mate));
}

TEST_F(TrialServerTest, TheTeamMatesOfACaptainAreInvitedToTheRoom) {
  world.feature<sandbox::Teams>().unite(anna.id, bo.id);
  anna.send(MessageType::SH_CREATE_TEAM);
  // Anna sends no invitation herself; opening the room is enough to invite her team. Bo answers
  // with the inviter and the seat from the message, as a client has to.
  auto invitation = bo.expect(MessageType::SH_INVITE_REQUEST);
  bo.send(MessageType::SH_INVITE_REPLY, {invitation.inviterId, SeatAnswer::accept, invitation.seat});
  clock.advance(100);
  anna.send(MessageType::SH_ENTER_COPY);
  clock.advance(100);
  ASSERT_TRUE(runOf(anna));
  EXPECT_EQ(runOf(anna), runOf(bo));
}

TEST_F(TrialServerTest, NobodyWaitsForFriendsWhoCannotEnter) {
  for (auto* mate : {&bo, &cai}) world.feature<sandbox::Teams>().unite(anna.id, mate->id);
  // Bo has used up his entries for today, and cai's level is lowered to 30. If the server asked
  // either of them to vote, anna would still be outside after the wait.
  world.feature<sandbox::Copies>().progress(*world.player(bo.id)).entriesToday[CopyId::DEFENED] = 99;
  world.hero(cai.id)->level = 30;
  anna.send(MessageType::COPY_TEAM_MATCH, {CopyId::DEFENED});
  waitForMatch();
  EXPECT_TRUE(runOf(anna));
}

}  // namespace
