#pragma once
// The server's time and calendar. All game rules follow them, never the device's clock. Do not add the server's time zone by hand.
#include "core/global_data.h"
#include "data/model/system_date_info.h"
#include "engine/base/divide.h"

inline int64_t serverMs() { return models::systemDateInfo->getSystemTime(); }  // since 1970, for what needs more than whole seconds
inline ServerTime serverTime() { return ServerTime{serverMs() / 1000}; }
inline ServerTime serverTimeRoundedUp() { return ServerTime{divideUp(serverMs(), 1000)}; }
inline int64_t secondsUntil(ServerTime time) { return time - serverTime(); }  // negative if `time` has passed

inline ServerTime serverMidnight() { return models::systemDateInfo->getZeroHourTime(); }  // start of the current day
inline int64_t secondsToMidnight() { return SECONDS_PER_DAY - models::systemDateInfo->getZeroPassTime(); }
inline int serverWeekday() { return models::systemDateInfo->getWday(serverTime()); }  // Monday is 1, Sunday 7
inline ServerCalendar serverCalendar() { return {serverTime(), models::systemDateInfo->getMidnightBefore(globalData.openTime)}; }
