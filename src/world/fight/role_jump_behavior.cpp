/*
 * Moves a role to its target in equal steps, one per tick, while `isJumping` is set; an arc also
 * lifts the picture. `init()` starts the movement, and `doComplete()` ends it, either from the
 * last tick or early from outside.
 */
#include "world/fight/role_jump_behavior.h"

#include <array>

#include "core/ticks.h"
#include "data/static/world/direct_type.h"

namespace {
// Height of the picture in each frame of an arc; the number of entries is also the arc's duration.
constexpr std::array<float, 16> HEIGHTS{90, 150, 190, 205, 213, 217, 219, 219, 219, 217, 213, 205, 190, 150, 90, 0};

int durationInFrames(JumpType::Type type) {
  switch (type) {
    case JumpType::arc: return HEIGHTS.size();
    case JumpType::dash:
    case JumpType::shove: return 5;
    case JumpType::push:
    case JumpType::slide: return 10;
    default: return 20;
  }
}
}  // namespace

void RoleJumpBehavior::init(Point target, JumpType::Type type) {
  Point start = role_.getPosition();
  target_ = target;
  type_ = type;
  frame_ = 0;
  totalFrames_ = durationInFrames(type);
  step_ = (target - start) * (1.0f / static_cast<float>(totalFrames_));
  bool backwards = type == JumpType::push || type == JumpType::shove;
  role_.updateDir(backwards ? DirectType::getDir(target, start) : DirectType::getDir(start, target));
  role_.stateInfo.isJumping = true;
  ticks().addTick(&RoleJumpBehavior::tick, this);
}

void RoleJumpBehavior::tick() {
  if (type_ == JumpType::arc) setHeight(HEIGHTS[frame_]);
  ++frame_;
  // The last frame sets the exact target instead of adding a step, so no rounding error remains.
  if (frame_ >= totalFrames_) return doComplete();
  role_.setScenePos(role_.getPosition() + step_);
}

void RoleJumpBehavior::doComplete() {
  if (!role_.stateInfo.isJumping) return;
  ticks().removeTick(&RoleJumpBehavior::tick, this);
  role_.stateInfo.isJumping = false;
  setHeight(0);
  role_.setScenePos(target_);
  figure_.cancelAnima();
}

void RoleJumpBehavior::setHeight(float height) {
  // Only y changes, because a shake may be using x of the same offset.
  offset_.y = height;
  figure_.setCharacterOffset(offset_);
}
