#pragma once
// The server's time and calendar. All game rules follow them, never the device's clock. Do not add the server's time zone by hand.
#include "data/model/system_date_info.h"
#include "engine/base/divide.h"

inline int64_t serverMs() { return models::systemDateInfo->getSystemTime(); }  // since 1970, for what needs more than whole seconds
inline ServerTime serverTime() { return ServerTime{serverMs() / 1000}; }
inline ServerTime serverTimeRoundedUp() { return ServerTime{divideUp(serverMs(), 1000)}; }
inline int64_t secondsUntil(ServerTime time) { return time - serverTime(); }  // negative if `time` has passed

inline ServerTime serverMidnight() { return models::systemDateInfo->getZeroHourTime(); }  // start of the current day
inline int64_t secondsToMidnight() { return SECONDS_PER_DAY - models::systemDateInfo->getZeroPassTime(); }
inline int serverWeekday() { return models::systemDateInfo->getWday(serverTime()); }  // Monday is 1, Sunday 7

// How many periods of 24 hours have begun since the server was opened: 1 on the first day. Wheels, exchanges and offers of new servers
// depend on it. Activities count calendar days instead (ServerCalendar).
constexpr int64_t daysBegunSinceOpening(ServerTime now, ServerTime openTime) {
  int64_t secondsOpen = now - openTime;
  return secondsOpen / SECONDS_PER_DAY + (secondsOpen % SECONDS_PER_DAY > 0);
}
