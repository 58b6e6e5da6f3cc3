/*
 * Holds the player's state in the festival and tells the views when it changes. Changes to the
 * card hand are announced on the global bus, changes to the recharge tiers on the model itself, so
 * listeners must register in the matching place.
 */
#include "features/festival/double_eleven_info.h"

#include "core/events/festival.h"
#include "data/model/server_clock.h"
#include "data/model/welfare/consumen_gift_info.h"
#include "data/static/activities/festival_template.h"
#include "engine/base/find.h"
#include "engine/base/log.h"

Model<DoubleElevenInfo> models::doubleElevenInfo;

// Counts back from the end. One is subtracted from the end time so that the last day still counts
// as part of the festival. With 2 days between now and then, the result is 7 - 2 = 5.
int64_t festivalDay() {
  auto& clock = *models::systemDateInfo;
  return FESTIVAL_DAYS - clock.getBetweenTimeDay(serverTime(), models::consumenGiftInfo->doubleElevenEndTime - 1);
}

void DoubleElevenInfo::updateInfo(const CardHand& newHand) {
  hand = newHand;
  if (std::erase_if(hand.itemList, [](auto& card) { return card.position < 1 || card.position > CardHand::CARD_COUNT; }))
    logLine("A turned card has no place");
  bus().dispatch(GlobalEventType::playerInfo_doubleFourInforUpdate);
}

void DoubleElevenInfo::updateTimes(ServerTime endTimes) {
  hand.endTimes = endTimes;
  bus().dispatch(GlobalEventType::playerInfo_doubleFourInforUpdate);
}

void DoubleElevenInfo::updateSixInfo(const RechargeTierInfo& info) {
  // The message replaces all tiers; one that it does not list counts as not reached.
  tiers_.clear();
  for (auto& tier : info.tiers) tiers_.emplace(tier.id, tier.record);
  dispatch(GlobalEventType::doubleElevenViewSix_infoUpdate);
}

void DoubleElevenInfo::clearAllData() {
  hand = {};
  tiers_.clear();
}

bool DoubleElevenInfo::canClaim(int tierId) const {
  int64_t day = festivalDay();
  // isRecharge must come before at(), which throws for a tier that was not reached.
  return day <= DoubleElevenSixTemplateInfo::DAYS && isRecharge(tierId) && !contains(tiers_.at(tierId), day);
}

bool DoubleElevenInfo::canClaimAnyTier() const { return canClaim(1) || canClaim(2) || canClaim(3); }
