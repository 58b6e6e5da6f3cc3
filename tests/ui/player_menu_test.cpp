#include "ui/menus/player_menu.h"

#include "core/global_data.h"
#include "data/model/player_info.h"
#include "data/static/menu_type.h"
#include "engine/sprite.h"
#include "tests/support/screen_test.h"

static Ref<BasePlayerInfo> somebody(int64_t id) {
  auto player = make<BasePlayerInfo>();
  player->userId = id;
  player->serverId = 1;
  return player;
}

static void offerAll(int64_t& ran) {
  globalData.serverList = {1};
  for (int type : {MenuType::deleteFriend, MenuType::sendMessage, MenuType::showPlayerInfo, MenuType::addFriend, MenuType::compareFight})
    playerMenu().add(type, [type](auto& player, int origin) { return type != MenuType::deleteFriend || (origin == MenuType::fromFriend && player.userId == 7); },
                     [&ran, type](auto& player) { ran = player->userId * 1000 + type; });
}

struct PlayerMenuTest : ScreenTest {
  int64_t ran = 0;
  PlayerMenuTest() { offerAll(ran); }
  std::vector<Button*> items() {
    std::vector<Button*> found;
    collect(scene(), found);
    return found;
  }
  static void collect(Node& node, std::vector<Button*>& found) {
    for (auto& child : node.children()) {
      if (auto* item = dynamic_cast<Button*>(child.get())) found.push_back(item);
      collect(*child, found);
    }
  }
};

TEST_F(PlayerMenuTest, OffersWhatSuitsThePlayerAndDoesItOnce) {
  playerMenu().show(somebody(8), {900, 600}, MenuType::fromFriend);
  EXPECT_EQ(items().size(), 4u);
  playerMenu().show(somebody(7), {900, 600}, MenuType::fromFriend);
  ASSERT_EQ(items().size(), 5u);                            // in the place of the first
  auto* last = items().back();
  EXPECT_LE(last->windowRect().right(), 960);
  finger.tap(*last);
  EXPECT_EQ(ran, 7000 + MenuType::deleteFriend);
  EXPECT_TRUE(items().empty());
}

TEST_F(PlayerMenuTest, PlayersOfOtherServersHaveNone) {
  auto player = somebody(8);
  player->serverId = 2;
  playerMenu().show(player);
  EXPECT_TRUE(items().empty());
}

TEST(PlayerMenuPicture, AFriend) {
  static int64_t ran;
  screenPicture("player_menu", {}, [] {
    offerAll(ran);
    playerMenu().show(somebody(7), {300, 200}, MenuType::fromFriend);
  });
}
