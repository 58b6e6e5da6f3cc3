#include "ui/rules/payment.h"

#include "core/events/global.h"
#include "core/global_data.h"
#include "core/notice.h"
#include "core/sdk_call.h"
#include "core/texts.h"
#include "core/ticks.h"
#include "core/words.h"
#include "data/model/hero/self_player_info.h"
#include "data/model/server_clock.h"
#include "data/static/welfare/pay_template.h"
#include "engine/services/services.h"
#include "engine/services/socket.h"

namespace {

class OpenOrder : public Owner {
 public:
  bool isOpen() const { return secondsLeft_ > 0; }

  void open() {
    secondsLeft_ = TIMEOUT_SECONDS;
    isBillServiceDone_ = false;
    chargedBefore_ = selfInfo().moneyInfo.chargeValue;
    ticks().addTick(&OpenOrder::wait, this);
  }

  void onBillServiceEnd() { isBillServiceDone_ = true; }

  void clearAllData() {
    secondsLeft_ = 0;
    ticks().removeTick(&OpenOrder::wait, this);
  }

 private:
  static constexpr double TIMEOUT_SECONDS = 10, MIN_OPEN_SECONDS = 1;

  // Waits for the end of an order. Without an SDK there is no payment page: unless the server settles the bill by itself, the player is
  // told that payment is not possible here.
  void wait(double seconds) {
    bool isSettled = !globalData.inSDK() && selfInfo().moneyInfo.chargeValue != chargedBefore_;
    // The time limit runs only after the request to the bill service has ended, and while the game server responds. Otherwise the player
    // could place a second order, and pay both, although the first one is already paid or still on its way to the service.
    if (isBillServiceDone_ && !serverSocket().isSilent()) secondsLeft_ -= seconds;
    // Keeps the order open for MIN_OPEN_SECONDS, so that two quick taps pay only once.
    if (isOpen() && (!isSettled || secondsLeft_ > TIMEOUT_SECONDS - MIN_OPEN_SECONDS)) return;
    clearAllData();
    if (!globalData.inSDK() && !isSettled) notice().showTip(texts(Synonym::rechargeClosed));
  }

  double secondsLeft_ = 0;
  bool isBillServiceDone_ = false;  // the bill service has received the order or cannot be reached
  int chargedBefore_ = 0;
};

Model<OpenOrder> openOrder;

std::vector<std::string> payList(const PayTemplateInfo& offer, const std::string& orderId) {
  using std::to_string;
  auto& player = selfInfo();
  return {to_string(SdkCall::showPayPage),
          to_string(player.serverId),
          to_string(player.userId),
          player.shortAccount,
          player.nick,
          to_string(player.level),
          to_string(player.vipLevel),
          to_string(offer.money),
          offer.name,
          orderId,
          globalData.config.payUrl,
          to_string(player.moneyInfo.gold),
          player.uniteName,
          globalData.serverName,
          offer.productId,
          "",
          ""};
}

}  // namespace

void payHandler(const PayTemplateInfo& offer) {
  if (openOrder->isOpen()) return notice().showTip(texts(Word::purchasePending));
  openOrder->open();
  auto& player = selfInfo();
  int64_t time = serverMs();
  std::string orderId = formatText("%s_%s_%s", time, player.serverId, player.shortAccount);
  globalData.lastPayList = payList(offer, orderId);
  std::string bill = formatText("%s?a=%s&s=%s&u=%s&t=%s&m=%s&o=%s", globalData.config.billUrl, globalData.agentId, player.serverId,
                                http::escape(player.shortAccount), time, offer.money, http::escape(orderId));
  http::get(bill, *openOrder, [](const std::string&) { openOrder->onBillServiceEnd(); });
  if (globalData.inSDK()) bus().dispatch(GlobalEventType::global_pay);
}

void onPaymentEnded() { openOrder->clearAllData(); }
