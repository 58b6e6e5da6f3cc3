#pragma once
#include "engine/base/geometry.h"
#include "engine/base/ref.h"

class AttackTester;
class SceneAttackableInfo;
class SelfScenePlayerInfo;
class SkillItemInfo;
class WalkTester;

// Fights for the player: on at the target until it is dead, or in auto-fight from one to the next. Its companions help.
class SelfAFKBehavior : public Owner {
 public:
  SelfAFKBehavior(WalkTester& walkTester, AttackTester& attackTester);

 private:
  void tick();
  bool isOnItsWay(Point place);
  void fight(SelfScenePlayerInfo& player);
  void search(SelfScenePlayerInfo& player, const Ref<SkillItemInfo>& skill);
  Ref<SkillItemInfo> getASkillWithoutSelect(bool afk) const;
  void followersFight(SelfScenePlayerInfo& player);

  WalkTester& walkTester_;
  AttackTester& attackTester_;
  int frameCount_ = 0;
  bool findingTarget_ = false;  // walks on along the round
  Point lastPos_;
  int standFrame_ = 0;  // how long it has come no farther
};
