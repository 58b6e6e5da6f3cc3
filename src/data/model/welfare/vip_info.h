#pragma once
#include <cstdint>

#include "core/event.h"

struct VipInfoRecord;

// What is left of the own player's privileges. The VIP level itself is a field of the player.
class VipInfo : public EventDispatcher {
 public:
  int expeditionRestCount = 0;
  int speakerCount = 0;  // loudspeaker lines without an item
  int reliveCount = 0;   // revivals on the spot for nothing

  void apply(const VipInfoRecord& record);
  bool getIsAward(int vipLevel) const;  // has the weekly award of this level been taken?
  void clearAllData() { expeditionRestCount = speakerCount = reliveCount = 0; }

 private:
  uint32_t awardIndex_ = 0;  // a bit for each weekly award taken
};
