/*
 * Stores the realm list and the remaining stay time from the server, and tells from the clock
 * whether the realms are open.
 */
#include "data/model/copies/sky_dream_land_info.h"

#include <algorithm>

#include "core/events/realms.h"
#include "data/model/system_date_info.h"

Model<SkyDreamLandInfo> models::skyDreamLandInfo;

bool SkyDreamLandInfo::isOpen() {
  constexpr int64_t OPENS = 10 * 3600, CLOSES = 23 * 3600 + 55 * 60;
  int64_t secondOfDay = models::systemDateInfo->getZeroPassTime();
  // Both limits are included, from second 36000 (10:00:00) to second 86100 (23:55:00).
  return secondOfDay >= OPENS && secondOfDay <= CLOSES;
}

void SkyDreamLandInfo::skyDreamInfo(const SkydreamlandInfo& message) {
  leftTime = message.leftTime;
  itemList = message.realms;
  std::ranges::stable_sort(itemList, {}, &SkydreamlandInfo::Realm::id);
  dispatch(GlobalEventType::update_skyDreamLandInfo);
}

void SkyDreamLandInfo::clearAllData() {
  leftTime = 0;
  itemList.clear();
}
