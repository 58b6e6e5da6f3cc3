// Lets a label count down to the server's next midnight; then it says that the event is over.
#pragma once
#include "ui/kit/text/count_down_label.h"

class DayCountDown {
 public:
  explicit DayCountDown(Label& label, int redFrom = 0);

 private:
  CountDownLabel count_;
};
