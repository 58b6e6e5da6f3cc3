#pragma once
// When an activity runs: between two dates, and between two days of the server.

#include <cstdint>

struct ServerTime {
  static constexpr int64_t DAY = 86400;
  int64_t now = 0, openTime = 0, timeZoneSecond = 0;  // seconds

  static ServerTime ofClient();
  int64_t firstDay() const { return openTime - openTime % DAY - timeZoneSecond; }  // the midnight from which its days count
  int64_t day() const { return (now - firstDay()) / DAY; }                         // from 0
};

struct ActivityPeriod {
  static constexpr int ENDLESS = 9999;
  int begin = 0, finish = 0;          // days of the server; the last does not count
  int beginData = 0, finishData = 0;  // seconds, the same

  bool runs(const ServerTime& time = ServerTime::ofClient()) const;
  int64_t secondsLeft(const ServerTime& time = ServerTime::ofClient()) const;  // to the earlier end; 0 or less: over
  bool isEndless() const { return finish == ENDLESS; }
};
