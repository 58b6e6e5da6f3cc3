/*
 * Turns the SDK's numbered reports into logins, payments and stored values, and sends the game's
 * payment requests back to the SDK. A channel login leads to a request to the channel's server
 * script, and its reply goes out as a global_sdkLoginSuccess event. Payments start with a
 * global_pay event and take their data from globalData.lastPayList, which must be filled before.
 * The login also leaves behind the script name and the parameters that the payment check needs, so
 * a login has to come before a checked payment.
 */
#include "boot/base_sdk_handler.h"

#include <algorithm>

#include "boot/storage_keys.h"
#include "core/events/global.h"
#include "core/events/modules.h"
#include "core/global_data.h"
#include "core/modules.h"
#include "core/notice.h"
#include "core/sdk_call.h"
#include "core/split.h"
#include "core/texts.h"
#include "data/model/hero/self_player_info.h"
#include "engine/base/chance.h"
#include "engine/base/log.h"
#include "engine/services/services.h"
#include "ui/rules/payment.h"

namespace {
// Entry 0 is the code of the SDK call, so index 7 is the seventh argument and index 9 the ninth.
constexpr size_t MONEY_INDEX = 7, ORDER_INDEX = 9;  // indices in globalData.lastPayList

int64_t randomNumber() { return chance::integer(0, 9999999); }  // added to addresses, so that no cache answers

// The name of a script becomes part of an address, so only safe characters are allowed.
bool isScriptName(std::string_view name) {
  // The parameter is an unsigned char because std::isalnum is undefined for negative values, which
  // a plain char can have for bytes above 127.
  return !name.empty() && std::ranges::all_of(name, [](unsigned char c) { return std::isalnum(c) || c == '_' || c == '-'; });
}

// Returns the text between `key` and the next "&"; "" if there is no `key`.
std::string queryValue(std::string_view query, std::string_view key) {
  // The key includes its "=". In "channel_id=102&user_id=77", the key "user_id=" is found at 15,
  // so 15 + 8 characters are removed and "77" is left. No "&" follows, so find() returns npos and
  // substr() takes all the rest.
  size_t from = query.find(key);
  if (from == query.npos) return {};
  query.remove_prefix(from + key.size());
  return std::string(query.substr(0, query.find('&')));
}

// The SDK defines what the number means.
int64_t getNetworkState() { return static_cast<int64_t>(toNumber(sdkBridge().call(SdkCall::getNetworkState)).value_or(0)); }
}  // namespace

BaseSdkHandler::BaseSdkHandler() {
  if (globalData.inSDK()) logLine(formatText("#Network State %s", getNetworkState()));
  // One report carries several values in a single text, separated by "#@$". The callback keeps a
  // plain `this`, which is why the destructor has to remove it.
  sdkBridge().onCallback([this](int status, const std::string& text) { handler(status, splitString(text, "#@$")); });
  bus().addEventListener(GlobalEventType::global_pay, &BaseSdkHandler::pay, this);
}

BaseSdkHandler::~BaseSdkHandler() { sdkBridge().onCallback({}); }

// The SDK may send fewer values than a report needs, so the cases that read `values` check its
// size first. Numbers without a case are ignored.
void BaseSdkHandler::handler(int status, const std::vector<std::string>& values) {
  switch (status) {
    case SdkReport::startLeaving_call: sdkBridge().call(SdkCall::pressBack); break;
    case SdkReport::dialogOk_call:
      if (!values.empty() && values[0] == "exit") sdkBridge().call(SdkCall::exit);
      break;
    case SdkReport::sdkLoginSuccess: loginSuccess(values); break;
    // This report already brings the reply of the login, so no server script is asked.
    // loginParams_ and prefix_ stay as they are.
    case SdkReport::cpLogin_call: cpLoginSuccess(values.empty() ? "" : unescape(values[0])); break;
    case SdkReport::logout: logout(); break;
    case SdkReport::sdkPayCancel: onPaymentEnded(); break;
    case SdkReport::sdkPaySuccess: {
      onPaymentEnded();
      if (globalData.lastPayList.empty()) return logLine("a payment from before this start");
      // A copy, because payVerify() reads the list below. An extra entry at the front of the list
      // itself would move the money from index 7 to 8 and the order from 9 to 10.
      std::vector<std::string> paymentData = globalData.lastPayList;
      paymentData.insert(paymentData.begin(), "paySuccess");
      sdkBridge().call(SdkCall::sendData, paymentData);
      if (isInYYB()) payVerify();
      break;
    }
    case SdkReport::saveKeyValue_call:
      if (values.size() >= 2) saveKeyValue(values[0], values[1]);
      break;
    default: break;
  }
}

