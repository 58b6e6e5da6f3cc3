/*
 * Runs a clock from the time that the server last sent plus the progress of the frame clock, and
 * turns it into calendar values and text. Each frame, tick() checks whether a new full hour has
 * begun and announces it on the bus, but only after a first synchronisation. Calendar methods add
 * the time zone before they split a time into days, while full hours are counted without it.
 */
#include "data/model/system_date_info.h"

#include <chrono>

#include "core/event.h"
#include "core/events/global.h"
#include "core/texts.h"
#include "core/ticks.h"
#include "core/words.h"
#include "engine/base/log.h"
#include "protocol/system.h"

Model<SystemDateInfo> models::systemDateInfo;

constexpr int64_t HOUR_MS = 3600 * 1000;
constexpr int64_t LARGE_GAP_MS = 10'000;

// Rounds down, where plain division rounds towards 0, so that negative values work too:
// floorDiv(-1, 60) is -1 and floorMod(-1, 60) is 59. `by` must be positive.
static int64_t floorDiv(int64_t value, int64_t by) { return value / by - (value % by < 0); }
static int64_t floorMod(int64_t value, int64_t by) { return value - floorDiv(value, by) * by; }

SystemDateInfo::SystemDateInfo() : syncedAtFrameMs_(ticks().currentTime()) { ticks().addTick(&SystemDateInfo::tick, this); }

// For example, 5000 ms received at frame time 200 reads as 6500 ms at frame time 1700.
int64_t SystemDateInfo::getSystemTime() const { return syncedMs_ + ticks().currentTime() - syncedAtFrameMs_; }

void SystemDateInfo::tick() {
  int64_t hour = floorDiv(getSystemTime(), HOUR_MS);
  // Waits for the first synchronisation. After the clock was set back slightly, the hour is not
  // greater than oldHour_, so it is not announced again.
  if (oldHour_ < 0 || hour <= oldHour_) return;
  oldHour_ = hour;
  bus().dispatch(GlobalEventType::global_systemHour);
}

void SystemDateInfo::syncSystemDate(int64_t seconds, bool mayBeLate) {
  constexpr int64_t MAX_DELAY_MS = 40'000;
  int64_t gap = seconds * 1000 - getSystemTime();
  // A delayed message carries an older time, so a small negative gap says nothing about the clock:
  // one that is 5 s old gives -5000 and is ignored. A gap of -40 s or beyond, or a positive one,
  // is applied.
  if (mayBeLate && oldHour_ >= 0 && gap <= 0 && gap > -MAX_DELAY_MS) return;
  // The first synchronisation after login is exempt, because its gap is normally huge.
  if (oldHour_ >= 0 && std::abs(gap) > LARGE_GAP_MS) {
    logLine(formatText("the clock was %s ms away from the server's", gap));
    CommonMessageAdder::sendTimeError();
  }
  syncedMs_ = seconds * 1000;
  // A small correction keeps oldHour_, so that no full hour is skipped or announced twice.
  if (oldHour_ < 0 || std::abs(gap) >= HOUR_MS) oldHour_ = floorDiv(seconds, 3600);
  // Must change together with syncedMs_, because getSystemTime() counts from this pair.
  syncedAtFrameMs_ = ticks().currentTime();
}

void SystemDateInfo::setTimeZone(int hours) { timeZoneSecond_ = hours * 3600; }

// The clock runs on for displays that still show it, but announces no full hour until a server has set it again.
void SystemDateInfo::clearAllData() { oldHour_ = -1; }

std::string SystemDateInfo::getSystemTimeString() const { return secondsToDateString7(getZeroPassTime()); }

ServerTime SystemDateInfo::getZeroHourTime() const { return getMidnightBefore(ServerTime{floorDiv(getSystemTime(), 1000)}); }

// The result is a real point in time, not a shifted one. With an offset of 8 hours, 16:30 UTC is
// 00:30 local time, so 1800 s are subtracted and 16:00 UTC comes out.
ServerTime SystemDateInfo::getMidnightBefore(ServerTime time) const { return time - getZeroPassTime2(time); }

int64_t SystemDateInfo::getZeroPassTime() const { return getZeroPassTime2(ServerTime{floorDiv(getSystemTime(), 1000)}); }

