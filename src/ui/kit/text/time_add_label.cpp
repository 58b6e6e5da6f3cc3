#include "ui/kit/text/time_add_label.h"

#include <cmath>

#include "core/ticks.h"
#include "engine/scene/label.h"

namespace {
constexpr int STEP_COUNT = 30;
}

TimeAddLabel::TimeAddLabel(Label& label) : label_(label) {}

void TimeAddLabel::setLabel(int64_t value) {
  if (value == newCount_) return;
  newCount_ = value;
  addCount_ = (static_cast<double>(value) - oldCount_) / STEP_COUNT;
  if (addCount_ > 0) return ticks().addTick(&TimeAddLabel::tick, this);
  oldCount_ = static_cast<double>(value);
  ticks().removeTick(&TimeAddLabel::tick, this);
  if (label_) label_->text(std::to_string(value));
}

void TimeAddLabel::tick() {
  skipsTick_ = !skipsTick_;
  if (skipsTick_) return;
  oldCount_ += addCount_;
  if (oldCount_ >= static_cast<double>(newCount_)) {
    oldCount_ = static_cast<double>(newCount_);
    ticks().removeTick(&TimeAddLabel::tick, this);
  }
  if (label_) label_->text(std::to_string(static_cast<int64_t>(std::floor(oldCount_ + 0.5))));
}
