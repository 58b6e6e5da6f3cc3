#pragma once
#include <optional>

#include "world/actions/behavior_info.h"
#include "world/fight/fight_figure.h"
#include "world/objects/scene_attackable_info.h"

struct SkillTemplateInfo;

// Plays a cast: the attack animation immediately, the effects and the shaking screen in the frames given by the skill.
class RoleAttackBehavior : public Owner {
 public:
  RoleAttackBehavior(FightFigure& figure, SceneAttackableInfo& role) : figure_(figure), role_(role) {}
  // Starts a cast. Effects still due from the previous cast are shown now, because a basic attack may follow a skill in the same frame.
  void init(const BehaviorInfo& record);

 private:
  void tick();
  void turnAndAttack();
  void showEffects();

  FightFigure& figure_;
  SceneAttackableInfo& role_;
  BehaviorInfo record_;
  const SkillTemplateInfo* skill_ = nullptr;
  std::optional<Point> effectTarget_;
  int frame_ = 0;
};
