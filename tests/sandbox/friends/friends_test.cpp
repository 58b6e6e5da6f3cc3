/*
 * Lets two heroes, anna and bo, exchange friend requests, gold letters and level news, and
 * compares the server's replies and the heroes' gold with what friendship allows. Where a
 * friendship is only the starting point, befriend() creates it directly; the last test goes
 * through the request messages, because there the waiting request itself matters.
 */
#include "protocol/friends.h"

#include "protocol/hero.h"
#include "protocol/mail.h"
#include "protocol/welfare.h"
#include "sandbox/friends/friends.h"
#include "tests/sandbox/small_world_test.h"
#include "tests/sandbox/trial_server_test.h"

namespace {

TEST_F(SmallWorldTest, NobodyBecomesAFriendWithoutARequestAndOnlyFriendsGetGold) {
  FakePlayer anna(clock, "anna", "安娜"), bo(clock, "bo", "阿波");
  auto& giver = game.world.player(anna.id)->hero;
  giver.level = 55;
  giver.gold = 100;
  auto give = [&](int gold) {
    anna.send(MessageType::LETTER_SEND, {1, gold, "阿波"});
    return anna.expect(MessageType::LETTER_SEND).success;
  };
  anna.send(MessageType::FRIEND_ACCEPT, {bo.id, true});
  EXPECT_EQ(give(50), 0);
  game.world.feature<sandbox::Friends>().befriend(anna.id, bo.id);
  // With 100 gold, -50 is negative, 49 is too small although she could pay it, and 101 is more
  // than she has. None of them may change the balance, or the 60 below would not leave 40.
  for (int wrong : {-50, 49, 101}) EXPECT_EQ(give(wrong), 0);
  EXPECT_EQ(give(60), 1);
  EXPECT_EQ(giver.gold, 40);
  EXPECT_EQ(anna.expect(MessageType::UPDATE_SELF_MONEY).payValue, 0) << "a gift earns no rewards for spending";
  EXPECT_EQ(bo.expect(MessageType::LETTER_UPDATE).letters.at(0).gold, 60);
  giver.server = sandbox::TRIAL_SERVER;
  giver.gold = 300;
  EXPECT_EQ(give(50), 0) << "free gold stays on the trial server";
  anna.send(MessageType::RED_PACKET_INFO, {RedPacketRequest::world, 1});
  EXPECT_FALSE(bo.receive(MessageType::RED_PACKET_INFO));
  // The red packet takes 200 of the 300 gold, although bo hears nothing of it.
  EXPECT_EQ(giver.gold, 100);
}

TEST_F(SmallWorldTest, AFriendHearsOfANewLevel) {
  FakePlayer anna(clock, "anna", "安娜"), bo(clock, "bo", "阿波");
  game.world.feature<sandbox::Friends>().befriend(anna.id, bo.id);
  int before = anna.expect(MessageType::FRIEND_UPDATE).level;
  game.world.give(*game.world.player(bo.id), {sandbox::experience(100'000)});
  EXPECT_GT(anna.expect(MessageType::FRIEND_UPDATE).level, before);
}

TEST_F(TrialServerTest, AFriendRequestWaitsUntilBothHaveRoomForAFriend) {
  bo.send(MessageType::FRIEND_DELETE, {anna.id});
  bo.send(MessageType::FRIEND_UPDATE, {SERVER, "安娜"});
  EXPECT_EQ(anna.expect(MessageType::FRIEND_RESPONSE).userId, bo.id);
  auto& friends = world.feature<sandbox::Friends>();
  int64_t stranger = 10'000;
  for (auto* full : {&anna, &bo}) {
    // Invented ids from 10'001 on fill the list up to 100. The last one stays in stranger, so the
    // deletion below frees exactly one place.
    for (size_t count = friends.friendsOf(full->id).size(); count < 100; ++count) {
      ++stranger;
      friends.befriend(full->id, stranger);
    }
    // Accepting fails while either list is full, first anna's, then bo's. The repeated
    // FRIEND_RESPONSE shows that the request was kept.
    anna.send(MessageType::FRIEND_ACCEPT, {bo.id, true});
    EXPECT_EQ(anna.expect(MessageType::FRIEND_RESPONSE).userId, bo.id);
    full->send(MessageType::FRIEND_DELETE, {stranger});
    clock.advance(100);
  }
  anna.send(MessageType::FRIEND_ACCEPT, {bo.id, true});
  clock.advance(100);
  EXPECT_TRUE(friends.areFriends(anna.id, bo.id));
}

}  // namespace
