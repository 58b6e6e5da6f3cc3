#pragma once
// Lets the player choose a number with a minus and a plus button. The size is 200 x 44 points.
//
//   auto& times = put<NumberView>("timesArea", NumberView::Range{.min = 1, .max = left}, [this](int value) { showCost(value); });
#include <functional>

#include "ui/kit/view.h"

class NumberView : public View {
 public:
  struct Range {
    int min = 1, max = 1;  // if `min` is above `max`, the number is always `max`
    int initial = 1;
  };
  NumberView(Range range, std::function<void(int value)> onChange);  // calls `onChange` with the first value before it returns

  int getValue() const { return value_; }
  void setValue(int value);

 private:
  Range range_;
  std::function<void(int)> onChange_;
  int value_ = -1;
};
