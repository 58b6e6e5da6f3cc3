// Tests the guard dungeon, and the room in which friends gather for it.
#include "data/static/copies/copy_template.h"
#include "protocol/chaos.h"
#include "protocol/copies.h"
#include "protocol/copy_vote.h"
#include "protocol/guard_team.h"
#include "sandbox/copies/fighters.h"
#include "sandbox/team/teams.h"
#include "tests/sandbox/company/company.h"

namespace {

struct GuardRoom : Company {
  // Leaves anna as captain and bo on seat 2. The pauses let the room exist before the answer
  // comes, and the final forget drops the messages of the setup so that later checks hear fresh
  // ones.
  void gather() {
    anna.send(MessageType::SH_CREATE_TEAM);
    anna.send(MessageType::SH_INVITE, SeatOffer{bo.id, 2});
    clock.pass(100);
    bo.send(MessageType::SH_INVITE_REPLY, SeatAnswer{anna.id, SeatAnswer::accept, 2});
    clock.pass(100);
    for (auto* one : {&anna, &bo}) one->forget();
  }
};

// Both have a room and an invitation from the other, and both accept. The second yes comes when
// they are together already: it must bring neither a second result nor a change of room.
TEST_F(Company, TwoCaptainsOfEmptyGuardRoomsCanJoinEachOther) {
  for (auto* captain : {&anna, &bo}) captain->send(MessageType::SH_CREATE_TEAM);
  anna.send(MessageType::SH_INVITE, SeatOffer{bo.id, 2});
  clock.pass(100);
  bo.send(MessageType::SH_INVITE, SeatOffer{anna.id, 2});
  clock.pass(100);
  for (auto [invited, captain] : {std::pair{&bo, &anna}, {&anna, &bo}})
    invited->send(MessageType::SH_INVITE_REPLY, SeatAnswer{captain->id, SeatAnswer::accept, 2});
  for (auto* one : {&anna, &bo}) {
    EXPECT_EQ(one->expect<SeatResult>(MessageType::SH_INVITE_REPLY).code, ShResult::done);
    EXPECT_FALSE(one->hear<SeatResult>(MessageType::SH_INVITE_REPLY, 100));
    one->send(MessageType::SH_TEAM_INFO);
    EXPECT_EQ(one->expect<ShTeamInfo>(MessageType::SH_TEAM_INFO).members.size(), 2u);
  }
}

TEST_F(GuardRoom, OpensAgainForPlayersWhoLoseTheConnectionForAMoment) {
  gather();
  // Covers the member, the captain, and both at once in either order, because the one who comes
  // back first may be the captain or the member.
  for (const std::vector<Walker*>& cut : {std::vector{&bo}, {&anna}, {&anna, &bo}, {&bo, &anna}}) {
    breakLines(cut);
    for (auto* one : {&anna, &bo}) {
      // Both hear the seat of bo, anna as the captain who gets him back.
      EXPECT_EQ(one->expect<SeatResult>(MessageType::SH_INVITE_REPLY).seat, 2);
      one->send(MessageType::SH_TEAM_INFO);
      EXPECT_EQ(one->expect<ShTeamInfo>(MessageType::SH_TEAM_INFO).members.size(), 2u);
    }
  }
  // Cuts bo off for the given time and tells whether he is put back on his seat when he returns.
  auto boFindsTheSeatAfter = [&](int seconds) {
    world.leave(*world.player(bo.id));
    clock.pass(seconds * int64_t{1000}, 1000);
    bo.login("bo", bo.id);
    bo.arrive(-1);
    return bo.hear<SeatResult>(MessageType::SH_INVITE_REPLY).has_value();
  };
  // 50 seconds online and then 30 offline make 80 since the last cut. The seat is kept all the
  // same, so the minute counts from the new loss; 61 seconds offline are too long.
  clock.pass(50'000, 1000);
  EXPECT_TRUE(boFindsTheSeatAfter(30)) << "the minute begins anew with each lost connection";
  EXPECT_FALSE(boFindsTheSeatAfter(61));
}

TEST_F(GuardRoom, AMatchWithStrangersTakesNobodyOutOfTheRoom) {
  // bo starts to search before he takes the seat, so the search is still open when the room is
  // formed. After six seconds it must not have led him into a dungeon.
  bo.send(MessageType::COPY_TEAM_MATCH, CopyRequest{CopyId::DEFENED});
  gather();
  clock.pass(6000);
  EXPECT_FALSE(runOf(bo));
}

TEST_F(GuardRoom, AMemberWhoHasEnteredAnotherDungeonStaysThereWhenTheRoomStarts) {
  gather();
  // bo keeps his seat in the room but is inside another dungeon when anna starts. She goes in
  // without him.
  bo.send(MessageType::ENTER_COPY, EnterCopyRequest{CopyId::TANBAO});
  bo.look();
  anna.send(MessageType::SH_ENTER_COPY);
  clock.pass(100);
  ASSERT_TRUE(runOf(anna) && runOf(bo));
  EXPECT_EQ(std::pair(runOf(anna)->copy.copyId, runOf(bo)->copy.copyId), std::pair(+CopyId::DEFENED, +CopyId::TANBAO));
}

TEST_F(Company, AServerControlledFigureOfAHeroCannotBeInvitedAndItsIdLeadsToTheHero) {
  auto& fighters = world.topic<sandbox::Fighters>();
  // Puts a second figure of cai on bo's map, with an id of its own. Both kinds of invitation must
  // answer that this id is away.
  auto& twin = fighters.bring(*world.player(bo.id)->field, *world.hero(cai.id), {.fights = false});
  // Kept apart, because twin must not be used after it is dismissed, while the id is still looked
  // up and has to give cai's hero.
  int64_t id = twin.id;
  anna.send(MessageType::SH_CREATE_TEAM);
  anna.send(MessageType::SH_INVITE, SeatOffer{id, 2});
  EXPECT_EQ(anna.expect<SeatResult>(MessageType::SH_INVITE).code, ShResult::away);
  anna.send(MessageType::INVITE_FRIEND_3V3, SeatOffer{id, 2});
  EXPECT_EQ(anna.expect<SeatResult>(MessageType::INVITE_ERROR_3V3).code, InviteError3V3::away);
  fighters.dismiss(twin);
  EXPECT_EQ(world.hero(id), world.hero(cai.id));
}

TEST_F(Company, AQuickMatchLeadsTheFriendsOfOneTeamInTogether) {
  // Gives the dungeon in which the player stands after six seconds of search, or null.
  auto search = [&](Walker& one) {
    one.send(MessageType::COPY_TEAM_MATCH, CopyRequest{CopyId::DEFENED});
    clock.pass(6000);
    return runOf(one);
  };
  world.topic<sandbox::Teams>().unite(anna.id, bo.id);
  EXPECT_FALSE(search(bo)) << "only the leader, anna, can search for the team";
  EXPECT_FALSE(search(anna)) << "bo has not answered yet";
  // cai has no team, so his search succeeds while the vote of the other two is open.
  EXPECT_TRUE(search(cai));
  // bo's yes completes the vote that anna's search began, and both must land in the same run.
  bo.send(MessageType::COPY_ENTER_AGREE, CopyEnterAgreeRequest{CopyVote::agrees, CopyId::DEFENED, 1});
  clock.pass(100);
  EXPECT_TRUE(runOf(anna) && runOf(anna) == runOf(bo));
  for (auto* one : {&anna, &bo}) one->look(), one->send(MessageType::QUIT_COPY), one->look();

  EXPECT_FALSE(search(anna));
  bo.send(MessageType::COPY_ENTER_AGREE, CopyEnterAgreeRequest{CopyVote::refuses, CopyId::DEFENED, 1});
  anna.forget();
  EXPECT_EQ(anna.expect<CopyTeamMatch>(MessageType::COPY_TEAM_MATCH, 6000).result, CopyTeamMatch::failed)
      << "after a refusal, the team is not matched with strangers";

  // The search and its end are sent without a pause between them. bo's yes then belongs to a
  // search that is over and must not draw anna in.
  anna.send(MessageType::COPY_TEAM_MATCH, CopyRequest{CopyId::DEFENED});
  anna.send(MessageType::COPY_TEAM_QUIT);  // before the vote appears on anna's screen
  clock.pass(100);
  bo.send(MessageType::COPY_ENTER_AGREE, CopyEnterAgreeRequest{CopyVote::agrees, CopyId::DEFENED, 1});
  clock.pass(100);
  EXPECT_FALSE(runOf(anna));
}

TEST_F(Company, NobodyWaitsForAFriendWhoHasNoEntryLeft) {
  world.topic<sandbox::Teams>().unite(anna.id, bo.id);
  // Puts bo far beyond his entries. anna's search must then go on without asking him, or she would
  // wait for a vote that cannot succeed.
  world.topic<sandbox::Copies>().progress(*world.player(bo.id)).entries[CopyId::DEFENED] = 99;
  anna.send(MessageType::COPY_TEAM_MATCH, CopyRequest{CopyId::DEFENED});
  clock.pass(6000);
  EXPECT_TRUE(runOf(anna));
}

}  // namespace