int64_t SystemDateInfo::getZeroPassTime2(ServerTime time) const { return floorMod(localSeconds(time), SECONDS_PER_DAY); }

int64_t SystemDateInfo::getBetweenTimeDay(ServerTime from, ServerTime to) const {
  // Counts changes of the local date, not spans of 24 hours: 23:59 to 00:01 gives 1. The result is
  // negative if `to` lies on an earlier day.
  return floorDiv(localSeconds(to), SECONDS_PER_DAY) - floorDiv(localSeconds(from), SECONDS_PER_DAY);
}

int64_t SystemDateInfo::localSeconds(ServerTime time) const { return secondsSince1970(time) + timeZoneSecond_; }

SystemDateInfo::Date SystemDateInfo::getDate(ServerTime time) const {
  using namespace std::chrono;
  constexpr int64_t FAR = 30'000 * 365 * SECONDS_PER_DAY;  // std::chrono::year ends with 32767
  int64_t seconds = std::clamp(localSeconds(time), -FAR, FAR);
  // The seconds already include the time zone, so the UTC calendar types yield the local date.
  sys_days day{days(floorDiv(seconds, SECONDS_PER_DAY))};
  year_month_day date(day);
  int secondOfDay = static_cast<int>(floorMod(seconds, SECONDS_PER_DAY));
  return {int{date.year()},
          static_cast<int>(unsigned{date.month()}),
          static_cast<int>(unsigned{date.day()}),
          secondOfDay / 3600,
          secondOfDay / 60 % 60,
          secondOfDay % 60,
          static_cast<int>(weekday(day).iso_encoding())};
}

int SystemDateInfo::getDays(int64_t year, int month) {
  bool isLeapYear = year % 4 == 0 && (year % 100 != 0 || year % 400 == 0);
  if (month == 2) return isLeapYear ? 29 : 28;
  bool isShortMonth = month == 4 || month == 6 || month == 9 || month == 11;
  return isShortMonth ? 30 : 31;
}

std::string SystemDateInfo::singleToDouble(int64_t number) { return (number > 9 ? "" : "0") + std::to_string(number); }

// Wraps at one day: 90000 s gives 01:00:00, where secondsToDateString8() gives 25:00:00.
std::string SystemDateInfo::secondsToDateString(int64_t seconds) const { return secondsToDateString8(floorMod(seconds, SECONDS_PER_DAY)); }

std::string SystemDateInfo::secondsToDateString2(int64_t seconds) const {
  return texts("DemonPanel.text12", singleToDouble(floorDiv(seconds, 60)), singleToDouble(floorMod(seconds, 60)));
}

std::string SystemDateInfo::secondsToDateString3(int64_t seconds) const {
  int64_t minutes = floorDiv(seconds, 60);
  return singleToDouble(floorDiv(minutes, 60)) + ":" + singleToDouble(floorMod(minutes, 60));
}

std::string SystemDateInfo::secondsToDateString4(int64_t seconds) const {
  return texts("DemonPanel.text13", singleToDouble(floorDiv(seconds, 3600)), singleToDouble(floorMod(floorDiv(seconds, 60), 60)));
}

std::string SystemDateInfo::secondsToDateString5(ServerTime time) const {
  Date date = getDate(time);
  return texts("DemonPanel.text14", date.year, date.month, date.day, date.hour, date.minute);
}

std::string SystemDateInfo::secondsToDateString6(int64_t seconds) const {
  int64_t hours = floorDiv(seconds, 3600), minutes = floorMod(floorDiv(seconds, 60), 60);
  std::string out;
  if (hours != 0) out = std::to_string(hours) + texts("common.btnlabel79");
  // Minutes are kept when there are no hours, so that 59 s gives 0 minutes instead of an empty
  // text.
  if (hours == 0 || minutes != 0) out += std::to_string(minutes) + texts(Word::minutes);
  return out;
}

std::string SystemDateInfo::secondsToDateString7(int64_t seconds) const { return secondsToDateString3(seconds); }

std::string SystemDateInfo::secondsToDateString8(int64_t seconds) const {
  return secondsToDateString3(seconds) + ":" + singleToDouble(floorMod(seconds, 60));
}
