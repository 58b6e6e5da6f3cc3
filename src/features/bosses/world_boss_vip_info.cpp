/*
 * Turns the waiting times from the server into fixed moments on the frame clock, and back into
 * seconds when asked.
 */
#include "features/bosses/world_boss_vip_info.h"

#include <algorithm>

#include "core/events/bosses.h"
#include "core/ticks.h"
#include "engine/base/divide.h"
#include "engine/base/find.h"
#include "protocol/bosses.h"

Model<WorldBossVipInfo> models::worldBossVipInfo;

void WorldBossVipInfo::setWorldBossVipTime(const CopyWorldbossvip& message) {
  int64_t frameMs = ticks().currentTime();
  // Dungeons that the new message leaves out become unknown again.
  flushTime_.clear();
  // Widened first, so that the milliseconds cannot overflow an int.
  for (auto& boss : message.bosses) flushTime_[boss.copyId] = frameMs + int64_t{boss.seconds} * 1000;
  dispatch(GlobalEventType::playerInfo_worldBossVipTime);
}

std::optional<int64_t> WorldBossVipInfo::getSecondsLeft(int copyId) const {
  auto* flushTime = findIn(flushTime_, copyId);
  if (!flushTime) return std::nullopt;
  // Rounds up: 1 ms left still gives 1, so 0 means that the time has really come.
  return std::max<int64_t>(0, divideUp(*flushTime - ticks().currentTime(), 1000));
}
