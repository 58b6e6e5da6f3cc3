/*
 * Checks friends, pending requests and the team by sending messages to the hero with id 7 and
 * looking at the models, the recorded events and the answers sent back. Requests wait in a shared
 * list until they are answered or become pointless, and settings and team leadership decide
 * whether they are listed, answered at once or ignored. The same models are used throughout a
 * test, so each step builds on the one before it.
 */
#include "core/events/friends.h"
#include "core/events/icons.h"
#include "core/events/team.h"
#include "data/model/game_setting.h"
#include "data/model/hero/self_player_info.h"
#include "data/model/people/friend_list.h"
#include "data/model/people/team_data.h"
#include "net/install.h"
#include "protocol/account.h"
#include "protocol/friends.h"
#include "protocol/team.h"
#include "tests/support/fake_server.h"
#include "tests/support/models.h"
#include "tests/support/self_state.h"

using namespace GlobalEventType;

// Fixture with a known hero. Tests recognise him in messages by the id 7, as a leader, a member or
// one who is removed.
class SocialTest : public ModelTest {
 protected:
  FakeServer server;
  SelfPlayerInfo& self = selfInfo();
  SocialTest() {
    installNet(game);
    self.userId = 7;
    self.nick = "Ann";
    self.setLevel(40);
  }
};

TEST_F(SocialTest, FriendsAreAddedUpdatedAndRemoved) {
  auto& friends = *models::friendList;
  recordEvent(friends, friend_addFriend, "new", [](auto& added) { return added->info->userId; });
  recordEvent(friends, friend_removeFriend, "gone");
  recordEvent(friends, friend_onlineUpdate, "online");
  FriendGetList list;
  list.friends.resize(2);
  list.friends[0].userId = 8;
  // Just the first entry is marked as a friend. Player 9 is in the list too, but without that
  // state, and so raises no event.
  list.friends[0].state = FriendRecord::isFriend;
  list.friends[0].isWater = 1;
  list.friends[1].userId = 9;
  server.send(MessageType::FRIEND_GET_LIST, list);
  server.send(MessageType::FRIEND_ONLINE_STATE, {8, 1});
  EXPECT_EQ(takeRecorded(), "new 8, online");
  EXPECT_TRUE(friends.isOnline(8));
  EXPECT_FALSE(friends.isFriend(9));
  // Keeps the pointer across the updates below, which must change this object and not replace it:
  // screens may hold on to it in the same way.
  auto ben = friends.getPlayer(8);
  FriendUpdate changed;
  changed.userId = 8;
  changed.state = FriendRecord::isFriend;
  changed.nick = "Ben";
  // The update says nothing about isWater, so the 1 from the list must be kept.
  server.send(MessageType::FRIEND_UPDATE, changed);
  EXPECT_EQ(ben->info->nick, "Ben");
  EXPECT_EQ(ben->isWater, 1);
  // Names player 9, who is no friend, before player 8; the first entry must not stop the second
  // from being applied.
  server.send(MessageType::FRIEDN_WATER, {{{9, 1}, {8, 0}}});
  EXPECT_EQ(ben->isWater, 0);
  // An update without the friend state is how a friend is removed.
  changed.state = 0;
  server.send(MessageType::FRIEND_UPDATE, changed);
  EXPECT_EQ(takeRecorded(), "gone 8");
}

TEST_F(SocialTest, RequestsWaitForAnAnswer) {
  auto& requests = *models::responseInfoList;
  recordEvent(bus(), quickIcon_friend, "friend");
  recordEvent(bus(), quickIcon_team, "team");
  const FriendResponse fromBen{.serverId = 1, .userId = 8, .nick = "Ben", .vipLevel = 2, .combat = 300};
  server.send(MessageType::FRIEND_RESPONSE, fromBen);
  // The same request again neither raises a second event nor leaves a second entry.
  server.send(MessageType::FRIEND_RESPONSE, fromBen);
  server.send(MessageType::TEAM_RESPONSE, {1, "Cat", 9, 300});
  EXPECT_EQ(takeRecorded(), "friend, team");
  // Answering sends the reply and raises the icon event once more, because the waiting list has
  // changed.
  requests.answer(ResponseKind::friends, 8, true);
  EXPECT_TRUE(server.takeRequest(MessageType::FRIEND_ACCEPT)->accept);
  EXPECT_EQ(takeRecorded(), "friend");
  // With this setting off, a request is dropped without an event.
  models::gameSetting->imRequest = false;
  server.send(MessageType::FRIEND_RESPONSE, fromBen);
  EXPECT_EQ(takeRecorded(), "");

  clearAllData();  // the same hero enters the world again, then another hero
  // The team request outlasts clearing all data, because it may still concern the same hero.
  EXPECT_EQ(requests.getList(ResponseKind::team).size(), 1u);
  Login login;
  login.userId = 7;
  selfInfo().nick = "";  // a hero is recognised by id and name, and `login` contains no name
  enterRole(login);
  EXPECT_EQ(requests.getList(ResponseKind::team).size(), 1u);
  // Another id means another hero, for whom the old requests must be gone.
  login.userId = 70;
  enterRole(login);
  EXPECT_TRUE(requests.getList(ResponseKind::team).empty());
}

