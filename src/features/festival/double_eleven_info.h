#pragma once
// The festival's card game, and its rewards for buying gold: three tiers, each of which can be claimed once a day.
#include <map>
#include <vector>

#include "core/event.h"
#include "data/model/model.h"
#include "protocol/festival.h"

class DoubleElevenInfo : public EventDispatcher {
 public:
  CardHand hand;

  void updateInfo(const CardHand& newHand);
  void updateTimes(ServerTime endTimes);
  void updateSixInfo(const RechargeTierInfo& info);
  void clearAllData();

  bool isRecharge(int tierId) const { return tiers_.contains(tierId); }
  bool canClaim(int tierId) const;  // the player has bought the gold for this tier, and not claimed its reward today
  bool canClaimAnyTier() const;

 private:
  std::map<int, std::vector<int>> tiers_;  // reached tiers by id, each with the festival days (1 to 3) on which its reward was claimed
};

int64_t festivalDay();  // counted from 1; the last day is 7

namespace models {
extern Model<DoubleElevenInfo> doubleElevenInfo;
}
