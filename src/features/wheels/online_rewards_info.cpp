/*
 * Holds the state of the online wheel and answers what can be drawn and when. onInfo() stores the
 * next draw and the online time at one moment; the local clock supplies the seconds since, so a
 * countdown needs no further messages. requestPrize() has to run before pickReturn(), which looks
 * for the prize in the draw remembered there.
 */
#include "features/wheels/online_rewards_info.h"

#include <algorithm>

#include "core/events/wheels.h"
#include "core/ticks.h"
#include "data/static/welfare/wheel_template.h"

Model<OnlineRewardsInfo> models::onlineRewardsInfo;

void OnlineRewardsInfo::onInfo(const OnlineAwardInfo& message) {
  num = message.num;
  onlineSeconds_ = message.time;
  receivedAtMs_ = ticks().currentTime();
  dispatch(GlobalEventType::onlineRewards_timeChange);
}

void OnlineRewardsInfo::requestPrize() {
  requestedDrawId_ = num;
  OnlineRewardsMessageSender::sendGetAwardInfo();
}

void OnlineRewardsInfo::pickReturn(const WheelPrizes& message) {
  int cell = 0;
  auto* row = allTemplates::onlineRewardsTemplateList->getTemplate(requestedDrawId_);
  if (row && !message.prizes.empty()) {
    auto prizes = row->prizes();
    auto won = std::ranges::find(prizes, message.prizes.back().templateId, &WeightedReward::templateId);
    // Cells count from 1, so the third prize of the row gives 2 + 1 = 3. The 0 set above means
    // that the prize was not found.
    if (won != prizes.end()) cell = static_cast<int>(won - prizes.begin()) + 1;
  }
  dispatch(GlobalEventType::onlineRewards_pick, cell);
}

const OnlineRewardsTemplateInfo* OnlineRewardsInfo::findNextDraw() const {
  return allTemplates::onlineRewardsTemplateList->getTemplate(num);
}

int64_t OnlineRewardsInfo::getOnlineTime() const { return onlineSeconds_ + (ticks().currentTime() - receivedAtMs_) / 1000; }

int64_t OnlineRewardsInfo::secondsUntilNext() const {
  auto* next = findNextDraw();
  bool isFree = next && next->fee == 0;
  // A paid or missing draw also gives 0, so 0 alone does not mean that a free draw is ready.
  return isFree ? std::max<int64_t>(0, next->time - getOnlineTime()) : 0;
}

void registerOnlineRewardsMessages() {
  serverSocket().on(MessageType::ONLINE_AWARD_INFO, [](auto& message) { models::onlineRewardsInfo->onInfo(message); });
  serverSocket().on(MessageType::ONLINE_AWARD_ITEM, [](auto& message) { models::onlineRewardsInfo->pickReturn(message); });
}
