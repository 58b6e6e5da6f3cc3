// Saves pictures of all screens of the login.
#include "boot/login/start_login_queuing_panel.h"
#include "tests/boot/login_test.h"

namespace {
void say(const AccountUsreReturn& list) {
  serverSocket().deliver(MessageType::ACCOUNT_USRE_RETURN, ByteWriter().record(list).take());
  app().frames(60);
}
AccountUsreReturn::Role role(const char* name, int level, int career) {
  AccountUsreReturn::Role hero;
  hero.userId = career, hero.nickName = name, hero.level = level, hero.career = career;
  return hero;
}
void openLogin() { modules().open(ModuleType::startLib); }
void manyServers(Game& game) {
  installLogin(game);
  auto& list = globalData.config.server_list;
  list.clear();
  int number = 0;
  for (const char* name : {"青云镇", "桃花林", "落霞坡", "黑风谷", "听雨楼", "望月台", "剑门关", "白鹿原", "云梦泽", "不周山", "长安城"}) {
    std::string id = std::to_string(++number);
    list.push_back({id, "S" + id + "-" + name,
                    number == 11   ? "4"
                    : number == 10 ? "1"
                    : number == 9  ? "2"
                    : number == 3  ? "0"
                                   : "3",
                    "127.0.0.1"});
  }
  storage().text("LOCAL_SERVER_KEY", "[3,10]");
}
}  // namespace

TEST(LoginPicture, Looks) {
  screenPicture("login", {installLogin}, openLogin);
  screenPicture("login_kinds", {[](Game& game) {
                  installLogin(game);
                  globalData.sdkId = 29;
                }},
                openLogin);
  screenPicture("login_busy", {installLogin}, [] {
    openLogin();
    layers().showLoginPanel(texts("StartController.text4"));
  });
  screenPicture("login_servers", {manyServers}, [] {
    openLogin();
    finger.tap(*app().scene()->find<Widget>("passwordLayer"));
  });
  screenPicture("login_first_servers", {installLogin}, [] {
    openLogin();
    finger.tap(*app().scene()->find<Widget>("passwordLayer"));
  });
  screenPicture("login_queue", {installLogin}, [] {
    openLogin();
    static PanelSlot<StartLoginQueuingPanel> panel;
    panel.open(120, 300, 5, [] {});
  });
  screenPicture("login_roles", {installLogin}, [] {
    openLogin();
    say({.roles = {role("沈听澜", 42, 1), role("青禾", 17, 3), role("苏晚晴", 5, 5)}});
  });
  screenPicture("login_create", {installLogin}, [] {
    openLogin();
    say({});
  });
  screenPicture("login_arrival", {installLogin}, [] {
    openLogin();
    Login login;
    login.userId = 1;
    login.mapId = 1001;
    auto& figure = login.self.detail.figure;
    figure.nick = "苏晚晴", figure.level = 5, figure.career = 5;
    app().frames(200);  // until the tables are loaded
    serverSocket().deliver(MessageType::LOGIN, ByteWriter().record(login).take());
    layers().setCheckDisconnect(false);  // otherwise the missing server would be reported
  });
}
