/*
 * Keeps the martial soul's level and wish points as the server reports them, and announces either
 * a new level or, if that is unchanged, new wish points.
 */
#include "features/forge/wuhun_info.h"

#include <algorithm>
#include <utility>

#include "core/events/goods.h"
#include "protocol/forge.h"

Model<WuHunInfo> models::wuhunInfo;

void WuHunInfo::updateInfo(const WuhunRecord& record) {
  int previousLevel = std::exchange(level, std::max(record.level, 0));
  // A first record with level 5 is announced with false, a later one with level 6 with true.
  bool isUpgrade = std::exchange(updated_, true);
  wish = record.wish;
  if (level != previousLevel) dispatch(GlobalEventType::playerInfo_wuhunInfo, isUpgrade);
  else dispatch(GlobalEventType::playerInfo_wuhunWish);
}

void WuHunInfo::clearAllData() {
  level = wish = 0;
  updated_ = false;
}
