// Makes a label count down to a time of the server's day, by default midnight, and then say that the event is over. If the event lasts
// several days, the countdown starts again each day. `eventEnds` is a field of the model: server time in seconds when the event ends.
#pragma once
#include "data/model/server_clock.h"
#include "engine/base/geometry.h"
#include "ui/kit/text/count_down_label.h"

class DayCountDown {
 public:
  static constexpr int64_t MIDNIGHT = SECONDS_PER_DAY, RANKING_END = MIDNIGHT - 600;
  static constexpr int RED_SECONDS = 30;
  DayCountDown(Label& label, const int& eventEnds, int redFrom = 0, int64_t endsAt = MIDNIGHT);

 private:
  void start();
  void end();
  WeakRef<Label> label_;
  Colour colour_;
  const int& eventEnds_;
  int64_t endsAt_;
  CountDownLabel count_;
  CountDown tomorrow_;
};
