/*
 * Steps through a table of sideways offsets, one per tick; a new call of `init()` restarts it.
 */
#include "world/fight/role_shake_behavior.h"

#include <array>

#include "core/ticks.h"

// The last entry must be 0, or the picture stays shifted.
constexpr std::array<float, 7> SHAKE_OFFSETS{-6, 6, 10, -10, 6, -6, 0};

void RoleShakeBehavior::init() {
  frame_ = 0;
  ticks().addTick(&RoleShakeBehavior::tick, this);
}

void RoleShakeBehavior::tick() {
  offset_.x = SHAKE_OFFSETS[frame_];
  figure_.setCharacterOffset(offset_);
  ++frame_;
  if (frame_ == SHAKE_OFFSETS.size()) ticks().removeTick(&RoleShakeBehavior::tick, this);
}
