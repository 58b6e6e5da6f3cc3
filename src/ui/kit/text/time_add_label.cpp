/*
 * Counts a label up in 30 equal steps. setLabel works out the step from the number now shown and
 * registers step, which removes itself on reaching the target.
 */
#include "ui/kit/text/time_add_label.h"

#include <cmath>

#include "core/ticks.h"
#include "engine/scene/label.h"

namespace {
constexpr int STEP_COUNT = 30, FRAMES_PER_STEP = 2;
}

TimeAddLabel::TimeAddLabel(Label& label) : label_(label) {}

void TimeAddLabel::setLabel(int64_t value) {
  if (value == target_) return;
  // Must be read before target_ changes: a shown number below the old target means that step is
  // still registered.
  bool isRising = shown_ < static_cast<double>(target_);
  target_ = value;
  gainPerStep_ = (static_cast<double>(value) - shown_) / STEP_COUNT;
  if (gainPerStep_ > 0) {
    if (!isRising) ticks().callEvery(FRAMES_PER_STEP, &TimeAddLabel::step, this);  // another call would delay the next step
    return;
  }
  // A value not above the shown number cancels any running count.
  shown_ = static_cast<double>(value);
  ticks().removeTick(&TimeAddLabel::step, this);
  if (label_) label_->text(std::to_string(value));
}

void TimeAddLabel::step() {
  shown_ += gainPerStep_;
  if (shown_ >= static_cast<double>(target_)) {
    shown_ = static_cast<double>(target_);
    ticks().removeTick(&TimeAddLabel::step, this);
  }
  if (label_) label_->text(std::to_string(static_cast<int64_t>(std::floor(shown_ + 0.5))));
}
