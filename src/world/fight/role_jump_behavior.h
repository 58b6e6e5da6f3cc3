#pragma once
#include "protocol/behavior_type.h"
#include "world/fight/fight_figure.h"
#include "world/objects/scene_attackable_info.h"

// Moves a figure through the air or pushes it along the ground.
class RoleJumpBehavior : public Owner {
 public:
  RoleJumpBehavior(FightFigure& figure, SceneAttackableInfo& role, Point& offset) : figure_(figure), role_(role), offset_(offset) {}
  ~RoleJumpBehavior() { role_.stateInfo.isJumping = false; }
  void init(Point target, JumpType::Type type);
  void doComplete();  // ends the jump immediately, at its target

 private:
  void tick();
  void setHeight(float height);

  FightFigure& figure_;
  SceneAttackableInfo& role_;
  Point& offset_;
  Point target_, step_;
  JumpType::Type type_{};
  int frame_ = 0, totalFrames_ = 0;
};
