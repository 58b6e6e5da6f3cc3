#pragma once
// Counts whole seconds down by the frame clock. A late frame skips seconds, it does not slow the count.
#include <cstdint>
#include <functional>

#include "engine/base/ref.h"

class Widget;

class CountDown : public Owner {
 public:
  // `each` hears every new number of seconds left, `ended` follows the 0. Starting with 0 tells `each` so at once and
  // never calls `ended`.
  void start(double seconds, std::function<void(int left)> each, std::function<void()> ended = {});
  void restWithout(const Widget& button);  // while no finger can reach it: under another window, a lesson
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