void BaseSdkHandler::loginSuccess(const std::vector<std::string>& values) {
  if (values.empty()) return;
  // Comes before the new pairs are stored. Otherwise a parameter that the new login lacks would
  // keep the old account's value.
  forgetAccount();
  // A name that is not allowed never reaches prefix_. The empty reply takes the usual path, so the
  // listeners still hear that the login has ended.
  if (!isScriptName(values[0])) return cpLoginSuccess("");
  prefix_ = values[0];
  std::string query = values.size() > 1 ? values[1] : "";
  for (const std::string& pair : splitString(query, "&")) {
    auto parts = splitString(pair, "=");
    // Skips whatever does not split into exactly a name and a value. The values are not unescaped,
    // because payVerify() puts them into a query again as they are.
    if (parts.size() == 2) loginParams_[parts[0]] = parts[1];
  }
  constexpr int SDK_OF_MANY_CHANNELS = 201;
  constexpr std::string_view CHANNEL_WITH_USER_IDS = "102";
  bool hasUserId = globalData.sdkId == SDK_OF_MANY_CHANNELS && queryValue(query, "channel_id=") == CHANNEL_WITH_USER_IDS;
  // For other channels openId stays empty, since forgetAccount() has just cleared it.
  if (hasUserId) globalData.openId = queryValue(query, "user_id=");
  sdkBridge().call(SdkCall::showTip, {texts("sdk.tips5")});
  http::get(formatText("%s%s.php?%s&%s", globalData.config.serverUrl, prefix_, query, randomNumber()), *this,
            [this](const std::string& reply) {
              sdkBridge().call(SdkCall::showTip, {texts("sdk.tips4")});
              cpLoginSuccess(reply);
            });
}

// Ends both ways of logging in. Only an "rs" of 1 passes without a tip, but the event is sent in
// every case, so listeners must look at the reply before they treat the player as logged in.
void BaseSdkHandler::cpLoginSuccess(std::string_view reply) {
  Json login = Json::parse(reply);
  if (!login) notice().showTip(texts("sdk.tips3"));
  else if (login["rs"].asInt() != 1) notice().showTip(texts("sdk.tips2", login["rs"].asInt()));
  bus().dispatch(GlobalEventType::global_sdkLoginSuccess, login);
}

void BaseSdkHandler::forgetAccount() {
  loginParams_.clear();
  globalData.openId.clear();
}

// The account is forgotten first, so that listeners of the event and the login screen no longer
// find its data. The empty Json tells the listeners that there is no login.
void BaseSdkHandler::logout() {
  forgetAccount();
  bus().dispatch(GlobalEventType::global_sdkLoginSuccess, Json());
  modules().open(ModuleType::startLib);
}

// Stores a value for the SDK. The key gets a prefix, so that it cannot overwrite the client's own data. Only UNCONFIRMED_PAYMENT stays as
// it is, because the client reads that value.
void BaseSdkHandler::saveKeyValue(const std::string& key, const std::string& value) {
  // For example, "volume" is stored as "sdk.volume".
  storage().text(key == StorageKey::UNCONFIRMED_PAYMENT ? key : "sdk." + key, value);
  storage().saveSoon();
}

bool BaseSdkHandler::isInYYB() { return globalData.sdkId == YYB_SDK_ID; }

// On the channel with checked payments the page does not open here, but in payVerifyHandler() once
// the service has answered 100.
void BaseSdkHandler::pay() {
  if (globalData.lastPayList.empty()) return;
  if (isInYYB()) return payVerify();
  openPayPage();
}

// The list must not be empty, because begin() + 1 would then lie past its end. pay() and
// payVerify() check this before they get here.
void BaseSdkHandler::openPayPage() {
  auto& list = globalData.lastPayList;  // the first entry is the code of the SDK call, the others are its arguments
  sdkBridge().call(SdkCall::showPayPage, {list.begin() + 1, list.end()});
}

void BaseSdkHandler::payVerify() {
  auto& list = globalData.lastPayList;
  // The order is entry 9, so the list needs at least 10 entries.
  if (list.size() <= ORDER_INDEX) return;
  std::string query;
  // A parameter that the login did not bring is sent with an empty value, because operator[]
  // creates it. These values are still encoded from the login, while the order and the money are
  // escaped below.
  for (const char* key : {"session_id", "session_type", "openid", "openkey", "pay_token", "pf", "pfkey", "channel"})
    query += formatText("%s=%s&", key, loginParams_[key]);
  query +=
      formatText("zoneid=%s&billno=%s&pay_money=%s", selfInfo().serverId, http::escape(list[ORDER_INDEX]), http::escape(list[MONEY_INDEX]));
  http::get(formatText("%s%s.php?%s&%s", globalData.config.payUrl, prefix_, query, randomNumber()), *this, payVerifyHandler);
}

void BaseSdkHandler::payVerifyHandler(std::string_view reply) {
  // A reply that is not a number becomes -1 and so ends in the last branch, like any number
  // without a meaning here.
  int64_t result = toNumber(reply).value_or(-1);
  if (result == 0) notice().showTip(texts("sdk.tips6"));
  else if (result >= 1 && result <= 3) notice().showTip(texts("sdk.tips7", result));
  else if (result == 100) {
    notice().showTip(texts("sdk.tips8"));
    openPayPage();
  } else notice().showTip(texts("sdk.tips9"));
}
