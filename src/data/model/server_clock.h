#pragma once
// What hour and day it is on the server, which is the only time that counts. Times are whole seconds since 1970, as
// messages and tables give them; nobody adds the server's zone to one by hand.
#include "data/model/system_date_info.h"

constexpr int64_t SECONDS_A_DAY = 86400;

inline int64_t serverSeconds() { return models::systemDateInfo->getSystemTime() / 1000; }
inline int64_t secondsUntil(int64_t time) { return time - serverSeconds(); }  // negative once it has passed

// The server's calendar. Its days begin at midnight.
inline int64_t serverMidnight() { return models::systemDateInfo->getZeroHourTime() / 1000; }  // when today began
inline int64_t secondsToMidnight() { return SECONDS_A_DAY - models::systemDateInfo->getZeroPassTime(); }
inline int serverWeekday() { return models::systemDateInfo->getWday(serverSeconds()); }  // Monday is 1, Sunday 7

// The day of the server, by which wheels, exchanges and opening offers turn: day 1 is the first 24 hours after it has opened.
constexpr int64_t openServerDay(int64_t now, int64_t openTime) {
  int64_t passed = now - openTime;
  return passed / SECONDS_A_DAY + (passed % SECONDS_A_DAY > 0);
}
