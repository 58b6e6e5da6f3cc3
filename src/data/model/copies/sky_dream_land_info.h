#pragma once
// The realms of the sky dream land: maps on which a player may spend a limited time each day.
#include "core/event.h"
#include "data/model/model.h"
#include "protocol/realms.h"

class SkyDreamLandInfo : public EventDispatcher {
 public:
  int leftTime = 0;                               // seconds that the player may still stay in the realms today
  std::vector<SkydreamlandInfo::Realm> itemList;  // sorted by id

  static bool isOpen();  // whether the realms are open at this time of day
  void skyDreamInfo(const SkydreamlandInfo& message);
  void clearAllData();
};

namespace models {
extern Model<SkyDreamLandInfo> skyDreamLandInfo;
}
