#include "tests/boot/login_test.h"

#include "data/model/hero/self_player_info.h"
#include "engine/scene/scroll.h"
#include "protocol/message_type.h"
#include "protocol/system.h"

TEST_F(LoginTest, ANewHeroIsFoundAgainAfterSigningOut) {
  login();
  ASSERT_TRUE(comes("createBtn"));
  EXPECT_FALSE(text("nickLabel").empty());  // a random name is offered
  write("nickLabel", "听雨客");
  tap("career3btn");
  EXPECT_EQ(text("nickLabel"), "听雨客");  // a typed name stays when the career changes
  tap("createBtn");
  ASSERT_TRUE(arrives());
  EXPECT_EQ(selfInfo().nick, "听雨客");
  EXPECT_EQ(selfInfo().career, 3);

  tap("menuBtn");
  app().frames(30);
  tap("setupBtn");
  tap("changeIdBtn");
  tap("nomalBtn2");  // signs out, although a task is left to do
  ASSERT_TRUE(comes("quickBtn"));
  EXPECT_FALSE(serverSocket().connected());
  EXPECT_EQ(text("accountInput"), "anna");
  tap("quickBtn");  // the name of the account is still filled in, but not the password
  EXPECT_TRUE(reads("StartLoginView.text4"));
  write("passwordInput", "secret");
  tap("quickBtn");
  ASSERT_TRUE(comes("enterBtn"));
  EXPECT_EQ(text("roleList/nameLabel"), "听雨客");
  tap("enterBtn");
  EXPECT_TRUE(arrives());
}

TEST_F(LoginTest, AnAccountIsFoundDespiteCapitalsOrSpacesAndOpensItsLastServer) {
  auto enter = [this](const char* account, const char* button) {
    login(account);
    ASSERT_TRUE(comes(button)) << account;
    if (button == std::string_view("createBtn")) write("nickLabel", account);  // the random names for two heroes may be the same
    tap(button);
    ASSERT_TRUE(arrives());
  };
  game.store.admit("sandbox_old ", "secret");
  game.store.create("sandbox_old ", 1, "旧人", 1, 0);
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
  ASSERT_TRUE(comes("createBtn")) << "anna has no hero on the newest server";
  tap("backBtn");
  enter("anna", "enterBtn");
}

// The server closes the connection when it receives the request of a step. After a tap on the retry button, the player continues with
// this step.
TEST_F(LoginTest, ALostConnectionIsRestoredAtEachStepOfTheLogin) {
  for (int step : {MessageType::ACCOUNT_LOGIN, MessageType::ACCOUNT_CREATE, MessageType::ACCOUNT_SELECT}) {
    SCOPED_TRACE(messageName(step));
    std::string account = "player" + std::to_string(step);
    game.trouble.hangUp = step;
    login(account);
    if (step != MessageType::ACCOUNT_LOGIN) {
      ASSERT_TRUE(comes("createBtn"));
      write("nickLabel", "旅人" + std::to_string(step % 10));
      tap("createBtn");
    }
    ASSERT_TRUE(comes("nomalBtn1"));
    EXPECT_TRUE(reads("ContainerManager.text1"));
    game.trouble.hangUp = 0;
    tap("nomalBtn1");
    bool made = step == MessageType::ACCOUNT_SELECT;  // the hero was created before the connection was lost
    ASSERT_TRUE(comes(made ? "enterBtn" : "createBtn"));
    tap(made ? "enterBtn" : "createBtn");
    ASSERT_TRUE(arrives());
  }
}

TEST_F(LoginTest, AfterALostConnectionInTheGameTheSameHeroIsBack) {
  login();
  ASSERT_TRUE(comes("createBtn"));
  tap("createBtn");
  ASSERT_TRUE(arrives());
  int64_t hero = selfInfo().userId;
  away = true;
  game.trouble.hangUp = MessageType::ACCOUNT_HEARTBEAT;
  ASSERT_TRUE(app().until([&] { return !serverSocket().connected(); }, 60 * 40));
  ASSERT_TRUE(comes("nomalBtn1"));
  tap("nomalBtn1");  // the server is still away: the player can try again or leave
  ASSERT_TRUE(comes("nomalBtn1"));
  EXPECT_TRUE(reads("StartController.text1"));
  away = false;
  game.trouble.hangUp = 0;
  tap("nomalBtn1");
  ASSERT_TRUE(arrives());
  EXPECT_EQ(selfInfo().userId, hero);
}

// The login service tells why a game server is closed, but needs the password for that. After a lost network, no password is needed.
TEST_F(LoginTest, OnlyAClosedServerRequiresThePasswordAgain) {
  login();
  ASSERT_TRUE(comes("createBtn"));
  for (bool* trouble : {&away, &closed}) {
    *trouble = true;
    serverSocket().close();
    ASSERT_TRUE(comes("nomalBtn1"));
    tap("nomalBtn1");
    ASSERT_TRUE(app().until([&] { return reads("StartController.text1"); }));
    tap("nomalBtn2");
    ASSERT_TRUE(comes("quickBtn"));
    *trouble = false;
    app().frames(30);
    tap("quickBtn");
    if (trouble == &away) ASSERT_TRUE(comes("createBtn"));
  }
  EXPECT_TRUE(reads("StartLoginView.text4"));
}

