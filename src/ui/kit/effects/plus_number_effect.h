#pragma once
// Shows a gain, such as "+5", as a text that floats upwards for half a second.
#include <cstdint>

#include "engine/scene/widget.h"

class PlusNumberEffect : public Widget {
 public:
  enum Look { Digits, Text };
  static void show(int64_t value, Point window, Look look = Digits);
  PlusNumberEffect(int64_t value, Look look);

 private:
  void tick(double seconds);
  double passedSeconds_ = 0;
};