// While the hero fights automatically, an invitation is answered without asking. Accepting is the
// same for a leader and others; without automatic acceptance, a hero who leads nobody refuses and
// a leader sends nothing. If invitations are turned off, there is no answer in either case.
TEST_F(SocialTest, AutoFightAnswersTeamInvitationsAtOnce) {
  SelfState state;
  state.setAfk();
  struct Case {
    bool accepts, leads;
    int answers;
    bool answer;
    bool listens = true;
  };
  for (auto [accepts, leads, answers, answer, listens] : {Case{true, false, 1, true},
                                                          {true, true, 1, true},
                                                          {false, false, 1, false},
                                                          {false, true, 0, false},
                                                          {true, false, 0, false, false},
                                                          {true, true, 0, false, false}}) {
    models::gameSetting->tempRequest = listens;
    models::gameSetting->autoAcceptTeam = accepts;
    // The hero leads when the leader's id is his own 7.
    models::teamData->leaderId = leads ? 7 : 0;
    server.send(MessageType::TEAM_RESPONSE, {1, "Cat", 9, 300});
    auto reply = server.takeRequest(MessageType::TEAM_RESPONSE);
    EXPECT_EQ(reply.has_value(), answers == 1);
    // With no reply the default request is compared, whose accept is false, so those cases also
    // expect false.
    EXPECT_EQ(reply.value_or(TeamResponseRequest{}).accept, answer);
  }
}

TEST_F(SocialTest, MembersJoinAndLeaveTheTeam) {
  auto& team = *models::teamData;
  for (auto [event, name] :
       {std::pair{team_changeLeader, "leader"}, {team_addPlayer, "new"}, {team_removePlayer, "gone"}, {team_quit, "quit"}})
    recordEvent(team, event, name);
  // Describes the hero himself. His values go into the hero's own model and not into the list of
  // members.
  TeamUpdate::Member ann{.userId = 7, .maxHP = 90, .currentHP = 60, .nick = "Ann", .level = 200, .career = Career{1}, .combat = 40};
  TeamUpdate::Member ben{.userId = 8, .nick = "Ben", .level = 30}, nobody{};
  // Starts from values other than the 60 and 40 in the message, so that a missing update is
  // noticed.
  self.currentHP = self.combat = 50;
  server.send(MessageType::TEAM_RESPONSE, {1, "Ben", 8, 300});
  // Team 5 is led by 8. Of the three entries only Ben is added: Ann is the hero, and the empty one
  // has no id.
  server.send(MessageType::TEAM_UPDATE, {5, 8, {ann, ben, nobody}, {}});
  EXPECT_EQ(takeRecorded(), "leader, new");
  EXPECT_TRUE(models::responseInfoList->getList(ResponseKind::team).empty()) << "the invitation is no longer needed";
  EXPECT_EQ(self.level, 200);  // a level above 127 is not read as negative
  EXPECT_EQ(self.currentHP, 60);
  EXPECT_EQ(self.combat, 40);
  EXPECT_EQ(team.getPlayer(8)->nick, "Ben");
  EXPECT_EQ(team.getPlayerList().size(), 1u);
  // The leadership passes to the hero and 8 is removed. Player 99 is not in the team and raises no
  // event.
  server.send(MessageType::TEAM_UPDATE, {5, 7, {}, {8, 99}});
  EXPECT_EQ(takeRecorded(), "leader, gone");
  EXPECT_TRUE(team.isLeader());
  // Being named among the removed himself means that the hero has left, which raises "quit" and
  // not "gone".
  server.send(MessageType::TEAM_UPDATE, {0, 7, {}, {7}});
  EXPECT_EQ(takeRecorded(), "leader, quit");
  // The first and third teams both carry true, and the one with 3 is chosen over the one with 4.
  // The second has the lowest number but carries false.
  server.send(MessageType::TEAM_NOFULL_INFO, {{{1, 2, "a", 4, true}, {1, 3, "b", 2, false}, {1, 4, "c", 3, true}}});
  EXPECT_EQ(team.getCanJoinTeam()->userId, 4);
}

TEST_F(SocialTest, APlayerWhoAsksToJoinTheTeamIsListedOnce) {
  recordEvent(bus(), quickIcon_team, "icon");
  auto& asking = models::teamData->teamResponseInfo;
  // Player 8 asks twice, and the second time changes nothing: two icon events for three calls.
  for (int64_t id : {8, 9, 8}) {
    auto player = make<FigurePlayerInfo>();
    player->userId = id;
    asking.addInfo(player);
  }
  EXPECT_EQ(takeRecorded(), "icon, icon");
  asking.removeInfo(8);
  // Removing an id that is no longer there raises no event.
  asking.removeInfo(8);
  EXPECT_EQ(takeRecorded(), "icon");
  // Positions count from 1, so the one player left is at 1.
  EXPECT_EQ(asking.getIndexById(9), 1);
  models::teamData->clearAllData();
  EXPECT_FALSE(asking.hasId(9));
}
