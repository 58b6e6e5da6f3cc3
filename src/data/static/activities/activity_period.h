#pragma once
// When an activity runs: between two dates, and between two days of the server.

#include <cstdint>

struct ServerTime {
  int64_t now = 0;
  int64_t firstDay = 0;  // the midnight before the server opened, from which its days count

  static ServerTime ofClient();
  int64_t day() const;  // from 0
};

struct ActivityPeriod {
  static constexpr int ENDLESS = 9999;
  int begin = 0, finish = 0;          // days of the server; the last does not count
  int beginData = 0, finishData = 0;  // seconds, the same

  bool runs(const ServerTime& time = ServerTime::ofClient()) const;
  int64_t secondsLeft(const ServerTime& time = ServerTime::ofClient()) const;  // to the earlier end; 0 or less: over
  bool isEndless() const { return finish == ENDLESS; }
};
