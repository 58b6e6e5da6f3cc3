/*
 * Checks the clock that carries the server's time on between its messages, and its calendar and
 * text functions. The fixture moves the global ticks() forward by whole seconds and counts the
 * events for a new hour. syncSystemDate takes seconds while getSystemTime returns milliseconds,
 * hence the factor of 1000 in the expectations. Until a server time arrives, the clock counts from
 * zero and announces no hours.
 */
#include <gtest/gtest.h>

#include "core/event.h"
#include "core/events/global.h"
#include "core/game.h"
#include "core/texts.h"
#include "core/ticks.h"
#include "data/model/system_date_info.h"
#include "engine/app/headless_frames.h"
#include "engine/base/log.h"
#include "tests/support/headless.h"

namespace {
constexpr int64_t NOON = 1'700'049'600;  // 2023-11-15 12:00:00 UTC, a Wednesday

struct Clock : testing::Test, Owner {
  Clock() {
    setLogSink([](std::string_view) {});
    bus().addEventListener(GlobalEventType::global_systemHour, &Clock::countHour, this);
  }
  ~Clock() override {
    setLogSink({});
    clearTexts();
  }
  void countHour() { ++hourCount; }
  void advance(int64_t seconds) { ticks().enterFrame(ticks().currentTime() + seconds * 1000); }
  SystemDateInfo clock;
  int hourCount = 0;
};
}  // namespace

TEST_F(Clock, RunsBetweenServerMessagesAndAnnouncesEachHour) {
  advance(7200);
  EXPECT_EQ(clock.getSystemTime(), 7'200'000);  // the server has not sent its time yet
  EXPECT_EQ(hourCount, 0);
  // One second before 13:00 UTC. Setting the time announces nothing by itself.
  clock.syncSystemDate(NOON + 3599);
  EXPECT_EQ(hourCount, 0);
  advance(1);
  EXPECT_EQ(clock.getSystemTime(), (NOON + 3600) * 1000);
  // The count is read one second after the full hour, when the event must have come exactly once.
  advance(1);
  EXPECT_EQ(hourCount, 1);
  clock.syncSystemDate(NOON + 3 * 3600);  // the hour that has already begun is not announced
  advance(1);
  EXPECT_EQ(hourCount, 1);
  // After clearing, the two hours that pass below are not announced, just as before the first
  // message.
  clock.clearAllData();
  advance(7200);
  EXPECT_EQ(hourCount, 1);
}

TEST_F(Clock, ACorrectionNeitherSkipsAnHourNorRepeatsIt) {
  clock.syncSystemDate(NOON + 3598);
  // The correction jumps from 12:59:58 to 13:00:01 and thus over the full hour, which the next
  // tick must still announce.
  clock.syncSystemDate(NOON + 3601);
  advance(1);
  EXPECT_EQ(hourCount, 1);
  // Back to 12:59:59, so the clock passes 13:00 a second time without a second event.
  clock.syncSystemDate(NOON + 3599);
  advance(2);
  EXPECT_EQ(hourCount, 1);
}

TEST_F(Clock, ADelayedMessageDoesNotSetTheClockBack) {
  clock.syncSystemDate(NOON);
  advance(14);
  // The flag marks the message as delayed. Its time is 14 seconds behind the clock and is ignored.
  clock.syncSystemDate(NOON, true);
  EXPECT_EQ(clock.getSystemTime(), (NOON + 14) * 1000);
  clock.syncSystemDate(NOON);  // this message was not delayed, so the clock was wrong
  EXPECT_EQ(clock.getSystemTime(), NOON * 1000);
}

// Other ticks of a frame may run before the clock's own. If they still read the time of the previous frame, an attack after a long frame
// would be dated too early, and the next attack would come too soon.
TEST_F(Clock, IsAlreadyRightInTicksThatRunBeforeItsOwn) {
  struct Reader : Owner {
    const SystemDateInfo* clock = nullptr;
    int64_t read = 0;
    void tick() { read = clock->getSystemTime(); }
  } reader;
  reader.clock = &clock;
  ticks().addTick(&Reader::tick, &reader);
  clock.syncSystemDate(NOON);
  advance(2);
  // NOON alone would be the time of the previous frame.
  EXPECT_EQ(reader.read, (NOON + 2) * 1000);
}

