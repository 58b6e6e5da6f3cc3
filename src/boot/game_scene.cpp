#include "boot/game_scene.h"

#include "boot/base_sdk_handler.h"
#include "boot/common_letters.h"
#include "boot/install.h"
#include "boot/resource_update_util.h"
#include "boot/splash.h"
#include "boot/update_view.h"
#include "core/events/modules.h"
#include "core/global_data.h"
#include "core/global_manager.h"
#include "core/modules.h"
#include "core/paths.h"
#include "core/sdk_call.h"
#include "core/texts.h"
#include "engine/app/app.h"
#include "engine/draw/textures.h"
#include "engine/services/files.h"
#include "engine/services/socket.h"
#include "ui/kit/figures/source_cache_manager.h"
#include "ui/kit/install.h"
#include "ui/kit/windows/container_manager.h"

namespace {
constexpr int ABOVE_LAYERS = 50;
constexpr int SDK_PATIENCE = 15;  // seconds until the player may choose not to wait for the SDK

std::string loginScenery() { return paths::getPlatFromPath(globalData.sources, "login_loginBg.png"); }
}  // namespace

void gameRestart(std::string_view server) {
  app().show(*make<Scene>());
  app().show(*make<GameScene>(server));
}

GameScene::GameScene(std::string_view server) {
  globalData = {};
  globalData.sdkId = sdkBridge().sdkId();
  // Reads the shipped file, even if an update contains another, because this file says where updates come from.
  readConfig(files::readPlace(app().options().dataFolder + "/res/config.json").value_or(""));
  if (!server.empty()) globalData.config.onlyServer(server);
  GameUpdate::readInstalledVersion();
  showSplash(*this, [this] {
    splashOver_ = true;
    openLogin();
  });
  loadInterface(*this, [this] { start(); });
  textures().file(loginScenery());  // starts to load the picture, without waiting for it
}

GameScene::~GameScene() = default;

void GameScene::dispose() {
  sdkBridge().onCallback({});
  if (game_) layers().closeAll();
  Scene::dispose();  // before game_ is reset, because screens still use the game when they close
  game_.reset();
  serverSocket().close();
}

void GameScene::start() {
  updateView_ = make<UpdateView>();
  add(*updateView_, ABOVE_LAYERS);
  prepareLetters(*this);
  update_.emplace(*updateView_, [this] { app().soon(*this, [this] { enterGame(); }); });
  globalData.config.bigVersion = globalData.bigVersion = "0.1";
  if (globalData.inSDK()) return initSdk();
  useSdkBridge(nullptr);  // an SDK may be present but not in use
  update_->checkUpdate();
}

// The update begins when the SDK is ready, or when the player chooses not to wait for it any longer.
void GameScene::initSdk() {
  sdkBridge().onCallback([this](int status, const std::string&) {
    if (status == SdkReport::initComplete_call) leaveSdkWait();
  });
  updateView_->setTips(texts("GameUpdate.text8"));
  updateView_->run(sequence(delay(SDK_PATIENCE), call([this] {
                              updateView_->fail(texts("GameUpdate.text9"), SDK_PATIENCE, [this] { initSdk(); }, [this] { leaveSdkWait(); });
                            })));
  sdkBridge().call(SdkCall::initSdk);
  if (auto version = sdkBridge().call(SdkCall::getBigVersion); !version.empty())
    globalData.config.bigVersion = globalData.bigVersion = version;
}

// Ends the wait for the SDK and begins the update. The callback is removed, because an SDK may still answer after the player has stopped
// waiting for it, and the update must begin only once.
void GameScene::leaveSdkWait() {
  sdkBridge().onCallback({});
  updateView_->goOn([this] { update_->checkUpdate(); });
}

void GameScene::enterGame() {
  if (!update_->installed()) return handOver();
  forgetTexts();
  frames().removeAll();
  textures().releaseAll();
  loadInterface(*this, [this] { handOver(); });
}

void GameScene::handOver() {
  game_.emplace();
  installGame(*game_, *this);
  game_->keep<BaseSdkHandler>();
  game_->keep<ResourceUpdateUtil>();
  globalManager.sourceCacheManager->addQuote(
      *updateView_, loginScenery(),
      [this] {
        sceneryThere_ = true;
        openLogin();
      },
      SourceStaticType::clearFiveM);
  globalManager.sourceCacheManager->addQuote(*updateView_, paths::getPlatFromPath(globalData.sources, "logo.png"));
}

// Does nothing until the splash is over and the background of the login screen is loaded.
void GameScene::openLogin() {
  if (!splashOver_ || !sceneryThere_) return;
  modules().open(ModuleType::startLib);
  updateView_->dispose();
}
