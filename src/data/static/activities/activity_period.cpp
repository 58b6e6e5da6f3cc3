#include "data/static/activities/activity_period.h"

#include <algorithm>

#include "core/global_data.h"
#include "data/model/server_clock.h"

ServerTime ServerTime::ofClient() { return {serverSeconds(), models::systemDateInfo->getMidnightBefore(globalData.openTime)}; }

int64_t ServerTime::day() const { return (now - firstDay) / SECONDS_PER_DAY; }

bool ActivityPeriod::runs(const ServerTime& time) const {
  return time.now >= beginData && time.now >= time.firstDay + begin * SECONDS_PER_DAY && secondsLeft(time) > 0;
}

int64_t ActivityPeriod::secondsLeft(const ServerTime& time) const {
  return std::min<int64_t>(finishData, time.firstDay + finish * SECONDS_PER_DAY) - time.now;
}
