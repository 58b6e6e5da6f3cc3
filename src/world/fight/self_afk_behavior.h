#pragma once
#include "engine/base/geometry.h"
#include "engine/base/ref.h"

class AttackTester;
class SceneAttackableInfo;
class SelfScenePlayerInfo;
class SkillItemInfo;
class WalkTester;

// Fights automatically for the local player: against one target until it is dead, or, in auto-fight, against one monster after the other.
// The player's pet and child companion help.
class SelfAFKBehavior : public Owner {
 public:
  SelfAFKBehavior(WalkTester& walkTester, AttackTester& attackTester);

 private:
  void tick();
  void updateIdleCheckCount(Point position);
  void fight(SelfScenePlayerInfo& player);
  void attackNearestOrPatrol(SelfScenePlayerInfo& player, const Ref<SkillItemInfo>& skill);
  Ref<SkillItemInfo> getASkillWithoutSelect(bool afk) const;
  void attackWithFollowers(SelfScenePlayerInfo& player);

  WalkTester& walkTester_;
  AttackTester& attackTester_;
  int frameCount_ = 0;
  bool findingTarget_ = false;  // the player is walking along the patrol route in search of a target
  Point lastPos_;
  int standFrame_ = 0;  // number of checks since the player last moved
};
