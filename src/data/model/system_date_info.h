#pragma once
// The time, as the server has it. Count-downs, opening hours and daily resets ask here, never the device.
#include <cstdint>
#include <string>

#include "data/model/model.h"
#include "engine/base/ref.h"

class SystemDateInfo : public Owner {
 public:
  int timeZone = 0;  // of the server, whole hours
  int64_t timeZoneSecond = 0;

  SystemDateInfo();                      // runs from now on with the frame clock
  void syncSystemDate(int64_t seconds);  // the server has told the time
  void setTimeZone(int hours);
  void clearAllData();  // until the next word from the server

  int64_t getSystemTime() const;            // milliseconds; the same for every tick of a frame
  std::string getSystemTimeString() const;  // "08:30", on the server's clocks
  int64_t getZeroHourTime() const;          // the server's last midnight, milliseconds
  int64_t getZeroPassTime() const;          // seconds since then
  int64_t getZeroPassTime2(int64_t seconds, bool universal = true) const;
  int64_t getBetweenTimeDay(int64_t from, int64_t to) const;  // midnights between two times in milliseconds

  struct Date {
    int64_t year;
    int month, day, hour, minute, second, weekday;
  };  // Monday is 1, Sunday 7
  Date getDate(int64_t seconds, bool universal = true) const;
  int getWday(int64_t seconds, bool universal = true) const { return getDate(seconds, universal).weekday; }
  static int getDays(int64_t year, int month);

  // Times as text, from seconds. `universal` takes the server's zone off first; pass false for durations, for times of
  // the day, and for times that carry the zone already: now + timeZoneSecond.
  std::string secondsToDateString(int64_t seconds, bool universal = true) const;   // hh:mm:ss within a day
  std::string secondsToDateString2(int64_t seconds, bool universal = true) const;  // minutes and seconds, in words
  std::string secondsToDateString3(int64_t seconds, bool universal = true) const;  // hh:mm, hours beyond 24
  std::string secondsToDateString4(int64_t seconds, bool universal = true) const;  // hours and minutes, in words
  std::string secondsToDateString5(int64_t seconds, bool universal = true) const;  // the date and hh:mm, in words
  std::string secondsToDateString6(int64_t seconds, bool universal = true) const;  // "2小时5分", without what is 0
  std::string secondsToDateString7(int64_t seconds, bool universal = true) const;  // as the third
  std::string secondsToDateString8(int64_t seconds, bool universal = true) const;  // hh:mm:ss, hours beyond 24
  static std::string singleToDouble(int64_t number);                               // 9 -> "09"

 private:
  void tick();
  int64_t shifted(int64_t seconds, bool universal) const { return universal ? seconds - timeZoneSecond : seconds; }

  int64_t serverDateTime_ = 0;  // when the server last told it; 0 = not yet
  int64_t startTime_;           // the frame clock at that moment
  int64_t oldHour_ = -1;        // since 1970, the last one that was announced
};

namespace models {
extern Model<SystemDateInfo> systemDateInfo;
}
