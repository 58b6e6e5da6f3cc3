#include "tests/boot/login_test.h"

#include "data/model/hero/self_player_info.h"
#include "engine/app/touches.h"
#include "engine/scene/scroll.h"
#include "protocol/message_type.h"
#include "protocol/system.h"

TEST_F(LoginTest, ANewHeroIsFoundAgainAfterSigningOut) {
  login();
  ASSERT_TRUE(waitForWidget("createBtn"));
  EXPECT_FALSE(text("nickLabel").empty());  // a random name is offered
  typeInto("nickLabel", "听雨客");
  tap("career3btn");
  EXPECT_EQ(text("nickLabel"), "听雨客");  // a typed name stays when the career changes
  tap("createBtn");
  ASSERT_TRUE(waitForWorld());
  EXPECT_EQ(selfInfo().nick, "听雨客");
  EXPECT_EQ(selfInfo().career, 3);

  tap("menuBtn");
  ASSERT_TRUE(app().runUntil([&] { return touches().canReach(widget("setupBtn")); }));
  tap("setupBtn");
  tap("changeIdBtn");
  tap("nomalBtn2");  // signs out, although a task is left to do
  ASSERT_TRUE(waitForWidget("quickBtn"));
  EXPECT_FALSE(serverSocket().isConnected());
  EXPECT_EQ(text("accountInput"), "anna");
  tap("quickBtn");  // the name of the account is still filled in, but not the password
  EXPECT_TRUE(showsText("StartLoginView.text4"));
  typeInto("passwordInput", "secret");
  tap("quickBtn");
  ASSERT_TRUE(waitForWidget("enterBtn"));
  EXPECT_EQ(text("roleList/nameLabel"), "听雨客");
  tap("enterBtn");
  EXPECT_TRUE(waitForWorld());
}

TEST_F(LoginTest, AnAccountIsFoundDespiteCapitalsOrSpacesAndOpensItsLastServer) {
  auto enter = [this](const char* account, const char* button) {
    login(account);
    ASSERT_TRUE(waitForWidget(button)) << account;
    if (button == std::string_view("createBtn")) typeInto("nickLabel", account);  // the random names for two heroes may be the same
    tap(button);
    ASSERT_TRUE(waitForWorld());
  };
  game.store.checkOrSetPassword("sandbox_old ", "secret");
  game.store.create("sandbox_old ", 1, "旧人", Career{1}, 0);
  enter("Old", "enterBtn");
  enter("anna", "createBtn");
  modules().open(ModuleType::startLib);
  tap("passwordLayer");
  tap("server1/board3_Copy2");  // the newest server is the first one
  enter("bo", "createBtn");
  EXPECT_EQ(selfInfo().serverId, 2);
  enter("Anna ", "enterBtn");
  EXPECT_EQ(selfInfo().serverId, 1);
  EXPECT_EQ(storage().text("LOCAL_ACCOUNT_KEY"), "Anna");

  modules().open(ModuleType::startLib);
  tap("passwordLayer");
  tap("server1/board3_Copy2");
  login("anna");
  ASSERT_TRUE(waitForWidget("createBtn")) << "anna has no hero on the newest server";
  tap("backBtn");
  enter("anna", "enterBtn");
}

// The server closes the connection when it receives the request of a step. After a tap on the retry button, the player continues with
// this step.
TEST_F(LoginTest, ALostConnectionIsRestoredAtEachStepOfTheLogin) {
  for (int step : std::vector<int>{MessageType::ACCOUNT_LOGIN, MessageType::ACCOUNT_CREATE, MessageType::ACCOUNT_SELECT}) {
    SCOPED_TRACE(messageName(step));
    std::string account = "player" + std::to_string(step);
    game.injectedFaults.hangUpType = step;
    login(account);
    if (step != MessageType::ACCOUNT_LOGIN) {
      ASSERT_TRUE(waitForWidget("createBtn"));
      typeInto("nickLabel", "旅人" + std::to_string(step % 10));
      tap("createBtn");
    }
    ASSERT_TRUE(waitForWidget("nomalBtn1"));
    EXPECT_TRUE(showsText("ContainerManager.text1"));
    game.injectedFaults.hangUpType = 0;
    tap("nomalBtn1");
    bool made = step == MessageType::ACCOUNT_SELECT;  // the hero was created before the connection was lost
    ASSERT_TRUE(waitForWidget(made ? "enterBtn" : "createBtn"));
    tap(made ? "enterBtn" : "createBtn");
    ASSERT_TRUE(waitForWorld());
  }
}

