#include "boot/login/start_login_view.h"

#include "boot/login/login_service.h"
#include "boot/login/petals.h"
#include "boot/login/server_view_item.h"
#include "boot/login/start_controller.h"
#include "boot/login/start_sub_login_view.h"
#include "core/events/global.h"
#include "core/global_data.h"
#include "core/global_manager.h"
#include "core/notice.h"
#include "core/paths.h"
#include "core/sdk_call.h"
#include "core/sounds.h"
#include "core/split.h"
#include "core/texts.h"
#include "engine/app/app.h"
#include "engine/base/find.h"
#include "engine/scene/edit_box.h"
#include "engine/services/services.h"
#include "ui/kit/windows/container_manager.h"

namespace {
constexpr int LOGIN_MUSIC_ID = 1001;
constexpr int TWO_ACCOUNT_KINDS_SDK_ID = 29;  // id of the distribution channel with two kinds of accounts
constexpr float SDK_REQUEST_DELAY_SECONDS = 40 / 60.f;
constexpr float SDK_CLOSE_SECONDS = 30 / 60.f;                   // until its page has closed
constexpr int MAX_RETRY_DELAY_SECONDS = 30;                      // before the SDK is asked again
constexpr std::string_view VERIFIED_PASSWORD_HINT = "●●●●●●●●";  // the password is not needed again
constexpr std::string_view LAST_SERVERS_KEY = "LOCAL_SERVER_KEY";

std::string shortName(const std::string& account) { return account.substr(account.find('_') + 1); }
}  // namespace

StartLoginView::StartLoginView(StartController& controller) : View("loginView"), controller_(controller), info_(controller.startInfo) {
  makeFullScreen();
  scaleBackground("backgroundBg");
  showPicture("backgroundBg", paths::getPlatFromPath(globalData.sources, "login_loginBg.png"));
  showPicture("logoIcon", paths::getPlatFromPath(globalData.sources, "logo.png"), SourceStaticType::neverClear);
  // Loads the backgrounds of the next screens in advance, so that these screens appear complete.
  for (const std::string& path :
       {paths::getPlatFromPath(globalData.sources, "login_roleBg.png"), paths::getCreateRolePlatFromPath("login_creatRoleBg.png")})
    globalManager.sourceCacheManager->addQuote(*this, path, {}, SourceStaticType::clearFiveM);
  scaleBackground("petals");
  put<Petals>("petals", content().size());
  set("server_label", texts("scene.startTips3"));
  set("txtState", texts("scene.startTips4"));
  at<EditBox>("accountInput").hint(texts("scene.startTips2"));
  showNextVersionLine();

  bool sdk = globalData.inSDK();
  show("accountInput", !sdk);
  show("passwordInput", !sdk && !globalData.config.accountScript.empty());
  show("nameLayer", sdk);
  onTap("nameLayer", [this] { openWhenLoggedIn([] { sdkBridge().call(SdkCall::enterSNSCenter); }); });
  onTap("passwordLayer", [this] { openWhenLoggedIn([this] { controller_.showServerView(); }); });
  onTap("quickBtn", [this] { enter(); });
  onTap("versionLabel", [this] { showNextVersionLine(); });
  at<EditBox>("accountInput").onReturn([this] { at<EditBox>("passwordInput").focus(); });
  at<EditBox>("passwordInput").onReturn([this] { enter(); });
  if (globalData.isShenHe()) showReviewPicture();

  globalData.childChannel = sdkBridge().call(SdkCall::getChildChannel);
  sdkBridge().call(SdkCall::showTip, {texts("scene.startTips7")});
  bus().addEventListener(GlobalEventType::global_sdkLoginSuccess, &StartLoginView::sdkLoginHandler, this);
  sounds::playMusic(LOGIN_MUSIC_ID);
  if (!sdk) useBuiltInServers();
  else if (globalData.sdkId == TWO_ACCOUNT_KINDS_SDK_ID) add(*make<StartSubLoginView>(), 100);
  showAccount();
  if (!info_.dataComplete) askSdkAfter(SDK_REQUEST_DELAY_SECONDS);
}

// Shows a picture first if an app store is reviewing this version.
void StartLoginView::showReviewPicture() {
  show("adImage", true);
  scaleBackground("adImage");
  showPicture("adImage", paths::getPlatFromPath(globalData.sources, "ad.jpg"), SourceStaticType::clearImmediately);
  onTap("adImage", [this] { at<Widget>("adImage").dispose(); }, Click::Silent);
}

