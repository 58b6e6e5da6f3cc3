/*
 * Combines two time windows into one, in which the later start and the earlier end decide.
 */
#include "data/static/activities/activity_period.h"

#include <algorithm>

bool ActivityPeriod::runs(const ServerCalendar& calendar) const {
  return calendar.now >= beginData && calendar.now >= calendar.openingMidnight + begin * SECONDS_PER_DAY && secondsLeft(calendar) > 0;
}

int64_t ActivityPeriod::secondsLeft(const ServerCalendar& calendar) const {
  // With finish 7 the server-day window closes 7 whole days after openingMidnight, so day 6,
  // counted from 0, is its last.
  return std::min(finishData, calendar.openingMidnight + finish * SECONDS_PER_DAY) - calendar.now;
}
