#pragma once
// The realms that are open, and how long the player may still stay in them today.
#include "core/event.h"
#include "data/model/model.h"
#include "protocol/realms.h"

class SkyDreamLandInfo : public EventDispatcher {
 public:
  int leftTime = 0;                               // seconds
  std::vector<SkydreamlandInfo::Realm> itemList;  // by rising id

  static bool isOpen();  // at this time of the day
  void skyDreamInfo(const SkydreamlandInfo& message);
  void clearAllData();
};

namespace models {
extern Model<SkyDreamLandInfo> skyDreamLandInfo;
}