void StartLoginView::useBuiltInServers() {
  info_.setServerInfo(globalData.config);
  Json played = Json::parse(storage().text(LAST_SERVERS_KEY));
  for (int i = 0; i < played.count(); ++i) info_.lastServer.push_back(static_cast<int>(played[i].asInt()));
  info_.dataComplete = true;
  set("accountInput", storage().text(StartInfo::ACCOUNT_KEY));
  showPasswordHint(!info_.verifiedName.empty());
  at<EditBox>("accountInput").onBegan([this] { showPasswordHint(false); });
  at<EditBox>("passwordInput").onBegan([this] { updateServerForAccount(); });
  if (!isPhone())  // on a phone the keyboard would cover half of the screen
    app().runAfterStep(*this, [this] {
      bool hasAccount = !at<EditBox>("accountInput").text().empty();
      at<EditBox>(hasAccount ? "passwordInput" : "accountInput").focus();
    });
}

void StartLoginView::showPasswordHint(bool isVerified) {
  at<EditBox>("passwordInput").hint(isVerified ? std::string(VERIFIED_PASSWORD_HINT) : passwordHint_);
}

void StartLoginView::showAccount() {
  if (!info_.dataComplete) return set("name_label", texts("scene.startTips6"));
  std::string name = shortName(info_.name);
  std::string confirmedName = globalData.inSDK() ? sdkBridge().call(SdkCall::confirmUserName, {name}) : "";
  set("name_label", confirmedName.empty() ? name : confirmedName);
  int latestId = info_.lastServer.empty() ? 0 : info_.lastServer.back();
  if (auto* server = info_.getServer(latestId)) setCurrentServer(*server);
}

void StartLoginView::setCurrentServer(const ServerRecord& server) {
  server_ = server;
  showServer(*this, "server_label", "txtState", server);
}

void StartLoginView::chooseServer(const ServerRecord& server) {
  hasChosenServer_ = true;
  setCurrentServer(server);
}

// Removes the blank that phone keyboards add to the account name. An account that was created with a blank keeps it on this device; the
// server finds the account with or without the blank.
void StartLoginView::updateServerForAccount() {
  std::string account = at<EditBox>("accountInput").text();
  if (account != storage().text(StartInfo::ACCOUNT_KEY)) account.erase(account.find_last_not_of(' ') + 1);
  set("accountInput", account);
  auto* played = findBy(info_.serverList, info_.savedServerOf(account), &ServerRecord::id);
  if (!hasChosenServer_ && played) setCurrentServer(*played);
}

void StartLoginView::openWhenLoggedIn(const std::function<void()>& open) {
  if (info_.dataComplete) open();
  else askSdk();
}

void StartLoginView::askSdk() {
  ++sdkRequests_;
  controller_.getLoginData();
}

// Asks the SDK after this time, unless a tap has asked it earlier: then the player may already be typing into the page of the SDK.
void StartLoginView::askSdkAfter(float seconds) {
  run(sequence(delay(seconds), call([this, before = sdkRequests_] {
                 if (sdkRequests_ == before) askSdk();
               })));
}

// For customer support by phone: each tap shows the next line of information about this client.
void StartLoginView::showNextVersionLine() {
  int line = versionLine_ % 4;
  ++versionLine_;
  switch (line) {
    case 0: return set("versionLabel", texts("scene.startTips5"), globalData.bigVersion);
    case 1: return set("versionLabel", texts("scene.startTips9"), globalData.config.resVersion);
    case 2: return set("versionLabel", info_.name);
    default: return set("versionLabel", globalData.sdkId, globalData.sources.empty() ? "" : "," + globalData.sources);
  }
}

void StartLoginView::sdkLoginHandler(const Json& reply) {
  stopActions();  // drops an earlier reply that still waits to be handled
  cancelLogin();
  run(sequence(delay(SDK_CLOSE_SECONDS), call([this, reply] { onSdkLogin(reply); })));
}

void StartLoginView::onSdkLogin(const Json& reply) {
  cancelLogin();
  info_.dataComplete = reply["rs"].asInt() == 1;
  info_.setServerInfo(info_.dataComplete ? reply["data"] : Json());
  server_.reset();
  set("server_label", texts("scene.startTips3"));
  set("txtState", texts("scene.startTips4"));
  showAccount();
  // The pause before the next attempt grows. Otherwise, while the login service is down, each client would ask it twice a second, because
  // an SDK that remembers the player answers immediately.
  if (!info_.dataComplete) {
    int delaySeconds = std::min(MAX_RETRY_DELAY_SECONDS, 2 * failedSdkLogins_);
    ++failedSdkLogins_;
    return askSdkAfter(static_cast<float>(delaySeconds));
  }
  failedSdkLogins_ = 0;
  if (auto* chooser = find<StartSubLoginView>("subLoginView")) chooser->dispose();
}

