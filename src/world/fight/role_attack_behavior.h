#pragma once
#include <optional>

#include "world/actions/behavior_info.h"
#include "world/fight/fight_figure.h"
#include "world/objects/scene_attackable_info.h"

struct SkillTemplateInfo;

// A cast: the swing, the effects and the shaking screen, each in the frame that the skill names.
class RoleAttackBehavior : public Owner {
 public:
  RoleAttackBehavior(FightFigure& figure, SceneAttackableInfo& role) : figure_(figure), role_(role) {}
  void init(const BehaviorInfo& record);  // a basic attack may follow a skill in the same frame: its effects are shown at once

 private:
  void tick();
  void turnAndStrike();
  void showEffects();

  FightFigure& figure_;
  SceneAttackableInfo& role_;
  BehaviorInfo record_;
  const SkillTemplateInfo* skill_ = nullptr;
  std::optional<Point> target_;
  int frame_ = 0;
};
