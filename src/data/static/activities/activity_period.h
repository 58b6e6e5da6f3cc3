#pragma once
// When an activity runs. The time must be both between two dates and between two server days, which count from the server's opening.

#include <cstdint>

struct ServerTime {
  int64_t now = 0;
  int64_t firstDay = 0;  // midnight before the server opened, when its day 0 began

  static ServerTime ofClient();
  int64_t day() const;  // current server day, counted from 0
};

struct ActivityPeriod {
  static constexpr int ENDLESS = 9999;
  int begin = 0, finish = 0;          // server days; `finish` is not included
  int beginData = 0, finishData = 0;  // dates in seconds; `finishData` is not included

  bool runs(const ServerTime& time = ServerTime::ofClient()) const;
  int64_t secondsLeft(const ServerTime& time = ServerTime::ofClient()) const;  // until the earlier of both ends; 0 or less if it is over
  bool isEndless() const { return finish == ENDLESS; }
};
