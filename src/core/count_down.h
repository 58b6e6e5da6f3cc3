#pragma once
// Counts whole seconds down by the frame clock. A late frame skips seconds, it does not slow the count.
#include <cstdint>
#include <functional>

#include "engine/base/handler.h"
#include "engine/base/ref.h"

class Widget;

class CountDown : public Owner {
 public:
  // Calls `onChange` whenever the number of seconds left changes, and `onEnd` after it has reached 0. Starting with 0 calls `onChange`
  // immediately and never calls `onEnd`.
  void start(double seconds, std::function<void(int left)> onChange, std::function<void()> onEnd = {});
  void pauseWhileCovered(const Widget& button);  // such as under a window or a tutorial step
  void stop();
  int getLeftTime() const { return secondsLeft_; }

 private:
  void tick();
  int totalSeconds_ = 0, secondsLeft_ = 0;
  int64_t startMs_ = 0, lastTickMs_ = 0;  // by the frame clock
  WeakRef<const Widget> button_;
  Handler<int> onChange_;
  Handler<> onEnd_;
};
