#include "boot/login/start_controller.h"

#include "boot/login/entering.h"
#include "boot/login/login_service.h"
#include "core/events/global.h"
#include "core/events/modules.h"
#include "core/events/start.h"
#include "core/global_data.h"
#include "core/modules.h"
#include "core/paths.h"
#include "core/sdk_call.h"
#include "core/texts.h"
#include "core/ticks.h"
#include "data/model/hero/self_player_info.h"
#include "data/model/people/word_filters_info.h"
#include "data/models.h"
#include "engine/app/app.h"
#include "engine/scene/loader.h"
#include "engine/services/files.h"
#include "engine/services/services.h"
#include "ui/kit/windows/container_manager.h"
#include "ui/kit/windows/leave_role.h"

namespace {
constexpr int ABOVE_DISPLAY = 5;
constexpr int PATIENCE = 20;  // seconds to wait for an answer

template <class Screen>
auto fullScreen() {
  return PanelSlot<Screen>(onLayer(&ContainerManager::fixUIContainer, {}, ABOVE_DISPLAY));
}
}  // namespace

StartController::StartController()
    : loginView_(fullScreen<StartLoginView>()),
      selectRoleView_(fullScreen<StartSelectRoleView>()),
      createRoleView_(fullScreen<StartCreateRoleView>()) {
  startInfo.addEventListener(GlobalEventType::start_roleList, &StartController::roleListComplete, this);
  bus().addEventListener(GlobalEventType::global_reconnect, &StartController::connect, this);
  bus().addEventListener(GlobalEventType::global_sdkLoginSuccess, &StartController::sdkLogin, this);
  listen();
  app().schedule(*this, [this] { return loadConfig(), false; });  // in the next frame, because the current one builds the login screen
}

void StartController::listen() {
  auto& server = serverSocket();
  server.on<AccountUsreReturn>(MessageType::ACCOUNT_USRE_RETURN, [this](auto& list) {
    if (sameVersion(list.version)) startInfo.setRoleList(std::move(list.roles));
  });
  server.on<AccountCreate>(MessageType::ACCOUNT_CREATE, [this](auto& reply) { created(reply); });
  server.on<Login>(MessageType::LOGIN, [this](auto& login) {
    if (sameVersion(login.version)) enter(login);
  });
  server.on<AccountLostConnect>(MessageType::ACCOUNT_LOST_CONNECT, [this](auto& why) {
    startInfo.provenName.clear();
    failed(reasonOf(why));
  });
}

// The tables are read while the player is still at the login screen, so that nobody waits for them later.
void StartController::loadConfig() {
  tablesState_ = Tables::Loading;
  loader::bytes(paths::getConfigPath(), *this, [this](std::optional<std::string> file) {
    tables_.emplace(std::move(file).value_or(""));
    tables_->other(WordFiltersInfo::TABLE, [](ByteReader words) { models::wordFiltersInfo->initData(words); });
    ticks().addTick(&StartController::parseTables, this);
  });
}

void StartController::parseTables() {
  if (tables_->step()) return;
  ticks().removeTick(&StartController::parseTables, this);
  if (!tables_->whole() && files::dropUpdated(paths::getConfigPath())) return loadConfig();
  tablesState_ = tables_->whole() ? Tables::Ready : Tables::Missing;
  tables_.reset();
  if (loginWaits_) connect();
}

void StartController::showLoginView() {
  answered();
  loginWaits_ = false;
  userId_ = 0;
  layers().setCheckDisconnect(false);
  layers().hideDisconnectPanel();
  serverSocket().close();
  if (loginView_) return;
  leaveRole();
  hideViews();
  if (!startInfo.dataComplete) startInfo.setServerInfo(Json());
  loginView_.open(*this);
}

void StartController::chooseServer(const ServerRecord& server) {
  if (loginView_) loginView_->chooseServer(server);
  serverView_.close();
}

void StartController::showSelectRoleView() {
  selectRoleView_.open(*this).setData();
  createRoleView_.close();
}

void StartController::showCreateRoleView() {
  createRoleView_.open(*this);
  selectRoleView_.close();
}

void StartController::hideViews() {
  loginView_.close();
  serverView_.close();
  selectRoleView_.close();
  createRoleView_.close();
}

void StartController::getLoginData() {
  bool news = !askedBefore_ && (globalData.childChannel == "110000" || globalData.childChannel == "000007");
  askedBefore_ = true;
  sdkBridge().call(news ? SdkCall::getAnnouncementInfo : SdkCall::showSDKLoginPage);
}

