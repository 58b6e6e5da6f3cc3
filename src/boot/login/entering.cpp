/*
 * Handles the small jobs around entering the world. It reports the hero to the channel's SDK,
 * loads a picture ahead of its use, asks again about a payment that is still open, and turns the
 * server's reason for closing a connection into a text. The functions keep no state here: they
 * read selfInfo(), globalData and the storage, so selfInfo() must already describe the entering
 * hero when reportEntering() runs.
 */
#include "boot/login/entering.h"

#include "boot/login/start_info.h"
#include "boot/storage_keys.h"
#include "core/global_data.h"
#include "core/global_manager.h"
#include "core/paths.h"
#include "core/sdk_call.h"
#include "core/texts.h"
#include "data/model/hero/self_player_info.h"
#include "engine/services/services.h"
#include "ui/kit/figures/source_cache_manager.h"

void reportEntering(const StartInfo& info) {
  auto report = [](const std::vector<std::string>& values) { sdkBridge().call(SdkCall::sendData, values); };
  const auto& self = selfInfo();
  std::string userId = std::to_string(self.userId), server = std::to_string(self.serverId);
  report({"setPlayerInfo", userId, self.nick, std::to_string(self.level), std::to_string(self.moneyInfo.gold), server,
          globalData.serverName, self.uniteName, std::to_string(self.vipLevel), self.shortAccount});
  report({"setAccessToken", info.accessToken});
  if (globalData.createRole) report({"createRole", self.nick});
  // StartController sets this flag when the server confirms a new hero. Without the reset, a later
  // entry with an existing hero would report createRole again.
  globalData.createRole = false;
  report({"enterGameServer", server, userId, self.nick});
}

// Loads the picture of the welcome screen in advance. The owner `passing` ends here, but the cache keeps the picture for three more
// minutes, or for four seconds if the cache holds many pictures.
void preloadWelcome() {
  Owner passing;
  globalManager.sourceCacheManager->addQuote(passing, paths::getUISource("outPic/welcome.png"), {}, SourceStaticType::clearFiveM);
}

void confirmPayment(Owner& owner) {
  std::string address = storage().text(StorageKey::UNCONFIRMED_PAYMENT);
  if (address.empty()) return;
  http::get(address, owner, [](std::string_view reply) {
    // With another reply the address stays in the storage, so the next call asks again.
    if (reply != "success") return;
    storage().text(StorageKey::UNCONFIRMED_PAYMENT, "");
    storage().saveSoon();
  });
}

std::string disconnectReason(const AccountLostConnect& message) {
  using Why = AccountLostConnect;
  struct Text {
    int reason, number;
  };
  // The numbers skip 8, because text8 serves the reasons that are not in this table. It shows the
  // bare number as well, so an unlisted reason 42 ends in "(42)".
  for (auto [reason, number] : {Text{Why::elsewhere, 1},
                                {Why::full, 2},
                                {Why::barred, 3},
                                {Why::failed, 4},
                                {Why::refused, 5},
                                {Why::unknownProtocol, 6},
                                {Why::idle, 7},
                                {Why::careerChanged, 9}})
    if (reason == message.reason) return texts("AccountLostConnectMessageHandler.text" + std::to_string(number));
  return texts("AccountLostConnectMessageHandler.text8") + "(" + std::to_string(message.reason) + ")";
}
