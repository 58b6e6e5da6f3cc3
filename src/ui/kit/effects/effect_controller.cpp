/*
 * Moves a node by a step that grows with the passed frames, and on arrival stops it, returns it to
 * the start or turns it round.
 */
#include "ui/kit/effects/effect_controller.h"

#include <cmath>
#include <utility>

#include "engine/scene/node.h"

void EffectController::start(Point end, float speed) {
  start_ = target_.position();
  end_ = end;
  speed_ = speed;
  playing_ = true;
}

void EffectController::tick(int frames) {
  if (!playing_) return;
  Point remaining = end_ - target_.position();
  float distance = std::hypot(remaining.x, remaining.y), step = speed_ * static_cast<float>(frames);
  // At 20 points per frame and 2 frames, 40 points or less count as arrival, so the node does not
  // overshoot.
  if (distance > step) {
    target_.position(target_.position() + remaining * (step / distance));
    return;
  }
  target_.position(type_ == Again ? start_ : end_);
  if (type_ == ThereAndBack) std::swap(start_, end_);
  playing_ = type_ != Once;
}
