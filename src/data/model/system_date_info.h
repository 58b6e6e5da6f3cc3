#pragma once
// The time, as the server has it. Count-downs, opening hours and daily resets ask here, never the device.
#include <cstdint>
#include <string>

#include "data/model/model.h"
#include "engine/base/ref.h"

class SystemDateInfo : public Owner {
 public:
  SystemDateInfo();                                              // runs from now on with the frame clock
  bool isSet() const { return oldHour_ >= 0; }                   // by a server, since the login
  void syncSystemDate(int64_t seconds, bool mayBeLate = false);  // the server has told the time; what is late sets nothing back
  void setTimeZone(int hours);
  void clearAllData();  // until the next word from the server

  int64_t getSystemTime() const;                              // milliseconds; the same for every tick of a frame
  std::string getSystemTimeString() const;                    // "08:30", on the server's clocks
  int64_t getZeroHourTime() const;                            // the server's last midnight, milliseconds
  int64_t getZeroPassTime() const;                            // seconds since then
  int64_t getZeroPassTime2(int64_t seconds) const;            // the same at another moment
  int64_t getZeroHourTime2(int64_t seconds) const;            // the midnight before it, seconds
  int64_t getBetweenTimeDay(int64_t from, int64_t to) const;  // midnights between two times in milliseconds

  struct Date {
    int64_t year;
    int month, day, hour, minute, second, weekday;
  };  // Monday is 1, Sunday 7
  Date getDate(int64_t seconds) const;  // the server's calendar at a moment, in seconds since 1970
  int getWday(int64_t seconds) const { return getDate(seconds).weekday; }
  static int getDays(int64_t year, int month);

  // As text: a length of time or a time of the day, in seconds.
  std::string secondsToDateString(int64_t seconds) const;   // hh:mm:ss within a day
  std::string secondsToDateString2(int64_t seconds) const;  // minutes and seconds, in words
  std::string secondsToDateString3(int64_t seconds) const;  // hh:mm, hours beyond 24
  std::string secondsToDateString4(int64_t seconds) const;  // hours and minutes, in words
  std::string secondsToDateString6(int64_t seconds) const;  // "2小时5分", without what is 0
  std::string secondsToDateString7(int64_t seconds) const;  // as the third
  std::string secondsToDateString8(int64_t seconds) const;  // hh:mm:ss, hours beyond 24
  std::string secondsToDateString5(int64_t seconds) const;  // of a moment: the date and hh:mm, in words
  static std::string singleToDouble(int64_t number);        // 9 -> "09"

 private:
  void tick();

  int64_t timeZoneSecond_ = 0;  // the server's
  int64_t serverDateTime_ = 0;  // when the server last told it; 0 = not yet
  int64_t startTime_;           // the frame clock at that moment
  int64_t oldHour_ = -1;        // since 1970, the last one that was announced
};

namespace models {
extern Model<SystemDateInfo> systemDateInfo;
}
