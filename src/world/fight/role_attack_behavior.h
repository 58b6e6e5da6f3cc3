#pragma once
#include <optional>
#include <vector>

#include "ui/kit/effects/effect.h"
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
  void cancel();  // because the fighter has died; also removes the marks of an attack that no longer comes

 private:
  void tick();
  void turnAndAttack();
  void showEffects();

  FightFigure& figure_;
  SceneAttackableInfo& role_;
  BehaviorInfo record_;
  const SkillTemplateInfo* skill_ = nullptr;
  std::optional<Point> effectTarget_;
  std::vector<WeakRef<Effect>> lastingEffects_;  // those that play for a set time
  int frame_ = 0;
};
