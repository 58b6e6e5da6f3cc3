// Two complete clients on one sandbox server. A process can hold only one client, so this program starts itself again as the second one.
#include <spawn.h>
#include <sys/wait.h>

#include <chrono>
#include <csignal>
#include <thread>

#include "core/events/modules.h"
#include "core/modules.h"
#include "data/model/hero/self_player_info.h"
#include "data/model/people/chat_item_list.h"
#include "data/model/people/friend_list.h"
#include "data/model/people/marry_info.h"
#include "data/model/people/oath_info.h"
#include "data/model/people/team_data.h"
#include "data/static/people/channel_type.h"
#include "engine/scene/edit_box.h"
#include "engine/scene/scroll.h"
#include "features/bonds/install.h"
#include "features/chat/install.h"
#include "features/mail/install.h"
#include "hud/install.h"
#include "net/install.h"
#include "protocol/account.h"
#include "protocol/friends.h"
#include "sandbox/friends/friends.h"
#include "sandbox/sandbox.h"
#include "tests/support/screen_test.h"
#include "ui/kit/windows/ui_panel_container.h"
#include "ui/panel_tab.h"
#include "world/install.h"
#include "world/scene/scene_module.h"

extern char** environ;

namespace {

// Carries the server's port to the second process through the environment; where it is not set,
// the tests of the second client are skipped.
constexpr const char* PORT_OF_FIRST = "TWO_CLIENTS_PORT";
constexpr int START_GOLD = 5000;
constexpr int MAN = 1, WOMAN = 3;  // careers

struct TwoClients : ScreenTest {
  TwoClients() : ScreenTest({installNet, installWorld, installHud, installBonds, installChat, installMail}) { loadTables(); }
  ~TwoClients() override {
    serverSocket().close();
    modules().clear();
  }

  // Waits, because the other process runs at its own pace.
  bool waitFor(const std::function<bool()>& isDone) {
    using namespace std::chrono;
    auto deadline = steady_clock::now() + 120s;
    while (!isDone()) {
      // Once an expectation has failed, a further wait gives up at once unless its condition
      // already holds, so a broken test does not sit through two minutes per wait.
      if (steady_clock::now() > deadline || HasFailure()) return false;
      // In the first client a frame also steps the server, so waiting here is what keeps both
      // clients answered.
      app().runFrames(1);
      std::this_thread::sleep_for(2ms);
    }
    return true;
  }
  bool tapIcon(std::string_view name) {
    if (!waitFor([&] { return widget(name).enabled(); })) return false;
    tap(name);
    return true;
  }
  bool waitForWidget(std::string_view name) {  // of a screen that opens because of the other client's action
    return waitFor([&] { return has(name); });
  }
  // Taps the button on the screen that contains the mark, because other open screens have such a button too.
  void tapBeside(std::string_view mark, std::string_view button) {
    // Climbs from the mark until a node contains the button; the loop also ends at the root, which
    // has no parent.
    Node* screen = &widget(mark);
    while (screen->parent() && !screen->find(button)) screen = screen->parent();
    app().runFrames(1);
    finger.tap(screen->at<Widget>(button));
    app().runFrames(1);
  }
  // Opens the drop-down, then looks for the row by its title, so the order of the friends does not
  // matter. FAIL leaves only this helper, but it makes the test's next unfulfilled waitFor return
  // false.
  void pickFriend(std::string_view button, const std::string& nick) {
    tap(button);
    app().runFrames(5);
    auto& list = scene().at<ListView>("list_panel");
    for (int row = 0; row < list.count(); ++row)
      if (list.item(row)->at<Widget>("title_label").text() == nick) return finger.tap(list.item(row)->at<Widget>("bg"));
    FAIL() << nick << " is not offered";
  }
  void confirm() { tap("nomalBtn1"); }
  void sendChat(const std::string& words) {
    scene().at<EditBox>("input").text(words);
    tap("sendBtn");
  }
  // The login runs through the handlers, which are set before connecting: ACCOUNT_LOGIN is
  // answered by the return message, that by creating a hero, that by selecting it, and LOGIN opens
  // the scene. The result is true once the hero is on a map and the loading bar is gone.
  bool enter(int port, const std::string& account, const std::string& name, int career) {
    auto& server = serverSocket();
    server.on(MessageType::ACCOUNT_USRE_RETURN,
              [=](auto&) { serverSocket().send(MessageType::ACCOUNT_CREATE, {Career{career}, sandbox::FIRST_SERVER, name}); });
    server.on(MessageType::ACCOUNT_CREATE, [](auto& hero) { serverSocket().send(MessageType::ACCOUNT_SELECT, {hero.userId}); });
    server.on(MessageType::LOGIN, [](auto& login) {
      enterRole(login);
      modules().open(ModuleType::scene);
    });
    server.connect("127.0.0.1", port, scene(),
                   [=](bool) { serverSocket().send(MessageType::ACCOUNT_LOGIN, {.serverId = sandbox::FIRST_SERVER, .account = account}); });
    return waitFor([&] { return globalManager.sceneModule && globalManager.sceneModule->isOnMap() && !has("loadingBar"); });
  }
};

// Raises new heroes to a level at which friends and gifts are open.
struct Veterans : sandbox::Feature {
  using Feature::Feature;
  void onHeroCreated(sandbox::Player& player) override {
    player.level = player.hero.level = 60;
    player.hero.gold = START_GOLD;
    player.hero.isWelcomed = true;
  }
};

// Runs this program again with a filter for a single test and returns the process id, or 0 if it
// cannot be started. That test is named DISABLED_ so that an ordinary run leaves it out, hence the
// extra flag.
pid_t startSecondClient(int port, const std::string& test) {
  setenv(PORT_OF_FIRST, std::to_string(port).c_str(), 1);
  std::string program = std::filesystem::read_symlink("/proc/self/exe"), filter = "--gtest_filter=SecondOfTwoClients.DISABLED_" + test,
              anyway = "--gtest_also_run_disabled_tests";
  // The words point into the strings above, which live until posix_spawn returns; the null pointer
  // ends the list.
  char* words[] = {program.data(), filter.data(), anyway.data(), nullptr};
  pid_t second = 0;
  return posix_spawn(&second, program.c_str(), nullptr, nullptr, words, environ) == 0 ? second : 0;
}

// The first client runs the sandbox server in its own process.
struct FirstOfTwoClients : TwoClients {
  sandbox::Sandbox game;
  // The frame callback that uses game is registered under this owner; declared after game, it is
  // destroyed before it.
  Owner clock;
  int64_t nowMs = 1'700'000'000'000;  // does not move by itself, so that a slow machine misses no deadline
  pid_t secondProcess = 0;

