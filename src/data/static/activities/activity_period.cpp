#include "data/static/activities/activity_period.h"

#include <algorithm>

#include "core/global_data.h"
#include "data/model/server_clock.h"
#include "data/model/system_date_info.h"

ServerTime ServerTime::ofClient() { return {serverSeconds(), globalData.openTime, models::systemDateInfo->timeZoneSecond}; }

bool ActivityPeriod::runs(const ServerTime& time) const {
  return time.now >= beginData && time.now >= time.firstDay() + begin * ServerTime::DAY && secondsLeft(time) > 0;
}

int64_t ActivityPeriod::secondsLeft(const ServerTime& time) const {
  return std::min<int64_t>(finishData, time.firstDay() + finish * ServerTime::DAY) - time.now;
}
