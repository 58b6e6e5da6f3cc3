/*
 * Stores the server's recharge gifts, growth plan steps and red packet score, and announces each
 * update. Whether a gift can be claimed is worked out on demand from its table row and the
 * player's current chargeValue.
 */
#include "data/model/welfare/recharge_gifts.h"

#include "core/events/promotions.h"
#include "core/events/recharge.h"
#include "data/model/hero/self_player_info.h"
#include "data/static/welfare/first_template.h"

Model<RechargeGifts> models::rechargeGifts;

void RechargeGifts::setFirstValue(const DayPayUpdate& message) {
  for (auto& gift : message.gifts) {
    if (gift.type == RechargeGift::FIRST_TIER) firstItem = gift;
    else if (gift.type > RechargeGift::FIRST_TIER && gift.type <= FirstTemplateList::TRACKS) addUpInfoList[gift.type] = gift;
  }
  dispatch(GlobalEventType::playerInfo_firstReward);
}

void RechargeGifts::setGrowUpProject(const GrowUpProject& message) {
  // Replaces the whole set. An empty message leaves an empty set, which differs from nullopt.
  hasGrowUpProjectList.emplace(message.claimedSteps.begin(), message.claimedSteps.end());
  dispatch(GlobalEventType::playerInfo_growUpPlaneUpdate);
}

void RechargeGifts::redPakectUpdateScore(int score) {
  redPakectScore = score;
  dispatch(GlobalEventType::redPacket_updateScore);
}

void RechargeGifts::clearAllData() {
  firstItem = {};
  addUpInfoList.clear();
  hasGrowUpProjectList.reset();
  redPakectScore = 0;
}

const FirstTemplateInfo* RechargeGifts::rowOf(const RechargeGift& gift) {
  // A gift with id 0 uses row 1 of its type.
  return allTemplates::firstTemplateList->getByIdAndTypeTemplate(gift.id == 0 ? 1 : gift.id, gift.type);
}

// With chargeValue 500 and base 200 the progress is 300, which just reaches an amount of 300 in
// canAccept().
int64_t RechargeGifts::progressOf(const RechargeGift& gift) { return int64_t{selfInfo().moneyInfo.chargeValue} - gift.base; }

bool RechargeGifts::canAccept(const RechargeGift& gift) {
  auto* row = rowOf(gift);
  return row && gift.state != RechargeGift::CLAIMED && progressOf(gift) >= row->amount;
}

// In ascending order of type; firstItem is not included.
std::vector<int> RechargeGifts::claimableTiers() const {
  std::vector<int> types;
  for (auto& [type, gift] : addUpInfoList)
    if (canAccept(gift)) types.push_back(type);
  return types;
}
