#pragma once
// Makes the local player's fairy, a small companion, float around the player's head. Positions are relative to the player's feet, y
// downward.
#include <algorithm>

#include "engine/base/chance.h"
#include "engine/base/geometry.h"

class SpriteFlyBehavior {
 public:
  explicit SpriteFlyBehavior(Point start) : position_(start), target_(start) {}

  void tick() {
    constexpr int FRAMES_PER_TARGET = 300;
    constexpr float MAX_STEP = 3;
    ++frameCount_;
    if (frameCount_ % FRAMES_PER_TARGET == 0) target_ = {randomBetween(-100, 160), randomBetween(-150, -70)};
    position_.x += std::clamp(target_.x - position_.x, -MAX_STEP, MAX_STEP);
    position_.y += std::clamp(target_.y - position_.y, -MAX_STEP, MAX_STEP);
  }
  Point position() const { return position_; }
  bool isBehind() const { return position_.y < -100; }

 private:
  static float randomBetween(float from, float to) { return from + (to - from) * static_cast<float>(chance::fraction()); }
  Point position_, target_;
  int frameCount_ = 0;
};
