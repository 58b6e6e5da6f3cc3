/*
 * Leads the player from the login screen into the world, one server answer at a time. login()
 * stores the address, and connect() opens the socket as soon as the tables are read. The role list
 * then opens the screen for selecting or creating a hero, and the LOGIN message leads to
 * enterWorld(). Each request starts with awaitAnswer(), and its answer has to reach stopWaiting(),
 * or the timeout reports a lost connection. Failures close the socket and offer the way back
 * through showLoginView().
 */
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
#include "data/static/people/word_filter_lists.h"
#include "engine/app/app.h"
#include "engine/base/find.h"
#include "engine/scene/loader.h"
#include "engine/services/files.h"
#include "engine/services/services.h"
#include "ui/kit/windows/container_manager.h"
#include "ui/kit/windows/leave_role.h"

namespace {
constexpr int LOGIN_SCREEN_Z = 5;
constexpr int ANSWER_TIMEOUT_SECONDS = 20;

template <class Screen>
auto fullScreenSlot() {
  return PanelSlot<Screen>(onLayer(&ContainerManager::fixUIContainer, {}, LOGIN_SCREEN_Z));
}
}  // namespace

StartController::StartController()
    : loginView_(fullScreenSlot<StartLoginView>()),
      selectRoleView_(fullScreenSlot<StartSelectRoleView>()),
      createRoleView_(fullScreenSlot<StartCreateRoleView>()) {
  startInfo.addEventListener(GlobalEventType::start_roleList, &StartController::roleListComplete, this);
  // A reconnect uses the stored host, port and userId_, so the new account login names the hero
  // who was in the world.
  bus().addEventListener(GlobalEventType::global_reconnect, &StartController::connect, this);
  bus().addEventListener(GlobalEventType::global_sdkLoginSuccess, &StartController::onSdkLogin, this);
  addMessageHandlers();
  app().runEveryFrame(*this, [this] {  // in the next frame, because the current one builds the login screen
    loadConfig();
    return false;
  });
}

void StartController::addMessageHandlers() {
  auto& server = serverSocket();
  server.on(MessageType::ACCOUNT_USRE_RETURN, [this](auto& list) {
    // setRoleList() dispatches start_roleList, which brings the control back to
    // roleListComplete().
    if (checkVersion(list.version)) startInfo.setRoleList(std::move(list.roles));
  });
  server.on(MessageType::ACCOUNT_CREATE, [this](auto& reply) { onHeroCreated(reply); });
  server.on(MessageType::LOGIN, [this](auto& login) {
    if (checkVersion(login.version)) enterWorld(login);
  });
  server.on(MessageType::ACCOUNT_LOST_CONNECT, [this](auto& message) {
    // The server itself has ended the session, so the player must enter the password again,
    // whatever the reason was.
    startInfo.verifiedName.clear();
    showConnectionFailure(disconnectReason(message));
  });
}

// The tables are read while the player is still at the login screen, so that nobody waits for them later.
void StartController::loadConfig() {
  tablesState_ = Tables::Loading;
  loader::readFile(paths::getConfigPath(), *this, [this](std::optional<std::string> file) {
    // A file that cannot be read becomes an empty text, so parseTables() is the one place that
    // deals with missing tables.
    tables_.emplace(std::move(file).value_or(""));
    tables_->setBlockReader(WordFilterLists::TABLE, [](ByteReader table) { models::wordFiltersInfo->initData(table); });
    ticks().addTick(&StartController::parseTables, this);
  });
}

void StartController::parseTables() {
  // readFor() returns true while there is more to read, which spreads the work over several ticks.
  if (tables_->readFor()) return;
  // The tick has to go before loadConfig() may run again, because that adds it anew once the file
  // is there.
  ticks().removeTick(&StartController::parseTables, this);
  // Incomplete tables are loaded again if an updated file could be disabled. Otherwise the state
  // becomes Missing, and connect() lets the player decide.
  if (!tables_->isComplete() && files::disableUpdatedFile(paths::getConfigPath())) return loadConfig();
  tablesState_ = tables_->isComplete() ? Tables::Ready : Tables::Missing;
  tables_.reset();
  // The player has pressed login during the loading. connect() now either opens the socket or,
  // with missing tables, asks what to do.
  if (isLoginWaiting_) connect();
}

void StartController::showLoginView() {
  stopWaiting();
  // Otherwise parseTables() would connect on its own after the player has returned to the login
  // screen.
  isLoginWaiting_ = false;
  userId_ = 0;
  // Comes before the close below, so that a connection closed on purpose is not treated as a lost
  // one.
  layers().setCheckDisconnect(false);
  layers().hideDisconnectPanel();
  serverSocket().close();
  // With the login screen already open, only the connection and the panels are reset, and the
  // player's input stays.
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
  constexpr std::string_view CHANNELS_WITH_NEWS[] = {"110000", "000007"};
  // Only the first request of a run can show the news, and only in these channels. Later ones go
  // straight to the login page.
  bool showsNews = !hasAskedSdk_ && contains(CHANNELS_WITH_NEWS, globalData.childChannel);
  hasAskedSdk_ = true;
  sdkBridge().call(showsNews ? SdkCall::getAnnouncementInfo : SdkCall::showSDKLoginPage);
}

void StartController::login(int serverId, const std::string& host, int port) {
  startInfo.serverId = serverId;
  std::string address = globalData.inSDK() ? sdkBridge().call(SdkCall::chgHostToIP, {host}) : "";
  // Outside the SDK, or if the SDK returns nothing, the host is used as it was given.
  host_ = address.empty() ? host : address;
  port_ = port;
  userId_ = 0;
  connect();
}

