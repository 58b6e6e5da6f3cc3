#pragma once
// The server's time. Countdowns, opening hours and daily resets must use it instead of the device's clock.
#include <cstdint>
#include <string>

#include "core/server_time.h"
#include "data/model/model.h"
#include "engine/base/ref.h"

class SystemDateInfo : public Owner {
 public:
  SystemDateInfo();                             // the clock runs from now on, driven by the frame clock
  bool isSet() const { return oldHour_ >= 0; }  // whether a server has set the time since login
  // Sets the clock to the time that the server sent. If the message `mayBeLate`, a time less than 40 s behind the clock is ignored.
  void syncSystemDate(int64_t seconds, bool mayBeLate = false);
  void setTimeZone(int hours);
  void clearAllData();  // the clock runs on, but counts as not set until the server sends the time again

  int64_t getSystemTime() const;                    // in milliseconds; constant during a frame
  std::string getSystemTimeString() const;          // "08:30", in the server's time zone
  ServerTime getZeroHourTime() const;               // start of the server's current day
  int64_t getZeroPassTime() const;                  // seconds since the last midnight
  int64_t getZeroPassTime2(ServerTime time) const;  // seconds from midnight to this time
  ServerTime getMidnightBefore(ServerTime time) const;
  int64_t getBetweenTimeDay(ServerTime from, ServerTime to) const;  // number of midnights between two times

  struct Date {
    int64_t year;
    int month, day, hour, minute, second;
    int weekday;  // 1 = Monday, 7 = Sunday
  };
  Date getDate(ServerTime time) const;  // date and time in the server's time zone
  int getWday(ServerTime time) const { return getDate(time).weekday; }
  static int getDays(int64_t year, int month);

  // Formatting. `seconds` is a duration or a time of day.
  std::string secondsToDateString(int64_t seconds) const;   // hh:mm:ss; starts again from 0 after 24 hours
  std::string secondsToDateString2(int64_t seconds) const;  // minutes and seconds, with their units
  std::string secondsToDateString3(int64_t seconds) const;  // hh:mm; hours can exceed 24
  std::string secondsToDateString4(int64_t seconds) const;  // hours and minutes, with their units
  std::string secondsToDateString6(int64_t seconds) const;  // "2小时5分"; leaves out a part that is 0
  std::string secondsToDateString7(int64_t seconds) const;  // same as secondsToDateString3
  std::string secondsToDateString8(int64_t seconds) const;  // hh:mm:ss; hours can exceed 24
  std::string secondsToDateString5(ServerTime time) const;  // date and hh:mm, with their units
  static std::string singleToDouble(int64_t number);        // 9 -> "09"

 private:
  void tick();
  int64_t localSeconds(ServerTime time) const;  // since 1970 began in the server's time zone

  int64_t timeZoneSecond_ = 0;  // offset of the server's time zone from UTC
  int64_t syncedMs_ = 0;        // the time that the server last sent; 0 = none yet
  int64_t syncedAtFrameMs_;     // when syncedMs_ arrived, by the frame clock
  int64_t oldHour_ = -1;        // number of full hours since 1970 when global_systemHour was last dispatched; -1 = time not set
};

namespace models {
extern Model<SystemDateInfo> systemDateInfo;
}
