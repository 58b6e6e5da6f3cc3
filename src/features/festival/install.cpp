/*
 * Links the shopping festival to the server, the event bus and the red dots. News about the two
 * sales is reshaped and sent on as bus events, so the handlers need not know whether a view is
 * open, while a purchase result ends as a tip or a log line. The remaining messages go straight
 * into models::doubleElevenInfo, which the red dot's test reads as well. Messages that arrive
 * before installFestival has run find no handler from here.
 */
#include "features/festival/install.h"

#include <map>

#include "core/events/festival.h"
#include "core/events/global.h"
#include "core/game.h"
#include "core/notice.h"
#include "core/texts.h"
#include "core/words.h"
#include "data/model/red_dots.h"
#include "engine/base/find.h"
#include "engine/base/log.h"
#include "engine/services/socket.h"
#include "features/festival/double_eleven_info.h"
#include "features/festival/double_eleven_panel.h"
#include "guide/red_dots/player_info_tester.h"
#include "ui/kit/windows/panel_slot.h"

namespace {

void onFlashSale(FlashSaleInfo& sale) {
  std::map<int, std::vector<BuyerName>> buyers;
  for (auto& slot : sale.slots) {
    // Assigning an empty list enters a slot without buyers into the map too, and makes a repeated
    // slot number replace the earlier names instead of adding to them.
    auto& names = buyers[slot.number] = {};
    for (auto& buyer : slot.buyers) names.push_back({buyer.userId, buyer.nick, buyer.serverId});
  }
  bus().dispatch(GlobalEventType::doubleElevenViewOne_infoUpdate, buyers);
}

void onGroupBuy(GroupBuyInfo& info) {
  BuyerCounts counts;
  for (auto& offer : info.offers) {
    // Offer numbers start at 1 and list indexes at 0, so offer 3 is stored at index 2. The check
    // looks at countList alone, so isBuyList must be at least as long. An unknown number is logged
    // and skipped, and the offers after it are still stored.
    if (!findNth(counts.countList, offer.number)) {
      logLine("The group buy has no offer " + std::to_string(offer.number));
      continue;
    }
    counts.countList[offer.number - 1] = offer.count;
    counts.isBuyList[offer.number - 1] = offer.bought;
  }
  bus().dispatch(GlobalEventType::doubleElevenViewTwo_infoUpdate, counts);
}

void onGroupBuyResult(GroupBuyResult& result) {
  switch (result.code) {
    case GroupBuyResult::done: return notice().showTip(texts("DoubleElevenMessageHandler.text1"));
    case GroupBuyResult::noRow: return logLine("服务器-找不到模板表");
    case GroupBuyResult::otherPeriod: return logLine("11团购，服务器与客户端的活动时间不一致");
    case GroupBuyResult::tooLittleGold: return notice().showTip(texts(Word::notEnoughDiamonds));
    case GroupBuyResult::boughtBefore: return notice().showTip(texts("DoubleElevenMessageHandler.text2"));
  }
}

}  // namespace

void installFestival(Game& game) {
  game.install<PanelSlot<DoubleElevenPanel>>(GlobalEventType::scene_show_doubleEleven);
  auto& server = serverSocket();
  server.on(MessageType::DOUBLE_ELEVEN_ONE_INFO, onFlashSale);
  server.on(MessageType::DOUBLE_ELEVEN_TWO_INFO, onGroupBuy);
  server.on(MessageType::DOUBLE_ELEVEN_TWO_BUY, onGroupBuyResult);
  server.on(MessageType::DOUBLE_ELEVEN_FOUR_INFOR, [](auto& hand) { models::doubleElevenInfo->updateInfo(hand); });
  server.on(MessageType::DOUBLE_ELEVEN_OPENCARD_TIME, [](auto& end) { models::doubleElevenInfo->updateTimes(end.endTimes); });
  server.on(MessageType::DOUBLE12_RECHARGE_INFO, [](auto& info) { models::doubleElevenInfo->updateSixInfo(info); });
  // The count depends on the model and on the date, hence the listeners for both the model's event
  // and the hourly one.
  playerInfoTester()
      .add({.type = PopType::doubleEleven, .count = [] { return models::doubleElevenInfo->canClaimAnyTier(); }})
      .on(*models::doubleElevenInfo, GlobalEventType::doubleElevenViewSix_infoUpdate)
      .on(bus(), GlobalEventType::global_systemHour)
      .at(Moment::afterLogin);  // counts again, because the payment tiers may arrive before the server's date
}
