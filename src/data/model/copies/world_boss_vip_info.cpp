/*
 * Turns the seconds in a server message into points in time on the server clock, so that the
 * stored values need no updating as time passes.
 */
#include "data/model/copies/world_boss_vip_info.h"

#include "core/events/boss.h"
#include "data/model/server_clock.h"
#include "protocol/copy_kinds.h"

Model<WorldBossVipInfo> models::worldBossVipInfo;

void WorldBossVipInfo::setWorldBossVipTime(const CopyWorldbossvip& message) {
  int64_t now = serverSeconds();
  // Bosses that the new message leaves out become unknown.
  flushTime_.clear();
  for (auto& boss : message.bosses) flushTime_[boss.copyId] = now + boss.seconds;
  dispatch(GlobalEventType::playerInfo_worldBossVipTime);
}

std::optional<int64_t> WorldBossVipInfo::getFlushTime(int copyId) const {
  auto found = flushTime_.find(copyId);
  return found == flushTime_.end() ? std::nullopt : std::optional(found->second);
}
