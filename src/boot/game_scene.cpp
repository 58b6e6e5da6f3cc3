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
#include "ui/install.h"
#include "ui/kit/figures/source_cache_manager.h"
#include "ui/kit/windows/container_manager.h"

namespace {
constexpr int UPDATE_VIEW_Z = 50;
constexpr int SDK_TIMEOUT_SECONDS = 15;  // then the player may choose not to wait any longer

std::string loginSceneryPath() { return paths::getPlatFromPath(globalData.sources, "login_loginBg.png"); }
}  // namespace

void gameRestart(std::string_view server) {
  app().showScene(*make<Scene>());
  app().showScene(*make<GameScene>(server));
}

GameScene::GameScene(std::string_view server) {
  globalData = {};
  globalData.sdkId = sdkBridge().sdkId();
  // Reads the shipped file, even if an update contains another, because this file says where updates come from.
  readConfig(files::readFromDisk(app().options().dataFolder + "/res/config.json").value_or(""));
  if (!server.empty()) globalData.config.useSingleServer(server);
  GameUpdate::readInstalledVersion();
  showSplash(*this, [this] {
    isSplashOver_ = true;
    openLogin();
  });
  loadInterface(*this, [this] { start(); });
  textures().load(loginSceneryPath());  // starts to load the picture, without waiting for it
}

GameScene::~GameScene() = default;

void GameScene::dispose() {
  sdkBridge().onCallback({});
  if (game_) layers().closeAllWindows();
  Scene::dispose();  // before game_ is reset, because screens still use the game when they close
  game_.reset();
  serverSocket().close();
}

void GameScene::start() {
  updateView_ = make<UpdateView>();
  add(*updateView_, UPDATE_VIEW_Z);
  prepareCommonGlyphs(*this);
  update_.emplace(*updateView_, [this] { app().runAfterStep(*this, [this] { enterGame(); }); });
  globalData.config.bigVersion = globalData.bigVersion = "0.1";
  if (globalData.inSDK()) return initSdk();
  useSdkBridge(nullptr);  // an SDK may be present but not in use
  update_->checkUpdate();
}

// The update begins when the SDK is ready, or when the player chooses not to wait for it any longer.
void GameScene::initSdk() {
  sdkBridge().onCallback([this](int status, const std::string&) {
    if (status == SdkReport::initComplete_call) stopWaitingForSdk();
  });
  updateView_->setProgress(100);
  updateView_->setTips(texts("GameUpdate.text1"));
  updateView_->run(sequence(delay(SDK_TIMEOUT_SECONDS), call([this] {
                              updateView_->showFailure(
                                  texts("GameUpdate.text9"), SDK_TIMEOUT_SECONDS, [this] { initSdk(); }, [this] { stopWaitingForSdk(); });
                            })));
  sdkBridge().call(SdkCall::initSdk);
  if (auto version = sdkBridge().call(SdkCall::getBigVersion); !version.empty())
    globalData.config.bigVersion = globalData.bigVersion = version;
}

// Ends the wait for the SDK and begins the update. The callback is removed, because an SDK may still answer after the player has stopped
// waiting for it, and the update must begin only once.
void GameScene::stopWaitingForSdk() {
  sdkBridge().onCallback({});
  updateView_->continueWith([this] { update_->checkUpdate(); });
}

void GameScene::enterGame() {
  if (!update_->hasInstalledUpdate()) return installParts();
  clearTexts();
  frames().removeAll();
  textures().releaseAll();
  loadInterface(*this, [this] { installParts(); });
}

void GameScene::installParts() {
  game_.emplace();
  installGame(*game_, *this);
  game_->install<BaseSdkHandler>();
  game_->install<ResourceUpdateUtil>();
  globalManager.sourceCacheManager->addQuote(
      *updateView_, loginSceneryPath(),
      [this] {
        isSceneryLoaded_ = true;
        openLogin();
      },
      SourceStaticType::clearFiveM);
  globalManager.sourceCacheManager->addQuote(*updateView_, paths::getPlatFromPath(globalData.sources, "logo.png"));
}

// Does nothing until the splash is over and the background of the login screen is loaded.
void GameScene::openLogin() {
  if (!isSplashOver_ || !isSceneryLoaded_) return;
  modules().open(ModuleType::startLib);
  updateView_->dispose();
}
