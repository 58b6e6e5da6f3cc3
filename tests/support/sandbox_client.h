#pragma once
// Connects the client to a sandbox in the same process and enters the world with a new hero. The test first installs the features that it
// needs, but not the login screens.
#include "core/events/global.h"
#include "core/events/modules.h"
#include "core/events/scene.h"
#include "core/global_manager.h"
#include "core/modules.h"
#include "data/model/hero/self_player_info.h"
#include "data/models.h"
#include "data/static/table/table_loader.h"
#include "engine/app/app.h"
#include "engine/app/finger.h"
#include "sandbox/sandbox.h"
#include "tests/support/reconnect.h"
#include "ui/kit/windows/container_manager.h"
#include "world/objects/scene_info.h"
#include "world/scene/scene_module.h"

class SandboxClient : public Owner {
 public:
  sandbox::Sandbox game;
  int readyMapCount = 0;

  SandboxClient() {
    loadTables();
    game.world.bots.botsPerMap = 0;
    serverSocket().setTransport([this](auto&, int) { return game.pipe(); });
    app().runEveryFrame(*this, [this] {
      game.step(1'700'000'000'000 + timeMs());
      return true;
    });
    auto& server = serverSocket();
    server.on(MessageType::ACCOUNT_USRE_RETURN, [](auto&) { serverSocket().send(MessageType::ACCOUNT_CREATE, {Career{1}, 1, "安娜"}); });
    server.on(MessageType::ACCOUNT_CREATE, [](auto& hero) { serverSocket().send(MessageType::ACCOUNT_SELECT, {hero.userId}); });
    server.on(MessageType::LOGIN, [](auto& login) {
      enterRole(login);
      modules().open(ModuleType::scene);
    });
    bus().addEventListener(GlobalEventType::scene_mapReady, &SandboxClient::onMapReady, this);
    connect();
  }
  ~SandboxClient() {
    serverSocket().close();
    serverSocket().setTransport({});
    modules().clear();
  }

  void connect() {
    serverSocket().connect("sandbox", 1, *this,
                           [](bool) { serverSocket().send(MessageType::ACCOUNT_LOGIN, reconnectRequest(selfInfo().userId)); });
  }
  bool waitForMap() {  // until the next map is ready; false if it takes too long
    return app().runUntil([&, before = readyMapCount] { return readyMapCount > before; });
  }
  sandbox::Player& serverHero() { return *game.world.players.at(selfInfo().userId); }
  void tapGround(Point place) { finger.tap(layers().sceneObjContainer->toWindow({place.x, app().windowSize().h - place.y})); }

 private:
  void onMapReady() { ++readyMapCount; }
};
