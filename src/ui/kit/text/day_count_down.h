// Makes a label count down to a time of the server's day, by default midnight, and then say that the event is over. If the event lasts
// several days, the countdown starts again each day.
#pragma once
#include "data/model/server_clock.h"
#include "engine/base/geometry.h"
#include "ui/kit/text/count_down_label.h"

class DayCountDown {
 public:
  static constexpr int64_t MIDNIGHT = SECONDS_PER_DAY;
  static constexpr int RED_SECONDS = 30;
  // eventEnd: a field of a model, which may change. dailyEnd: seconds after midnight.
  DayCountDown(Label& label, const ServerTime* eventEnd, int redFrom = 0, int64_t dailyEnd = MIDNIGHT);

 private:
  void start();
  void end();
  WeakRef<Label> label_;
  Colour colour_;
  const ServerTime* eventEnd_;
  int64_t dailyEnd_;
  CountDownLabel count_;
  CountDown tomorrow_;
};
