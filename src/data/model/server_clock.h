#pragma once
// The server's time and calendar. All game rules follow them, never the device's clock. Times are whole seconds since 1970, as in messages
// and tables; do not add the server's time zone to them by hand.
#include "data/model/system_date_info.h"

constexpr int64_t SECONDS_PER_DAY = 86400;

inline int64_t serverSeconds() { return models::systemDateInfo->getSystemTime() / 1000; }
inline int64_t secondsUntil(int64_t time) { return time - serverSeconds(); }  // negative if `time` has passed

inline int64_t serverMidnight() { return models::systemDateInfo->getZeroHourTime() / 1000; }  // start of the current day
inline int64_t secondsToMidnight() { return SECONDS_PER_DAY - models::systemDateInfo->getZeroPassTime(); }
inline int serverWeekday() { return models::systemDateInfo->getWday(serverSeconds()); }  // Monday is 1, Sunday 7

// Number of days since the server was opened; day 1 is the first 24 hours. Wheels, exchanges and offers of new servers depend on it.
constexpr int64_t openServerDay(int64_t now, int64_t openTime) {
  int64_t passed = now - openTime;
  return passed / SECONDS_PER_DAY + (passed % SECONDS_PER_DAY > 0);
}
