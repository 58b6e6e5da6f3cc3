// Leaves pictures of the screens on the way in.
#include "boot/login/start_controller.h"
#include "boot/login/start_login_queuing_panel.h"
#include "boot/login/start_module.h"
#include "core/module_type.h"
#include "features/settings/install.h"
#include "tests/support/screen_test.h"

namespace {
void installLogin(Game&) {
  globalData.config = {};
  readConfig(files::read("res/config.json").value_or(""));
  modules().add<StartModule>(ModuleType::startLib);
}
void say(const AccountUsreReturn& list) {
  ByteWriter out;
  out.record(list);
  serverSocket().deliver(MessageType::ACCOUNT_USRE_RETURN, out.bytes());
}
AccountUsreReturn::Role role(const char* name, int level, int career) {
  AccountUsreReturn::Role hero;
  hero.userId = career, hero.nickName = name, hero.level = level, hero.career = career;
  return hero;
}
}  // namespace

TEST(LoginPicture, Looks) {
  screenPicture("login", {installLogin}, [] { modules().open(ModuleType::startLib, 1); });
  screenPicture("login_roles", {installLogin}, [] {
    modules().open(ModuleType::startLib, 1);
    AccountUsreReturn list;
    list.roles = {role("沈听澜", 42, 1), role("青禾", 17, 3), role("苏晚晴", 5, 5)};
    say(list);
    app().frames(60);
  });
  screenPicture("login_create", {installLogin}, [] {
    modules().open(ModuleType::startLib, 1);
    say({});
    app().frames(60);
  });
}