using AfterASleep = HeadlessTest;
TEST_F(AfterASleep, TheServersTimeCountsFromTheFrameInWhichItArrives) {
  Game game;
  SystemDateInfo clock;
  clock.syncSystemDate(NOON);
  delayNextFrame(3'600'000);
  // The message arrives after the sleep but before the frame that measures it. If that frame's
  // hour were added to the new time, the clock would show NOON + 7200.
  clock.syncSystemDate(NOON + 3600);
  app().runFrames(1);
  EXPECT_EQ(clock.getSystemTime() / 1000, NOON + 3600);
}

TEST_F(Clock, DaysBeginAtTheServersMidnight) {
  clock.setTimeZone(8);
  // NOON is 20:00 in a zone eight hours ahead of UTC, so midnight is four hours later.
  constexpr ServerTime midnight{NOON + 4 * 3600};  // 00:00 on the 16th in the server's time zone
  // Seven hours after this midnight it is still 23:00 on the 15th in UTC, so a day counted in UTC
  // would give another result. 86399 is the last second of the day.
  for (int64_t seconds : {int64_t{0}, int64_t{60}, int64_t{7 * 3600}, int64_t{86399}}) {
    clock.syncSystemDate(secondsSince1970(midnight) + seconds);
    EXPECT_EQ(clock.getZeroHourTime(), midnight) << seconds;
    EXPECT_EQ(clock.getZeroPassTime(), seconds);
  }
  EXPECT_EQ(clock.getSystemTimeString(), "23:59");
  // Calendar days count, not spans of 24 hours: two minutes across midnight make 1, and nearly a
  // whole day between two midnights makes 0.
  EXPECT_EQ(clock.getBetweenTimeDay(midnight - 60, midnight + 60), 1);
  EXPECT_EQ(clock.getBetweenTimeDay(midnight + 60, midnight + 86340), 0);
  EXPECT_EQ(clock.getBetweenTimeDay(midnight + 60, midnight - 60), -1);
  EXPECT_EQ(clock.getDate(midnight - 1).day, 15);
  EXPECT_EQ(clock.getDate(midnight).day, 16);
  EXPECT_EQ(clock.getWday(midnight), 4);
  // The 16th is a Thursday, day 4. Three days later it is Sunday, which is 7 and not 0.
  EXPECT_EQ(clock.getWday(midnight + 3 * 86400), 7);
  EXPECT_EQ(clock.getMidnightBefore(midnight + 4 * 3600 + 1800), midnight);
}

TEST_F(Clock, FormatsTimesAndDurations) {
  readTexts(
      "DemonPanel.text12=%s分%s秒\nDemonPanel.text13=%s时%s分\nDemonPanel.text14=%s-%s-%s %s:%s\n"
      "common.btnlabel79=小时\nSkyDreamLandFollowPanel.text6=分钟");
  clock.setTimeZone(8);
  using Form = std::string (SystemDateInfo::*)(int64_t) const;
  struct Case {
    Form form;
    int64_t seconds;
    const char* text;
  };
  // 90061 seconds are one day, one hour, one minute and one second. The first form drops the day,
  // while forms 4, 7 and 8 count it as 24 more hours and show 25.
  for (auto& [form, seconds, text] : {
           Case{&SystemDateInfo::secondsToDateString, 90061, "01:01:01"},
           Case{&SystemDateInfo::secondsToDateString2, 6005, "100分05秒"},
           Case{&SystemDateInfo::secondsToDateString3, 3540, "00:59"},
           Case{&SystemDateInfo::secondsToDateString4, 90061, "25时01分"},
           Case{&SystemDateInfo::secondsToDateString6, 7500, "2小时5分钟"},
           Case{&SystemDateInfo::secondsToDateString6, 7200, "2小时"},
           Case{&SystemDateInfo::secondsToDateString6, 59, "0分钟"},
           Case{&SystemDateInfo::secondsToDateString7, 90061, "25:01"},
           Case{&SystemDateInfo::secondsToDateString8, 90061, "25:01:01"},
       })
    EXPECT_EQ((clock.*form)(seconds), text);
  // The minutes are not padded here, so 20:05 is written as 20:5.
  EXPECT_EQ(clock.secondsToDateString5(ServerTime{NOON + 300}), "2023-11-15 20:5");
}

TEST(Calendar, KnowsTheLengthOfMonths) {
  // 1900 is divisible by 100 but not by 400 and has no leap day; 2000 has one.
  for (auto [year, month, days] : {std::array{1900, 2, 28}, {2000, 2, 29}, {2023, 2, 28}, {2024, 4, 30}, {2024, 12, 31}})
    EXPECT_EQ(SystemDateInfo::getDays(year, month), days) << year << "-" << month;
}
