#pragma once
#include <cstdint>

#include "core/event.h"

struct VipInfoRecord;

// The remaining VIP privileges of the local player. The VIP level itself is in BasePlayerInfo.
class VipInfo : public EventDispatcher {
 public:
  int expeditionRestCount = 0;
  int speakerCount = 0;  // loudspeaker messages left that need no item
  int reliveCount = 0;   // free revivals on the spot that are left
  bool hasRequestedFreeRevival = false;

  void apply(const VipInfoRecord& record);
  bool getIsAward(int vipLevel) const;  // whether the weekly award of this level was taken
  void clearAllData() {
    expeditionRestCount = speakerCount = reliveCount = 0;
    hasRequestedFreeRevival = false;
  }

 private:
  uint32_t awardIndex_ = 0;  // one bit for each level whose weekly award was taken
};