void StartController::login(int serverId, const std::string& host, int port) {
  startInfo.serverId = serverId;
  std::string address = globalData.inSDK() ? sdkBridge().call(SdkCall::chgHostToIP, {host}) : "";
  host_ = address.empty() ? host : address;
  port_ = port;
  userId_ = 0;
  connect();
}

void StartController::connect() {
  doubt_.reset();
  awaitAnswer(texts("StartController.text4"));
  loginWaits_ = tablesState_ == Tables::Loading;
  if (loginWaits_) return;
  if (tablesState_ == Tables::Missing) {
    answered();
    Alert::ask(*this, {.text = texts("StartController.text3", paths::getConfigPath()),
                       .staysWithScene = true,
                       .onOk =
                           [this] {
                             loadConfig();
                             connect();
                           },
                       .onCancel = [this] { showLoginView(); }});
    return;
  }
  serverSocket().connect(host_, port_, *this, [this](bool ok) { connected(ok); });
}

void StartController::connected(bool ok) {
  if (!ok) {
    dropProof();
    return failed(texts("StartController.text1"));
  }
  heartbeat_.start();
  auto& info = startInfo;
  StartLibMessageSender::sendAccountLogin({.serverId = info.serverId,
                                           .time = info.time,
                                           .userId = userId_,
                                           .isImei = info.isImei,
                                           .account = info.name,
                                           .sign = info.sign,
                                           .agentId = info.agentId});
  layers().setCheckDisconnect(true, [this] { showLoginView(); });
}

// Called if the game server cannot be reached. If the account service answers, the player has to enter the password again, because the
// service may then tell why the server is closed. If the whole network is down, the password is not needed again.
void StartController::dropProof() {
  if (startInfo.provenName.empty()) return;
  loginService::checkPassword("", "", doubt_.emplace(), [this](const Json& reply) {
    if (reply) startInfo.provenName.clear();
  });
}

void StartController::awaitAnswer(std::string_view doing) {
  layers().showLoginPanel(doing);
  patience_.start(PATIENCE, {}, [this] { failed(texts("StartController.text2")); });
}

void StartController::answered() {
  layers().hideLoginPanel();
  patience_.stop();
}

void StartController::failed(std::string_view text) {
  answered();
  serverSocket().close();
  layers().showDisconnectPanel(text, [this] { showLoginView(); });
}

void StartController::roleListComplete() {
  answered();
  loginView_.close();
  serverView_.close();
  if (startInfo.roleList.empty()) showCreateRoleView();
  else showSelectRoleView();
}

void StartController::createRole(int career, const std::string& name) {
  awaitAnswer(texts("StartController.text5"));
  StartLibMessageSender::sendAccountRoleCreate(career, startInfo.serverId, name);
}

void StartController::selectRole(int64_t userId) {
  awaitAnswer(texts("StartController.text6"));
  StartLibMessageSender::sendAccountSelectMessage(userId);
}

void StartController::created(const AccountCreate& reply) {
  globalData.createRole = reply.ok;
  if (reply.ok) return selectRole(reply.userId);
  answered();
  if (createRoleView_) createRoleView_->refuseName(reply.message);
}

bool StartController::sameVersion(int version) {
  if (version == GlobalData::weekVersion) return true;
  answered();
  layers().setCheckDisconnect(false);
  serverSocket().close();
  std::string why = texts("AccountUserReturnMessageHandler.text1", GlobalData::weekVersion);
  if (auto& place = globalData.config.storeUrl; !place.empty()) why += "\n" + place;
  if (!tooOld_) tooOld_ = Alert::ask(*this, {.text = why, .kind = Alert::Ok, .staysWithScene = true, .onOk = [] { app().quit(); }});
  return false;
}

void StartController::enter(const Login& login) {
  answered();
  layers().setCheckDisconnect(true);
  userId_ = login.userId;
  enterRole(login);
  hideViews();
  if (selfInfo().level == 1) preloadWelcome();
  startInfo.heroEntered();
  reportEntering(startInfo);
  resendPayment(*this);
  modules().open(ModuleType::scene);
}

// An open login screen handles the account itself. If it is not open, the player has changed the account during the game.
void StartController::sdkLogin(const Json& reply) {
  if (loginView_ && reply) return;
  startInfo.dataComplete = reply["rs"].asInt() == 1;
  if (!reply) return;  // keeps the account data, which the running connection still needs
  startInfo.setServerInfo(startInfo.dataComplete ? reply["data"] : Json());
  showLoginView();
}
