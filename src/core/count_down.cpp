/*
 * Derives the seconds left from the time since startMs_ at each tick, and reports only changes.
 * Covered time is taken out by moving startMs_.
 */
#include "core/count_down.h"

#include <algorithm>
#include <cmath>

#include "core/ticks.h"
#include "engine/app/touches.h"

void CountDown::start(double seconds, std::function<void(int)> onChange, std::function<void()> onEnd) {
  stop();
  // Rounds up, so 2.3 counts from 3. The limit of 1e9 fits an int.
  totalSeconds_ = secondsLeft_ = static_cast<int>(std::ceil(std::clamp(seconds, 0.0, 1e9)));
  startMs_ = lastTickMs_ = ticks().currentTime();
  onChange_ = std::move(onChange);
  onEnd_ = std::move(onEnd);
  if (totalSeconds_ > 0) ticks().addTick(&CountDown::tick, this);
  else onChange_(0);
}

void CountDown::stop() { ticks().removeTick(&CountDown::tick, this); }

void CountDown::pauseWhileCovered(const Widget& button) { button_ = button; }

void CountDown::tick() {
  int64_t frameMs = ticks().currentTime();
  // Moves the start along with the clock, so the elapsed time stands still while the button is
  // covered.
  if (button_ && !touches().canReach(*button_)) startMs_ += frameMs - lastTickMs_;
  lastTickMs_ = frameMs;
  int left = static_cast<int>(std::max<int64_t>(0, totalSeconds_ - (frameMs - startMs_) / 1000));
  if (left == secondsLeft_) return;
  secondsLeft_ = left;
  if (left == 0) stop();
  LifeLine line = lifeLine();
  auto onEnd = onEnd_;  // onChange_ may start another count or destroy this object
  onChange_(left);
  // A count restarted by onChange_ has seconds left, so the old onEnd is not called for it.
  if (line.isAlive() && secondsLeft_ == 0) onEnd();
}
