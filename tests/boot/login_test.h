#pragma once
// Logging in to the sandbox, the project's small game server. It runs in the test's own process, on the test's clock.
#include "boot/login/start_controller.h"
#include "core/events/modules.h"
#include "core/global_data.h"
#include "core/global_manager.h"
#include "core/modules.h"
#include "core/texts.h"
#include "engine/scene/edit_box.h"
#include "engine/services/services.h"
#include "features/settings/install.h"
#include "hud/install.h"
#include "net/install.h"
#include "sandbox/sandbox.h"
#include "tests/support/screen_test.h"
#include "world/install.h"
#include "world/scene/scene_module.h"

inline void installLogin(Game&) {
  globalData.config = {};
  readConfig(files::read("res/config.json").value_or(""));
  modules().add<StartController>(ModuleType::startLib, &StartController::open);
}

class LoginTest : public ScreenTest {
 protected:
  explicit LoginTest(Install channel = [](Game&) {})
      : ScreenTest({channel, installNet, installWorld, installHud, installLogin, installSettings}) {
    serverSocket().setTransport(
        [this](const std::string&, int) { return isOffline || isGameServerClosed ? closedConnection() : game.pipe(); });
    http::setTestServer([this](std::string_view url) { return isOffline ? "" : readWebPage(url); });
    app().runEveryFrame(clock_, [this] {
      unixMs_ += 17;
      game.step(unixMs_);
      return true;
    });
  }
  ~LoginTest() override {
    serverSocket().close();
    serverSocket().setTransport({});
    http::setTestServer({});
    EXPECT_EQ(game.complaints.lines, std::vector<std::string>());
  }

  bool waitForWidget(std::string_view name) {
    return app().runUntil([&] { return scene().find<Widget>(name); }, 60 * 30);
  }
  bool waitForWorld() {  // until the hero is on the map and the loading screen is gone
    return app().runUntil([&] { return globalManager.sceneModule && globalManager.sceneModule->isOnMap() && !has("loadingBar"); }, 60 * 30);
  }
  void typeInto(std::string_view box, std::string_view text) { dynamic_cast<EditBox&>(widget(box)).text(text); }
  void login(std::string_view account = "anna", std::string_view password = "secret") {
    modules().open(ModuleType::startLib);
    typeInto("accountInput", account);
    typeInto("passwordInput", password);
    tap("quickBtn");
  }
  // Whether the text with this key is on the screen, at least its first line.
  bool showsText(std::string_view key) {
    std::string wanted = texts(key);
    return showsWords(wanted.substr(0, wanted.find_first_of("\n%")));
  }
  bool showsWords(std::string_view words) { return visibleTexts(scene()).find(words) != std::string::npos; }

  sandbox::Sandbox game;
  bool isOffline = false;           // neither the web nor the game server can be reached
  bool isGameServerClosed = false;  // only the game server cannot be reached

 private:
  static std::unique_ptr<Transport> closedConnection() {
    auto connection = pipeTransport().first;
    connection->close();
    return connection;
  }
  std::string readWebPage(std::string_view url) {
    auto answer = game.web.answer(url.substr(url.find('/', url.find("://") + 3)));
    return answer.status == 200 ? answer.body : "";
  }
  static std::string visibleTexts(const Node& node) {
    auto* widget = dynamic_cast<const Widget*>(&node);
    if (!node.visible() || (widget && !widget->enabled())) return "";
    std::string all = widget ? widget->text() + "\n" : "";
    for (auto& child : node.children()) all += visibleTexts(*child);
    return all;
  }
  Owner clock_;
  int64_t unixMs_ = 1'700'000'000'000;
};
