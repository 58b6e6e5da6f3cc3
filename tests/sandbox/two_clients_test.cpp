// Two whole clients in one sandbox. A process holds one client, so this program starts itself once more for the second.
#include <spawn.h>
#include <sys/wait.h>

#include <chrono>
#include <thread>

#include "core/module_type.h"
#include "core/modules.h"
#include "data/model/hero/self_player_info.h"
#include "data/model/people/chat_item_list.h"
#include "data/model/people/friend_list.h"
#include "data/model/people/team_data.h"
#include "data/model/to_scene_data.h"
#include "engine/scene/edit_box.h"
#include "features/chat/install.h"
#include "features/mail/install.h"
#include "hud/install.h"
#include "net/install.h"
#include "protocol/account.h"
#include "protocol/friends.h"
#include "sandbox/sandbox.h"
#include "tests/support/screen_test.h"
#include "ui/kit/windows/ui_panel_container.h"
#include "ui/panel_tab.h"
#include "world/install.h"
#include "world/scene/scene_module.h"

extern char** environ;

namespace {

constexpr const char* PORT_OF_FIRST = "TWO_CLIENTS_PORT";

struct TwoClients : ScreenTest {
  TwoClients() : ScreenTest({installNet, installWorld, installHud, installChat, installMail}) { loadTables(); }
  ~TwoClients() override {
    serverSocket().close();
    modules().clear();
  }

  // The other process goes at its own pace.
  bool comesTrue(const std::function<bool()>& reached) {
    using namespace std::chrono;
    for (auto end = steady_clock::now() + 120s; !reached(); std::this_thread::sleep_for(2ms)) {
      if (steady_clock::now() > end) return false;
      app().frames(1);
    }
    return true;
  }
  bool tapIcon(std::string_view name) {
    if (!comesTrue([&] { return widget(name).enabled(); })) return false;
    tap(name);
    return true;
  }
  void say(const std::string& words) {
    scene().at<EditBox>("input").text(words);
    tap("sendBtn");
  }
  bool enter(int port, const std::string& account, const std::string& name) {
    auto& server = serverSocket();
    server.on<AccountUsreReturn>(MessageType::ACCOUNT_USRE_RETURN, [=](auto&) {
      serverSocket().send(MessageType::ACCOUNT_CREATE, AccountCreateRequest{1, sandbox::FIRST_SERVER, name});
    });
    server.on<AccountCreate>(MessageType::ACCOUNT_CREATE,
                             [](auto& hero) { serverSocket().send(MessageType::ACCOUNT_SELECT, AccountSelectRequest{hero.userId}); });
    server.on<Login>(MessageType::LOGIN, [](auto& login) {
      enterRole(login);
      modules().open(ModuleType::scene, ToSceneData{});
    });
    server.connect("127.0.0.1", port, scene(), [=](bool) {
      serverSocket().send(MessageType::ACCOUNT_LOGIN, AccountLoginRequest{sandbox::FIRST_SERVER, 0, 0, 0, 0, account, "", 0});
    });
    return comesTrue([&] { return globalManager.sceneModule && globalManager.sceneModule->playing() && !scene().find("loadingBar"); });
  }
};

// Raises new heroes far enough for friends and gifts.
struct Veterans : sandbox::Topic {
  using Topic::Topic;
  void created(sandbox::Player& player) override {
    player.level = player.hero.level = 60;
    player.hero.gold = 100;
    player.hero.welcomed = true;
  }
};

pid_t startSecondClient(int port) {
  setenv(PORT_OF_FIRST, std::to_string(port).c_str(), 1);
  std::string program = std::filesystem::read_symlink("/proc/self/exe"), filter = "--gtest_filter=TwoClients.DISABLED_TheSecond",
              anyway = "--gtest_also_run_disabled_tests";
  char* words[] = {program.data(), filter.data(), anyway.data(), nullptr};
  pid_t second = 0;
  return posix_spawn(&second, program.c_str(), nullptr, nullptr, words, environ) == 0 ? second : 0;
}

TEST_F(TwoClients, BecomeFriendsAndATeamTalkAndGiveGold) {
  sandbox::Sandbox game;
  Owner clock;
  game.world.folk.perMap = 0;
  game.world.topic<Veterans>();
  ASSERT_TRUE(game.listen(0, 0));
  app().schedule(clock, [&] { return game.step(1'700'000'000'000), true; });  // time stands still: nobody is too slow
  ASSERT_TRUE(enter(game.web.gamePort, "anna", "安娜"));
  pid_t second = startSecondClient(game.web.gamePort);
  ASSERT_NE(second, 0);

  ASSERT_TRUE(tapIcon("friendIcon"));
  tap("listView/agreeBtn");
  ASSERT_TRUE(tapIcon("teamIcon"));
  tap("listView/agreeBtn");
  ASSERT_TRUE(tapIcon("chatIcon"));
  EXPECT_EQ(models::teamData->getPlayerList().size(), 1u);
  tap("giveBtn");
  tap("go_Btn");
  tap("nomalBtn1");
  say("寄给你了");

  int outcome = -1;
  ASSERT_TRUE(comesTrue([&] { return waitpid(second, &outcome, WNOHANG) == second; }));
  EXPECT_EQ(outcome, 0);
  EXPECT_EQ(selfInfo().moneyInfo.gold, 50);
  EXPECT_TRUE(comesTrue([] { return models::friendList->getOnlineList().empty() && models::teamData->getPlayerList().empty(); }));
  serverSocket().close();
}

TEST_F(TwoClients, DISABLED_TheSecond) {
  const char* port = std::getenv(PORT_OF_FIRST);
  if (!port) GTEST_SKIP() << "started by the first client";
  ASSERT_TRUE(enter(std::atoi(port), "bo", "阿波"));
  CommonMessageAdder::sendAddFriend(sandbox::FIRST_SERVER, "安娜");
  ASSERT_TRUE(comesTrue([] { return !models::friendList->getOnlineList().empty(); }));
  CommonMessageAdder::sendInviteTeam({sandbox::FIRST_SERVER, "安娜"});
  ASSERT_TRUE(comesTrue([] { return models::teamData->isLeader(); }));
  openWindow(PanelTab::tab3);
  say("借点钻石");
  auto anna = models::teamData->getPlayerList().at(0)->userId;
  ASSERT_TRUE(comesTrue([=] { return models::chatItemList->getPrivateList(anna).back()->message == "寄给你了"; }));
  globalManager.uiPanelContainer->close();

  ASSERT_TRUE(tapIcon("mailIcon"));
  tap("letterBoard");
  tap("backBtn_Copy0");
  EXPECT_TRUE(comesTrue([] { return selfInfo().moneyInfo.gold == 150; }));
}

}  // namespace