void StartController::connect() {
  // Cancels a check that is still running. Its late reply would clear verifiedName in the middle
  // of the new attempt.
  serviceCheck_.reset();
  awaitAnswer(texts("StartController.text4"));
  // While the tables load, only this flag is left behind, and parseTables() calls connect() again
  // when it is done. The busy panel is already visible by then.
  isLoginWaiting_ = tablesState_ == Tables::Loading;
  if (isLoginWaiting_) return;
  if (tablesState_ == Tables::Missing) {
    stopWaiting();
    Alert::ask(*this, {.text = texts("StartController.text3", paths::getConfigPath()),
                       .staysUntilAnswered = true,
                       .onOk =
                           [this] {
                             // Must come first: it sets the state to Loading, so that connect()
                             // waits instead of asking the same question again.
                             loadConfig();
                             connect();
                           },
                       .onCancel = [this] { showLoginView(); }});
    return;
  }
  serverSocket().connect(host_, port_, *this, [this](bool ok) { onConnect(ok); });
}

void StartController::onConnect(bool ok) {
  if (!ok) {
    requirePasswordAgain();
    return showConnectionFailure(texts("StartController.text1"));
  }
  heartbeat_.start();
  auto& info = startInfo;
  // userId_ is 0 after a login from the login screen. On a reconnect from the world it is the
  // number of the hero.
  StartLibMessageSender::sendAccountLogin({.serverId = info.serverId,
                                           .time = info.time,
                                           .userId = userId_,
                                           .isImei = info.isImei,
                                           .account = info.name,
                                           .sign = info.sign,
                                           .agentId = info.agentId});
  // From now on a lost connection leads back to the login screen. enterWorld() replaces this rule
  // with one that has no handler of its own.
  layers().setCheckDisconnect(true, [this] { showLoginView(); });
}

// Called if the game server cannot be reached. If the account service answers, the player has to enter the password again, because the
// service may then tell why the server is closed. If the whole network is down, the password is not needed again.
void StartController::requirePasswordAgain() {
  if (startInfo.verifiedName.empty()) return;
  // The empty account and password only test whether the service answers at all. emplace()
  // destroys the previous owner, so at most one such check is running.
  loginService::checkPassword("", "", serviceCheck_.emplace(), [this](const Json& reply) {
    if (reply) startInfo.verifiedName.clear();
  });
}

void StartController::awaitAnswer(std::string_view busyText) {
  layers().showLoginPanel(busyText);
  answerTimeout_.start(ANSWER_TIMEOUT_SECONDS, {}, [this] { showConnectionFailure(texts("StartController.text2")); });
}

void StartController::stopWaiting() {
  layers().hideLoginPanel();
  answerTimeout_.stop();
}

void StartController::showConnectionFailure(std::string_view text) {
  stopWaiting();
  serverSocket().close();
  layers().showDisconnectPanel(text, [this] { showLoginView(); });
}

void StartController::roleListComplete() {
  stopWaiting();
  loginView_.close();
  serverView_.close();
  // An account without heroes goes directly to the creation screen.
  if (startInfo.roleList.empty()) showCreateRoleView();
  else showSelectRoleView();
}

void StartController::createRole(Career career, const std::string& name) {
  awaitAnswer(texts("StartController.text5"));
  StartLibMessageSender::sendAccountRoleCreate(career, startInfo.serverId, name);
}

void StartController::selectRole(int64_t userId) {
  awaitAnswer(texts("StartController.text6"));
  StartLibMessageSender::sendAccountSelectMessage(userId);
}

void StartController::onHeroCreated(const AccountCreate& reply) {
  // Remembers the creation until reportEntering() reports it and clears the flag.
  globalData.createRole = reply.ok;
  // A new hero is selected at once, so the player does not see the selection screen in between.
  if (reply.ok) return selectRole(reply.userId);
  stopWaiting();
  if (createRoleView_) createRoleView_->refuseName(reply.message);
}

// Both the role list and the LOGIN message have to pass this check. With another version the
// connection is closed, and the alert leaves no choice but to quit.
bool StartController::checkVersion(int version) {
  if (version == GlobalData::weekVersion) return true;
  stopWaiting();
  layers().setCheckDisconnect(false);
  serverSocket().close();
  std::string reason = texts("AccountUserReturnMessageHandler.text1", GlobalData::weekVersion);
  if (auto& storeUrl = globalData.config.storeUrl; !storeUrl.empty()) reason += "\n" + storeUrl;
  // The reference is weak, so a second message adds no second alert while the first is open.
  if (!versionAlert_)
    versionAlert_ = Alert::ask(*this, {.text = reason, .kind = Alert::Ok, .staysUntilAnswered = true, .onOk = [] { app().quit(); }});
  return false;
}

void StartController::enterWorld(const Login& login) {
  stopWaiting();
  layers().setCheckDisconnect(true);
  userId_ = login.userId;
  enterRole(login);
  hideViews();
  // A hero at level 1 is about to see the welcome picture, so it is fetched before the scene
  // opens.
  if (selfInfo().level == 1) preloadWelcome();
  startInfo.saveLastServer();
  reportEntering(startInfo);
  // The controller is the owner, because the login views have just been closed and could not keep
  // the request.
  confirmPayment(*this);
  modules().open(ModuleType::scene);
}

// An open login screen handles the account itself. If it is not open, the player has changed the account during the game.
void StartController::onSdkLogin(const Json& reply) {
  if (loginView_ && reply) return;
  // Also set for an empty reply: the account data stays for now, but showLoginView() clears it
  // when it next opens the login screen.
  startInfo.dataComplete = reply["rs"].asInt() == 1;
  if (!reply) return;  // keeps the account data, which the running connection still needs
  startInfo.setServerInfo(startInfo.dataComplete ? reply["data"] : Json());
  showLoginView();
}
