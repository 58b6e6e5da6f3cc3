#pragma once
// Counts whole seconds down by the frame clock. A late frame skips seconds, it does not slow the count.
#include <cstdint>
#include <functional>

#include "engine/base/ref.h"

class Widget;

class CountDown : public Owner {
 public:
  // Calls `each` whenever the number of seconds left changes, and `ended` after it has reached 0. Starting with 0 calls `each` immediately
  // and never calls `ended`.
  void start(double seconds, std::function<void(int left)> each, std::function<void()> ended = {});
  void restWithout(const Widget& button);  // pauses while the button cannot be touched, such as under a window or a tutorial step
  void stop();
  int getLeftTime() const { return leftSeconds_; }

 private:
  void tick();
  int seconds_ = 0, leftSeconds_ = 0;
  int64_t startTime_ = 0, lastTime_ = 0;
  WeakRef<const Widget> button_;
  std::function<void(int)> each_;
  std::function<void()> ended_;
};
