/*
 * Opens the menu for another player and checks which actions it offers and which requests they
 * send. The choice depends on three things: whether the player is in the friend list, whether the
 * menu was opened from that list, and whether the player's server is one of the hero's own.
 */
#include "ui/menus/player_menu.h"

#include "core/global_data.h"
#include "data/model/hero/self_player_info.h"
#include "data/model/people/friend_list.h"
#include "data/static/people/menu_type.h"
#include "protocol/friends.h"
#include "tests/support/fake_server.h"
#include "tests/support/screen_test.h"

static constexpr int64_t FRIEND = 7, STRANGER = 8;

// Makes server 1 the hero's own and player 7 a friend. The picture test calls it directly, since
// it has no fixture.
static void addFriend() {
  globalData.serverList = {1};
  selfInfo().level = 45;
  FriendUpdate message;
  message.userId = FRIEND;
  message.state = FriendRecord::isFriend;
  models::friendList->updateFriend(message);
}

static Ref<BasePlayerInfo> player(int64_t id, int server = 1) {
  auto made = make<BasePlayerInfo>();
  made->userId = id;
  made->serverId = server;
  // The name carries a colour code, to check that requests send it unchanged.
  made->nick = "[0xff0000]" + std::to_string(id);
  return made;
}

struct PlayerMenuTest : ScreenTest {
  FakeServer server;
  PlayerMenuTest() { addFriend(); }
  // Looks for the buttons in the order of their numbers, so the expected lists must be in
  // ascending order, whatever the order on screen.
  std::vector<int> offeredActions() {
    std::vector<int> types;
    for (int type = 100; type < 120; ++type)
      if (has("operation" + std::to_string(type))) types.push_back(type);
    return types;
  }
};
using Types = std::vector<int>;

TEST_F(PlayerMenuTest, TheActionsDependOnThePlayer) {
  playerMenu().show(player(STRANGER), {900, 600}, MenuType::fromFriend);
  EXPECT_EQ(offeredActions(), (Types{MenuType::addFriend, MenuType::sendMessage}));
  playerMenu().show(player(FRIEND), {900, 600}, MenuType::fromFriend);  // replaces the first menu
  EXPECT_EQ(offeredActions(), (Types{MenuType::deleteFriend, MenuType::sendMessage}));
  // Without fromFriend, even a friend cannot be deleted from the menu.
  playerMenu().show(player(FRIEND));
  EXPECT_EQ(offeredActions(), Types{MenuType::sendMessage});
}

TEST_F(PlayerMenuTest, PlayersOfOtherServersHaveNoMenu) {
  // Server 2 is not in the list that addFriend sets, which holds only 1.
  playerMenu().show(player(STRANGER, 2));
  EXPECT_EQ(offeredActions(), Types());
}

TEST_F(PlayerMenuTest, TheMenuAddsAndDeletesFriends) {
  playerMenu().show(player(STRANGER));
  tap("operation101");
  // The menu closes as soon as an action is chosen, before the server answers.
  EXPECT_EQ(offeredActions(), Types());
  EXPECT_EQ(server.takeRequest(MessageType::FRIEND_UPDATE)->nick, "[0xff0000]8");
  playerMenu().show(player(FRIEND), {}, MenuType::fromFriend);
  tap("operation102");
  EXPECT_EQ(server.takeRequestCount(MessageType::FRIEND_DELETE), 0);  // the client asks the player first
  tap("nomalBtn1");
  EXPECT_EQ(server.takeRequest(MessageType::FRIEND_DELETE)->userId, FRIEND);
}

TEST(PlayerMenuPicture, AFriend) {
  checkScreenPicture("player_menu", {}, [] {
    addFriend();
    playerMenu().show(player(FRIEND), {300, 200}, MenuType::fromFriend);
  });
}