TEST_F(LoginTest, AfterALostConnectionInTheGameTheSameHeroIsBack) {
  login();
  ASSERT_TRUE(waitForWidget("createBtn"));
  tap("createBtn");
  ASSERT_TRUE(waitForWorld());
  int64_t hero = selfInfo().userId;
  isOffline = true;
  game.injectedFaults.hangUpType = MessageType::ACCOUNT_HEARTBEAT;
  ASSERT_TRUE(app().runUntil([&] { return !serverSocket().isConnected(); }, 60 * 40));
  ASSERT_TRUE(waitForWidget("nomalBtn1"));
  tap("nomalBtn1");  // the server is still away: the player can try again or leave
  ASSERT_TRUE(waitForWidget("nomalBtn1"));
  EXPECT_TRUE(showsText("StartController.text1"));
  isOffline = false;
  game.injectedFaults.hangUpType = 0;
  tap("nomalBtn1");
  ASSERT_TRUE(waitForWorld());
  EXPECT_EQ(selfInfo().userId, hero);
}

// The login service tells why a game server is closed, but needs the password for that. After a lost network, no password is needed.
TEST_F(LoginTest, OnlyAClosedServerRequiresThePasswordAgain) {
  login();
  ASSERT_TRUE(waitForWidget("createBtn"));
  auto loseConnection = [&](bool& cause) {
    cause = true;
    serverSocket().close();
    ASSERT_TRUE(waitForWidget("nomalBtn1"));
    tap("nomalBtn1");
    ASSERT_TRUE(app().runUntil([&] { return showsText("StartController.text1"); }));
    tap("nomalBtn2");
    ASSERT_TRUE(waitForWidget("quickBtn"));
    cause = false;
    app().runFrames(30);
    tap("quickBtn");
  };
  loseConnection(isOffline);
  ASSERT_TRUE(waitForWidget("createBtn"));
  loseConnection(isGameServerClosed);
  EXPECT_TRUE(showsText("StartLoginView.text4"));
}

// Another account must never enter the game with the hero of the previous one.
TEST_F(LoginTest, AfterALostConnectionAnotherAccountChoosesItsHeroAgain) {
  login("anna");
  ASSERT_TRUE(waitForWidget("createBtn"));
  tap("createBtn");
  ASSERT_TRUE(waitForWorld());
  login("bo");
  ASSERT_TRUE(waitForWidget("createBtn"));
  serverSocket().close();
  ASSERT_TRUE(waitForWidget("nomalBtn1"));
  tap("nomalBtn1");
  ASSERT_TRUE(waitForWidget("createBtn"));
  EXPECT_EQ(game.complaints.lines, std::vector<std::string>());
}

// After each failure, the login screen can be used again.
TEST_F(LoginTest, EachLoginFailureTellsItsReason) {
  game.injectedFaults.webError = 500;
  login();
  EXPECT_TRUE(app().runUntil([&] { return showsText("StartLoginView.text5"); }));
  struct Case {
    const char* name;
    sandbox::InjectedFaults injectedFaults;
    const char* text;
  };
  for (auto& each : {Case{"full", {.refusalCode = 2}, "AccountLostConnectMessageHandler.text2"},
                     Case{"barred", {.refusalCode = 3}, "AccountLostConnectMessageHandler.text3"},
                     Case{"silent", {.unansweredTypes = {MessageType::ACCOUNT_LOGIN}}, "StartController.text2"},
                     Case{"cut list", {.truncatedType = MessageType::ACCOUNT_USRE_RETURN}, "StartController.text2"},
                     Case{"impossible length", {.badLengthType = MessageType::ACCOUNT_USRE_RETURN}, "ContainerManager.text1"}}) {
    SCOPED_TRACE(each.name);
    game.injectedFaults = each.injectedFaults;
    login();
    ASSERT_TRUE(waitForWidget("nomalBtn2"));
    EXPECT_TRUE(showsText(each.text));
    tap("nomalBtn2");
    app().runFrames(2);
    EXPECT_FALSE(has("nomalBtn2"));
    game.injectedFaults = {};
  }
  login();
  EXPECT_TRUE(waitForWidget("createBtn"));
}

