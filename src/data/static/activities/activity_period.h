#pragma once
// When an activity runs. The time must be both between two dates and between two server days, which count from the server's opening.

#include "core/server_time.h"

struct ActivityPeriod {
  static constexpr int ENDLESS = 9999;
  int begin = 0, finish = 0;             // server days; `finish` is not included
  ServerTime beginData{}, finishData{};  // `finishData` is not included

  bool runs(const ServerCalendar& calendar) const;
  int64_t secondsLeft(const ServerCalendar& calendar) const;  // until the earlier of both ends; 0 or less if it is over
  bool isEndless() const { return finish == ENDLESS; }
};
