#pragma once
// Makes the local player's fairy, a small companion, float around the player's head. Positions are relative to the player's feet, y
// downward.
#include <algorithm>

#include "engine/base/geometry.h"
#include "engine/base/text.h"

class SpriteFlyBehavior {
 public:
  explicit SpriteFlyBehavior(Point start) : place_(start), target_(start) {}

  void tick() {
    constexpr int FRAMES_A_TARGET = 300;
    constexpr float SPEED = 3;
    if (++frames_ % FRAMES_A_TARGET == 0) target_ = {between(-100, 160), between(-150, -70)};
    place_.x += std::clamp(target_.x - place_.x, -SPEED, SPEED);
    place_.y += std::clamp(target_.y - place_.y, -SPEED, SPEED);
  }
  Point place() const { return place_; }
  bool isBehind() const { return place_.y < -100; }

 private:
  static float between(float from, float to) { return from + (to - from) * static_cast<float>(chance::fraction()); }
  Point place_, target_;
  int frames_ = 0;
};