TEST_F(LoginTest, AnotherProtocolVersionEndsTheProgram) {
  game.injectedFaults.version = GlobalData::weekVersion + 1;
  globalData.config.storeUrl = "https://game.example.com/download";
  login();
  ASSERT_TRUE(waitForWidget("nomalBtn1"));
  EXPECT_TRUE(showsText("AccountUserReturnMessageHandler.text1"));
  EXPECT_TRUE(showsWords(globalData.config.storeUrl));
  tap("nomalBtn1");
  EXPECT_TRUE(app().isQuitting());
}

TEST_F(LoginTest, AWrongPasswordIsAskedForAgain) {
  login("anna", "");
  EXPECT_TRUE(showsText("StartLoginView.text4"));
  login("anna", "right");
  ASSERT_TRUE(waitForWidget("createBtn"));
  login("anna", "wrong");
  ASSERT_TRUE(app().runUntil([&] { return showsText("StartLoginView.text6"); }));
  auto& box = dynamic_cast<EditBox&>(widget("passwordInput"));
  EXPECT_TRUE(box.isFocused());
  EXPECT_EQ(box.text(), "");
}

TEST_F(LoginTest, NamesAreRefusedWithTheirReason) {
  game.store.create("bo", 1, "云雀", Career{1}, 0);
  login();
  ASSERT_TRUE(waitForWidget("createBtn"));
  for (auto [name, reason] : {std::pair{"云", "StartCreateRoleView.text1"},
                              {"一二三四五六七", "StartCreateRoleView.text2"},
                              {"小GM", "StartCreateRoleView.text3"}}) {
    typeInto("nickLabel", name);
    tap("createBtn");
    EXPECT_TRUE(showsText(reason)) << name;
  }
  typeInto("nickLabel", "云雀");
  tap("createBtn");
  runSeconds(1);
  finger.type("云雀儿");  // the first name is taken, and another one can be typed immediately
  finger.pressKey("return");
  EXPECT_TRUE(waitForWorld());
}

TEST_F(LoginTest, AnotherServerIsChosenFromThePages) {
  auto& list = globalData.config.server_list;
  list.clear();
  for (int i = 1; i <= 9; ++i) list.push_back({std::to_string(i), "S" + std::to_string(i) + "-x", i == 9 ? "0" : "3", "", 1});
  modules().open(ModuleType::startLib);
  tap("passwordLayer");
  auto& pages = dynamic_cast<ListView&>(widget("serverList1"));
  ASSERT_EQ(pages.count(), 3);
  EXPECT_EQ(pages.item(1)->text(), "S9-S9");  // the newest servers come first
  tap("server1/board3_Copy2");                // this server is closed: a message says so, and the list stays open
  EXPECT_TRUE(showsText("scene.startTips8"));
  tap("nomalBtn1");
  finger.tap(*pages.item(2));
  app().runFrames(1);
  EXPECT_EQ(text("server1/txtName"), "S1-x");
  tap("server4/board3_Copy2");
  EXPECT_EQ(text("server_label"), "S4-x");
  EXPECT_FALSE(has("serverList1"));
}

TEST_F(LoginTest, ASwipeBringsTheNextCareer) {
  login();
  ASSERT_TRUE(waitForWidget("createBtn"));
  tap("career6btn");
  auto career = [&] { return text("careerInfoLabel"); };
  Point middle = widget("swipeArea").windowRect().centre();
  struct Case {
    float distance;
    int career;
  };
  for (auto [distance, number] : {Case{-50, 6}, Case{-51, 1}, Case{51, 6}, Case{60, 5}}) {
    finger.drag(middle, {middle.x + distance, middle.y});
    app().runFrames(1);
    EXPECT_EQ(career(), texts("StartCreateRoleView.text" + std::to_string(number * 4))) << distance;
  }
}
