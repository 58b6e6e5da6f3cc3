#pragma once
// Lets the player choose a number with a minus and a plus button. The size is 200 x 44 points.
//
//   auto& times = put<NumberView>("timesArea", NumberView::Range{.least = 1, .most = left}, [this](int value) { showCost(value); });
#include <functional>

#include "ui/kit/view.h"

class NumberView : public View {
 public:
  struct Range {
    int least = 1, most = 1;  // if `least` is above `most`, the number is always `most`
    int preset = 1;
  };
  NumberView(Range range, std::function<void(int value)> changed);  // calls `changed` with the first value before it returns

  int getValue() const { return value_; }
  void setValue(int value);

 private:
  Range range_;
  std::function<void(int)> changed_;
  int value_ = -1;
};
