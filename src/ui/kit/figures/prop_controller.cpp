/*
 * Runs a list of steps one after another, driven by the frame tick: pStart() hooks tick(), which
 * advances the current step until the last one completes and pEnd() unhooks it.
 */
#include "ui/kit/figures/prop_controller.h"

#include <cmath>

#include "core/ticks.h"

void PropController::setInfo(std::vector<PropInfo> steps) {
  running_ = false;
  ticks().removeTick(&PropController::tick, this);
  steps_.clear();
  for (const PropInfo& step : steps) steps_.emplace_back(step);
}

void PropController::pStart() {
  if (steps_.empty()) return;
  current_ = 0;
  running_ = true;
  ticks().addTick(&PropController::tick, this);
}

// The callback may end the runner or start it again, so it comes last.
void PropController::pEnd() {
  running_ = false;
  ticks().removeTick(&PropController::tick, this);
  if (auto ended = ended_) ended();
}

void PropController::tick() {
  if (steps_[current_].run() && ++current_ == steps_.size()) pEnd();
}

bool PropController::Step::run() {
  bool over = tickCount > 0 && ++count > tickCount;
  if (!over) {
    value += currentSpeed;
    // With start 0, end 255 and speed 5, 250 leaves 5 and goes on; the next tick reaches 255 and
    // completes.
    over = std::abs(end - value) < std::abs(currentSpeed);
  }
  if (!over) {
    apply(value);
    currentSpeed += acceleration;
    return false;
  }
  apply(end);
  // Back to the initial state, so that pStart() can play a completed step again.
  value = start;
  currentSpeed = speed;
  count = 0;
  return true;
}

void PropController::Step::apply(float now) const {
  if (!target) return;
  if (type == X) target->x(now);
  if (type == Y) target->y(now);
  if (type == Opacity) target->opacity(static_cast<int>(now));
}
