#pragma once
// A point in time by the server's clock, in whole seconds since 1970. Messages and tables contain it as a number, so fields() reads and
// writes it like one. Plain numbers are durations, or have a name that tells the unit: `nowMs`, `openedAtSeconds`.
#include <cstdint>

enum class ServerTime : int64_t { never = 0 };

constexpr int64_t SECONDS_PER_DAY = 86400;

constexpr int64_t secondsSince1970(ServerTime time) { return static_cast<int64_t>(time); }
constexpr ServerTime operator+(ServerTime time, int64_t seconds) { return ServerTime{secondsSince1970(time) + seconds}; }
constexpr ServerTime operator-(ServerTime time, int64_t seconds) { return time + -seconds; }
constexpr int64_t operator-(ServerTime to, ServerTime from) { return secondsSince1970(to) - secondsSince1970(from); }  // in seconds

// How many periods of 24 hours have begun since the server was opened: 1 on the first day. Wheels, exchanges and offers of new servers
// depend on it. Activities count calendar days instead (ServerCalendar).
constexpr int64_t daysBegunSinceOpening(ServerTime now, ServerTime openTime) {
  int64_t secondsOpen = now - openTime;
  return secondsOpen / SECONDS_PER_DAY + (secondsOpen % SECONDS_PER_DAY > 0);
}

// Tells which day of the server it is, for activities.
struct ServerCalendar {
  ServerTime now{};
  ServerTime openingMidnight{};  // midnight before the server opened, when its day 0 began

  constexpr int64_t day() const { return (now - openingMidnight) / SECONDS_PER_DAY; }  // current server day, counted from 0
};