  // Stops a second client that is still running, as after a failed assertion, and waitpid then
  // collects it. The socket is closed here already, because the base destructor runs only after
  // game is gone.
  ~FirstOfTwoClients() override {
    if (secondProcess > 0 && kill(secondProcess, SIGKILL) == 0) waitpid(secondProcess, nullptr, 0);
    serverSocket().close();
  }
  // The order matters: the server listens and is stepped in each frame before anna logs in, and
  // anna is on the map before the second process starts, because bo first asks her for friendship.
  bool startBothClients(const std::string& testOfSecond) {
    // bo invites from the list of nearby players without checking a name, so no bots should stand
    // there.
    game.world.bots.botsPerMap = 0;
    game.world.feature<Veterans>();
    // Port 0 lets the system pick a free port; both clients then use game.web.gamePort.
    game.listen(sandbox::Listeners::open(0, 0));
    app().runEveryFrame(clock, [this] {
      game.step(nowMs);
      return true;
    });
    if (!enter(game.web.gamePort, "anna", "安娜", WOMAN)) return false;
    secondProcess = startSecondClient(game.web.gamePort, testOfSecond);
    return secondProcess != 0;
  }
  bool waitForSuccessOfSecond() {
    int status = -1;
    if (!waitFor([&] { return waitpid(secondProcess, &status, WNOHANG) == secondProcess; })) return false;
    // The process has been collected, so the destructor must not kill this id any more.
    secondProcess = 0;
    // 0 means a normal exit with code 0, which googletest gives when no test failed.
    return status == 0;
  }
};

struct SecondOfTwoClients : TwoClients {
  // Each test of bo begins with anna as an online friend; if this fails or is skipped, the test
  // body does not run.
  void SetUp() override {
    const char* port = std::getenv(PORT_OF_FIRST);
    if (!port) GTEST_SKIP() << "started by the first client";
    ASSERT_TRUE(enter(std::atoi(port), "bo", "阿波", MAN));
    CommonMessageAdder::sendAddFriend(sandbox::FIRST_SERVER, "安娜");
    ASSERT_TRUE(waitFor([] { return !models::friendList->getOnlineList().empty(); }));
  }
};

TEST_F(FirstOfTwoClients, BecomeFriendsAndATeamTalkAndGiveGold) {
  ASSERT_TRUE(startBothClients("BorrowsGold"));

  ASSERT_TRUE(tapIcon("friendIcon"));
  tap("listView/agreeBtn");
  ASSERT_TRUE(tapIcon("teamIcon"));
  tap("listView/agreeBtn");
  ASSERT_TRUE(tapIcon("chatIcon"));
  // The list leaves out the player herself: two are in the team, one is listed.
  EXPECT_EQ(models::teamData->getPlayerList().size(), 1u);
  tap("giveBtn");
  tap("go_Btn");
  tap("nomalBtn1");
  // Sent after the gift, because bo opens the mailbox on reading exactly these words.
  sendChat("寄给你了");

  ASSERT_TRUE(waitForSuccessOfSecond());
  EXPECT_EQ(selfInfo().moneyInfo.gold, START_GOLD - 50);
  EXPECT_TRUE(waitFor([] { return models::friendList->getOnlineList().empty(); }));
  nowMs += 60'000;  // bo's place in the team is kept for a minute
  EXPECT_TRUE(waitFor([] { return models::teamData->getPlayerList().empty(); }));
}

// The part after DISABLED_ has to match the name that the first client passes to startBothClients.
TEST_F(SecondOfTwoClients, DISABLED_BorrowsGold) {
  tap("mapBtn");
  tap("nearBtn");
  ASSERT_TRUE(waitForWidget("playerList/chooseBtn"));
  tap("inviteBtn");
  ASSERT_TRUE(waitFor([] { return models::teamData->isLeader(); }));
  tap("closeBtn");
  openPage(PanelTab::friend_);
  sendChat("借点钻石");
  auto anna = models::teamData->getPlayerList().at(0)->userId;
  ASSERT_TRUE(waitFor([=] { return models::chatItemList->getPrivateList(anna).back()->message == "寄给你了"; }));
  globalManager.uiPanelContainer->close();

  ASSERT_TRUE(tapIcon("mailIcon"));
  tap("letterBoard");
  tap("backBtn_Copy0");
  EXPECT_TRUE(waitFor([] { return selfInfo().moneyInfo.gold == START_GOLD + 50; }));
}

TEST_F(FirstOfTwoClients, ExchangeFlowersMarrySwearAndPart) {
  ASSERT_TRUE(startBothClients("Courts"));
  ASSERT_TRUE(tapIcon("friendIcon"));
  tap("listView/agreeBtn");
  ASSERT_TRUE(waitForWidget("huiKuiBtn"));
  tap("huiKuiBtn");
  tap("goBtn");
  confirm();
  ASSERT_TRUE(waitForWidget("acceptBtn"));
  tap("acceptBtn");
  tapBeside("goBtn", "closeBtn");
  ASSERT_TRUE(waitFor([] { return models::marryInfo->marryName == "阿波"; }));
  ASSERT_TRUE(waitFor([] {
    return std::ranges::count(models::chatItemList->getChatItemList(ChannelType::WORLD), "我们成亲了#01",
                              [](auto& line) { return line->message; }) == 1;
  }));
  EXPECT_EQ(selfInfo().moneyInfo.gold, START_GOLD - 99) << "anna has paid for the flowers only: bo pays for the ring";

  auto& third = *game.world.bots.nearLevel(70, 1).at(0);
  // The oath screen lets anna pick from her friends, so the bot is made one directly on the
  // server.
  game.world.feature<sandbox::Friends>().befriend(selfInfo().userId, third.id);
  ASSERT_TRUE(waitFor([&] { return models::friendList->isFriend(third.id); }));
  openPage(PanelTab::oath);
  tap("desLayer/getBtn");
  scene().at<EditBox>("nameInput").text("岁寒三友");
  pickFriend("dropDownImg_2", "阿波");
  pickFriend("dropDownImg", third.name);
  tap("grade1");
  tapBeside("grade1", "okBtn");
  confirm();
  ASSERT_TRUE(waitFor([&] { return !has("nameInput"); }));
  nowMs += 3000;  // the bot needs some time to agree
  ASSERT_TRUE(waitFor([] { return models::oathInfo->oathPosition == 1; }));

  ASSERT_TRUE(waitForSuccessOfSecond());
  EXPECT_TRUE(waitFor([] { return !models::marryInfo->isMarried(); }));
}

TEST_F(SecondOfTwoClients, DISABLED_Courts) {
  openPage(PanelTab::lirevan);
  tap("flowerBtn");
  pickFriend("dropDownImg", "安娜");
  tap("goBtn");
  confirm();
  ASSERT_TRUE(waitForWidget("huiKuiBtn"));
  tapBeside("huiKuiBtn", "closeBtn");
  tapBeside("goBtn", "closeBtn");
  // This comes from anna's return gift, for which she pays 99 gold in her own test.
  EXPECT_EQ(selfInfo().charm, 99);

  tap("desLayer/getBtn");
  pickFriend("dropDownImg", "安娜");
  tap("grade1");
  tapBeside("grade1", "okBtn");
  confirm();
  ASSERT_TRUE(waitFor([] { return models::marryInfo->marryName == "安娜"; }));
  tap("chatBtn");
  sendChat("我们成亲了#01");

  ASSERT_TRUE(waitForWidget("acceptBtn"));
  tap("acceptBtn");
  // anna's test has to see both the marriage and the oath before bo parts, so bo waits for the
  // oath first.
  ASSERT_TRUE(waitFor([] { return models::oathInfo->oathName == "岁寒三友"; }));
  tapBeside("lockBtn", "closeBtn");
  openPage(PanelTab::lirevan);
  tap("giveUpBtn");
  tap("acceptBtn");
  EXPECT_TRUE(waitFor([] { return !models::marryInfo->isMarried(); }));
}

}  // namespace
