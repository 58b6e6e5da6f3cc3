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
  void step();
  WeakRef<Label> label_;
  int64_t target_ = 0;
  double shown_ = 0;
  double gainPerStep_ = 0;
};