// Cancels a login attempt, so that a reply for one account cannot log in another account.
void StartLoginView::cancelLogin() {
  if (!gatewayRequest_) return;
  gatewayRequest_.reset();
  queuingPanel_.close();
  controller_.showLoginView();
}

void StartLoginView::enter() {
  if (!info_.dataComplete) return askSdk();
  if (!globalData.inSDK()) updateServerForAccount();
  if (!server_) return notice().showTip(texts("StartLoginView.text1"));
  if (server_->state == ServerRecord::closed) return showWhyClosed(*server_);
  globalData.serverName = server_->title;
  globalData.isPay = server_->isPay;
  globalData.eventsAlwaysOpen = server_->eventsAlwaysOpen;
  if (globalData.inSDK()) requestGateway();
  else checkPassword();
}

// In a build without an account service, the account name is enough.
void StartLoginView::checkPassword() {
  std::string account = at<EditBox>("accountInput").text(), password = at<EditBox>("passwordInput").text();
  bool isVerified = password.empty() && account == info_.verifiedName;
  if (account.empty()) return askForInput("accountInput", texts("StartLoginView.text3"));
  if (globalData.config.accountScript.empty()) info_.setAccount(Json::object().set("user_name", Json::of(account)));
  else if (password.empty() && !isVerified) {
    showPasswordHint(false);
    return askForInput("passwordInput", texts("StartLoginView.text4"));
  }
  if (globalData.config.accountScript.empty() || isVerified) return loginWithoutSdk();
  info_.verifiedName.clear();
  showPasswordHint(false);
  layers().showLoginPanel(texts("StartLoginView.text8"));
  loginService::checkPassword(account, password, *this, [this, account](const Json& reply) {
    layers().hideLoginPanel();
    if (!reply) return notice().showTip(texts("StartLoginView.text5"));
    if (reply["rs"].asInt() != 1) {
      std::string reason = unescape(reply["msg"].asText());  // for example, that the account is blocked
      return askForInput("passwordInput", reason.empty() ? texts("StartLoginView.text6") : reason);
    }
    info_.setAccount(reply["data"]);
    info_.verifiedName = account;
    loginWithoutSdk();
  });
}

void StartLoginView::loginWithoutSdk() {
  info_.addLastServer(server_->id);
  Json played = Json::list();
  for (int id : info_.lastServer) played.push(Json::of(id));
  storage().text(LAST_SERVERS_KEY, played.dump());
  storage().text(StartInfo::ACCOUNT_KEY, at<EditBox>("accountInput").text());
  storage().saveSoon();
  info_.serverId = server_->id;
  // Remembers the server that a new player has chosen, even if the player leaves without creating a hero. A player who already has a hero
  // may just want to look at another server, so the server of that hero stays remembered.
  if (hasChosenServer_ && info_.savedServerOf(storage().text(StartInfo::ACCOUNT_KEY)) == 0) info_.saveLastServer();
  controller_.login(server_->id, server_->ip, server_->port);
}

void StartLoginView::requestGateway() {
  layers().showLoginPanel(texts("StartLoginView.text9"));
  loginService::requestGateway(*server_, gatewayRequest_.emplace(), [this, id = server_->id](const Json& reply) {
    layers().hideLoginPanel();
    if (reply["rs"].asInt() != 1) return notice().showTip(texts("StartLoginView.text7"));
    sdkBridge().call(SdkCall::sendData, {"setIsPay", std::to_string(globalData.isPay)});
    loginService::recordLogin(info_.name, id);
    Json data = reply["data"];
    auto login = [this, id, ip = data["ip"].asText(), port = static_cast<int>(data["port"].asInt())] { controller_.login(id, ip, port); };
    int queuePosition = static_cast<int>(data["position"].asInt());
    if (queuePosition <= 0) return login();
    queuingPanel_.open(queuePosition, static_cast<int>(data["num"].asInt()), static_cast<int>(data["low"].asInt()), login);
  });
}

void StartLoginView::askForInput(std::string_view input, std::string_view reason) {
  notice().showTip(reason);
  set(input, "");
  at<EditBox>(input).focus();
}
