// Saves pictures of all screens of the login.
#include <map>

#include "boot/login/start_login_queuing_panel.h"
#include "tests/boot/login_test.h"
#include "tests/support/game_data.h"

namespace {
// Hands the list to the socket as if the server had sent it, then gives the screen a second to
// react.
void sendRoles(const AccountUsreReturn& list) {
  serverSocket().deliver(MessageType::ACCOUNT_USRE_RETURN, ByteWriter().record(list).take());
  runSeconds(1);
}
// The career also serves as the user's id, so the roles of one list need different careers.
AccountUsreReturn::Role role(const char* name, int level, int career) {
  AccountUsreReturn::Role hero;
  hero.userId = career;
  hero.nickName = name;
  hero.level = level;
  hero.career = Career{career};
  return hero;
}
void openLogin() { modules().open(ModuleType::startLib); }
// installLogin() reads the configuration anew, so the list of servers can be replaced only after
// it.
void manyServers(Game& game) {
  installLogin(game);
  auto& list = globalData.config.server_list;
  list.clear();
  const std::map<int, std::string> unusualStates{{3, "0"}, {9, "2"}, {10, "1"}, {11, "4"}};  // by the server's number
  int number = 0;
  for (const char* name : {"青云镇", "桃花林", "落霞坡", "黑风谷", "听雨楼", "望月台", "剑门关", "白鹿原", "云梦泽", "不周山", "长安城"}) {
    ++number;
    // A server without an entry above gets state 3. The third one, for example, becomes S3-落霞坡
    // with state 0.
    std::string id = std::to_string(number), state = unusualStates.contains(number) ? unusualStates.at(number) : "3";
    list.push_back({id, "S" + id + "-" + name, state, "127.0.0.1"});
  }
  // Both servers named here also have unusual states, 0 and 1, so the picture covers these
  // combinations.
  storage().text("LOCAL_SERVER_KEY", "[3,10]");
}
}  // namespace

TEST(LoginPicture, Looks) {
  checkScreenPicture("login", {installLogin}, openLogin);
  checkScreenPicture("login_kinds", {[](Game& game) {
                       installLogin(game);
                       globalData.sdkId = YYB_SDK_ID;
                     }},
                     openLogin);
  checkScreenPicture("login_busy", {installLogin}, [] {
    openLogin();
    layers().showLoginPanel(texts("StartController.text4"));
  });
  checkScreenPicture("login_servers", {manyServers}, [] {
    openLogin();
    finger.tap(*app().scene()->find<Widget>("passwordLayer"));
  });
  // The same tap as for the picture before, but with the servers from the configuration file and
  // no stored ones set here.
  checkScreenPicture("login_first_servers", {installLogin}, [] {
    openLogin();
    finger.tap(*app().scene()->find<Widget>("passwordLayer"));
  });
  checkScreenPicture("login_queue", {installLogin}, [] {
    openLogin();
    // Static, because the panel must still exist after this function has returned, when the
    // picture is taken.
    static PanelSlot<StartLoginQueuingPanel> panel;
    panel.open(120, 300, 5, [] {});
  });
  checkScreenPicture("login_roles", {installLogin}, [] {
    openLogin();
    sendRoles({.roles = {role("沈听澜", 42, 1), role("青禾", 17, 3), role("苏晚晴", 5, 5)}});
  });
  checkScreenPicture("login_create", {installLogin}, [] {
    openLogin();
    // An account without roles is led to the creation of a hero.
    sendRoles({});
  });
  checkScreenPicture("login_arrival", {installLogin}, [] {
    openLogin();
    Login login;
    login.userId = 1;
    login.mapId = 1001;
    auto& figure = login.self.detail.figure;
    figure.nick = "苏晚晴";
    figure.level = 5;
    figure.career = Career{5};
    // The tables come first, so that the picture does not depend on how fast they load.
    waitForTables();
    serverSocket().deliver(MessageType::LOGIN, ByteWriter().record(login).take());
    layers().setCheckDisconnect(false);  // otherwise the missing server would be reported
  });
}
