// Lets a label count down to a time of the server's day, its midnight unless another is given; then it says that the event is over.
#pragma once
#include "data/model/server_clock.h"
#include "ui/kit/text/count_down_label.h"

class DayCountDown {
 public:
  static constexpr int64_t MIDNIGHT = SECONDS_A_DAY, RANKINGS_CLOSE = MIDNIGHT - 600;
  static constexpr int LAST_HALF_MINUTE = 30;
  explicit DayCountDown(Label& label, int redFrom = 0, int64_t endsAt = MIDNIGHT);

 private:
  CountDownLabel count_;
};
