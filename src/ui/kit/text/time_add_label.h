#pragma once
// Makes a label count up to a new value within a second. A lower value appears immediately.
#include <cstdint>

#include "engine/base/ref.h"

class Label;

class TimeAddLabel : public Owner {
 public:
  explicit TimeAddLabel(Label& label);
  void setLabel(int64_t value);

 private:
  void tick();
  WeakRef<Label> label_;
  int64_t newCount_ = 0;                // the value at the end
  double oldCount_ = 0, addCount_ = 0;  // the value that is shown, and what each step adds
  bool skipsTick_ = true;               // true on every second tick, which is skipped
};