// Another account must never enter the game with the hero of the previous one.
TEST_F(LoginTest, AfterALostConnectionAnotherAccountChoosesItsHeroAgain) {
  login("anna");
  ASSERT_TRUE(comes("createBtn"));
  tap("createBtn");
  ASSERT_TRUE(arrives());
  login("bo");
  ASSERT_TRUE(comes("createBtn"));
  serverSocket().close();
  ASSERT_TRUE(comes("nomalBtn1"));
  tap("nomalBtn1");
  ASSERT_TRUE(comes("createBtn"));
  EXPECT_EQ(game.complaints.lines, std::vector<std::string>());
}

// After each failure, the login screen can be used again.
TEST_F(LoginTest, EachLoginFailureTellsItsReason) {
  game.trouble.webError = 500;
  login();
  EXPECT_TRUE(app().until([&] { return reads("StartLoginView.text5"); }));
  struct Case {
    const char* name;
    sandbox::Trouble trouble;
    const char* text;
  };
  for (auto& each : {Case{"full", {.turnAway = 2}, "AccountLostConnectMessageHandler.text2"},
                     Case{"barred", {.turnAway = 3}, "AccountLostConnectMessageHandler.text3"},
                     Case{"silent", {.unanswered = {MessageType::ACCOUNT_LOGIN}}, "StartController.text2"},
                     Case{"cut list", {.cut = MessageType::ACCOUNT_USRE_RETURN}, "StartController.text2"},
                     Case{"impossible length", {.badLength = MessageType::ACCOUNT_USRE_RETURN}, "ContainerManager.text1"}}) {
    SCOPED_TRACE(each.name);
    game.trouble = each.trouble;
    login();
    ASSERT_TRUE(comes("nomalBtn2"));
    EXPECT_TRUE(reads(each.text));
    tap("nomalBtn2");
    app().frames(2);
    EXPECT_FALSE(scene().find("nomalBtn2"));
    game.trouble = {};
  }
  login();
  EXPECT_TRUE(comes("createBtn"));
}

TEST_F(LoginTest, AnotherProtocolVersionEndsTheProgram) {
  game.trouble.version = GlobalData::weekVersion + 1;
  globalData.config.storeUrl = "https://game.example.com/download";
  login();
  ASSERT_TRUE(comes("nomalBtn1"));
  EXPECT_TRUE(reads("AccountUserReturnMessageHandler.text1"));
  EXPECT_TRUE(says(globalData.config.storeUrl));
  tap("nomalBtn1");
  EXPECT_TRUE(app().quitting());
}

TEST_F(LoginTest, AWrongPasswordIsAskedForAgain) {
  login("anna", "");
  EXPECT_TRUE(reads("StartLoginView.text4"));
  login("anna", "right");
  ASSERT_TRUE(comes("createBtn"));
  login("anna", "wrong");
  ASSERT_TRUE(app().until([&] { return reads("StartLoginView.text6"); }));
  auto& box = dynamic_cast<EditBox&>(widget("passwordInput"));
  EXPECT_TRUE(box.focused());
  EXPECT_EQ(box.text(), "");
}

TEST_F(LoginTest, NamesAreRefusedWithTheirReason) {
  game.store.create("bo", 1, "云雀", 1, 0);
  login();
  ASSERT_TRUE(comes("createBtn"));
  for (auto [name, reason] : {std::pair{"云", "StartCreateRoleView.text1"},
                              {"一二三四五六七", "StartCreateRoleView.text2"},
                              {"小GM", "StartCreateRoleView.text3"}}) {
    write("nickLabel", name);
    tap("createBtn");
    EXPECT_TRUE(reads(reason)) << name;
  }
  write("nickLabel", "云雀");
  tap("createBtn");
  app().frames(60);
  finger.type("云雀儿");  // the first name is taken, and another one can be typed immediately
  finger.key("return");
  EXPECT_TRUE(arrives());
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
  EXPECT_TRUE(reads("scene.startTips8"));
  tap("nomalBtn1");
  finger.tap(*pages.item(2));
  app().frames(1);
  EXPECT_EQ(text("server1/txtName"), "S1-x");
  tap("server4/board3_Copy2");
  EXPECT_EQ(text("server_label"), "S4-x");
  EXPECT_FALSE(scene().find("serverList1"));
}

TEST_F(LoginTest, ASwipeBringsTheNextCareer) {
  login();
  ASSERT_TRUE(comes("createBtn"));
  tap("career6btn");
  auto career = [&] { return text("careerInfoLabel"); };
  Point middle = widget("swipeArea").windowRect().centre();
  struct Case {
    float distance;
    int career;
  };
  for (auto [distance, number] : {Case{-50, 6}, Case{-51, 1}, Case{51, 6}, Case{60, 5}}) {
    finger.drag(middle, {middle.x + distance, middle.y});
    app().frames(1);
    EXPECT_EQ(career(), texts("StartCreateRoleView.text" + std::to_string(number * 4))) << distance;
  }
}
