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
  void countIdleChecks(Point position);
  void fight(SelfScenePlayerInfo& player);
  void attackNearestOrPatrol(SelfScenePlayerInfo& player, const Ref<SkillItemInfo>& skill);
  Ref<SkillItemInfo> getASkillWithoutSelect(bool afk) const;
  void attackWithFollowers(SelfScenePlayerInfo& player);

  WalkTester& walkTester_;
  AttackTester& attackTester_;
  int frameCount_ = 0;
  bool isPatrolling_ = false;
  Point lastPos_;
  int idleChecks_ = 0;  // since the player last moved
};
