#include "ui/kit/text/time_add_label.h"

#include <cmath>

#include "core/ticks.h"
#include "engine/scene/label.h"

namespace {
constexpr int STEP_COUNT = 30;
}

TimeAddLabel::TimeAddLabel(Label& label) : label_(label) {}

void TimeAddLabel::setLabel(int64_t value) {
  if (value == target_) return;
  target_ = value;
  valuePerStep_ = (static_cast<double>(value) - shownValue_) / STEP_COUNT;
  if (valuePerStep_ > 0) return ticks().addTick(&TimeAddLabel::tick, this);
  shownValue_ = static_cast<double>(value);
  ticks().removeTick(&TimeAddLabel::tick, this);
  if (label_) label_->text(std::to_string(value));
}

void TimeAddLabel::tick() {
  skipsTick_ = !skipsTick_;
  if (skipsTick_) return;
  shownValue_ += valuePerStep_;
  if (shownValue_ >= static_cast<double>(target_)) {
    shownValue_ = static_cast<double>(target_);
    ticks().removeTick(&TimeAddLabel::tick, this);
  }
  if (label_) label_->text(std::to_string(static_cast<int64_t>(std::floor(shownValue_ + 0.5))));
}
