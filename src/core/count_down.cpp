#include "core/count_down.h"

#include <algorithm>
#include <cmath>

#include "core/ticks.h"
#include "engine/app/touches.h"

void CountDown::start(double seconds, std::function<void(int)> each, std::function<void()> ended) {
  stop();
  seconds_ = leftSeconds_ = static_cast<int>(std::ceil(std::clamp(seconds, 0.0, 1e9)));
  startTime_ = lastTime_ = ticks().currentTime();
  each_ = std::move(each);
  ended_ = std::move(ended);
  if (seconds_ > 0) ticks().addTick(&CountDown::tick, this);
  else if (auto call = each_) call(0);
}

void CountDown::stop() { ticks().removeTick(&CountDown::tick, this); }

void CountDown::restWithout(const Widget& button) { button_ = button; }

void CountDown::tick() {
  int64_t passed = ticks().currentTime() - std::exchange(lastTime_, ticks().currentTime());
  if (button_ && !touches().reach(*button_)) startTime_ += passed;
  int left = static_cast<int>(std::max<int64_t>(0, seconds_ - (lastTime_ - startTime_) / 1000));
  if (left == leftSeconds_) return;
  leftSeconds_ = left;
  if (left == 0) stop();
  auto each = each_;  // copied: either callback may restart or destroy this object
  auto ended = ended_;
  LifeLine line = lifeLine();
  if (each) each(left);
  if (line.alive() && leftSeconds_ == 0 && ended) ended();
}
