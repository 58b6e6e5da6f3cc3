#pragma once
#include "world/actions/behavior_info.h"
#include "world/fight/fight_figure.h"
#include "world/objects/scene_attackable_info.h"

struct SkillTemplateInfo;

// A hit: how the figure takes it, the effect on it, the numbers that rise, the push back, each in the frame that the skill names.
class RoleBehitBehavior : public Owner {
 public:
  RoleBehitBehavior(FightFigure& figure, SceneAttackableInfo& role) : figure_(figure), role_(role) {}
  void init(const BehaviorInfo& record);  // what the hit before it has not shown is shown at once
  bool isOnItsWay() const;                // the blow has not landed yet

 private:
  void tick();
  void play(bool all);
  void react();
  void takeBlow();
  void fall();
  void showTip(const char* holds, const char* moves, const std::string& name) const;

  FightFigure& figure_;
  SceneAttackableInfo& role_;
  BehaviorInfo record_;
  const SkillTemplateInfo* skill_ = nullptr;  // none: nothing is played
  int frame_ = 0;
};
