// Lets a label count down to a time of the server's day, its midnight unless another is given; then it says that the event is over.
#pragma once
#include "ui/kit/text/count_down_label.h"

class DayCountDown {
 public:
  static constexpr int MIDNIGHT = 86400, RANKINGS_CLOSE = MIDNIGHT - 600;
  static constexpr int LAST_HALF_MINUTE = 30;
  explicit DayCountDown(Label& label, int redFrom = 0, int endsAt = MIDNIGHT);

 private:
  CountDownLabel count_;
};
