/*
 * Turns the server's messages about the wheel into events of models::washGoldInfo, so that a
 * window listens to the model and not to the socket. A listener must already be registered when a
 * message arrives, because apart from the draws left nothing can be read later.
 */
#include "features/wheels/wash_gold_info.h"

#include <algorithm>

#include "core/events/wheels.h"
#include "protocol/wheels.h"

Model<WashGoldInfo> models::washGoldInfo;

namespace {

void passOnWinners(const WashBigAwardList& message) {
  WashGoldWinners winners;
  for (auto& win : message.latest) winners.goods.push_back({win.templateId, win.amount, win.name, win.serverId});
  for (auto& win : message.gold) winners.gold.push_back({win.templateId, win.amount, win.name, win.serverId});
  // Largest amount first, as the window fills its ranks in this order. The sort is stable, so
  // equal amounts keep the server's order.
  std::ranges::stable_sort(winners.gold, std::greater{}, &WashGoldWinner::amount);
  models::washGoldInfo->dispatch(GlobalEventType::washGold_bigAwardList, winners);
}

}  // namespace

void registerWashGoldMessages() {
  using namespace GlobalEventType;
  auto& server = serverSocket();
  server.on(MessageType::WASH_TIMES, [](auto& message) {
    // Stored before the event goes out, because the window's listener reads the number from the
    // model.
    models::washGoldInfo->times = message.drawsLeft;
    models::washGoldInfo->dispatch(washGold_times, message.drawsLeft);
  });
  server.on(MessageType::WASH_INFO, [](auto& info) { models::washGoldInfo->dispatch(washGold_infoUpdate, info.topPrize); });
  server.on(MessageType::WASH_INDEX, [](auto& won) { models::washGoldInfo->dispatch(washGold_index, won.cell); });
  server.on(MessageType::WASH_REWARD_LIST, [](auto& won) { models::washGoldInfo->dispatch(washGold_awardList, won.prizes); });
  server.on(MessageType::WASH_BIGAWARDLIST, passOnWinners);
}
