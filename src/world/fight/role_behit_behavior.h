#pragma once
#include "world/actions/behavior_info.h"
#include "world/fight/fight_figure.h"
#include "world/objects/scene_attackable_info.h"

struct SkillTemplateInfo;

// Plays a hit: the reaction of the figure, the effect on it, the floating numbers and the push back, each in the frame given by the skill.
class RoleBehitBehavior : public Owner {
 public:
  RoleBehitBehavior(FightFigure& figure, SceneAttackableInfo& role) : figure_(figure), role_(role) {}
  void init(const BehaviorInfo& record);  // starts a hit, and immediately shows what remains of the previous one
  bool isHitPending() const;

 private:
  void tick();
  void showDueParts(bool includesLater);
  void react();
  void reactToOwnHit();
  void slideAway();
  void showTip(const char* holdTipKey, const char* moveTipKey, const std::string& name) const;

  FightFigure& figure_;
  SceneAttackableInfo& role_;
  BehaviorInfo record_;
  const SkillTemplateInfo* skill_ = nullptr;  // nullptr while nothing is played
  int frame_ = 0;
};
