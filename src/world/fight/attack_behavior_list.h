#pragma once
// Plays the fight animations of one figure. It is reached through the fighter's record:
//
//   if (role->behaviors) role->behaviors->doBehavior(record);
#include "world/fight/role_attack_behavior.h"
#include "world/fight/role_behit_behavior.h"
#include "world/fight/role_jump_behavior.h"
#include "world/fight/role_shake_behavior.h"

class AttackBehaviorList {
 public:
  AttackBehaviorList(FightFigure& figure, SceneAttackableInfo& role);
  AttackBehaviorList(const AttackBehaviorList&) = delete;
  ~AttackBehaviorList();

  void doBehavior(const BehaviorInfo& record);  // plays a cast or a hit; it replaces an earlier one of the same type
  void doJump(Point landing, int kind);         // also ends the figure's walk
  void stopJump() { jump_.doComplete(); }       // the figure lands at once
  void doRoleShake() { shake_.init(); }
  bool awaitsBlow() const { return behit_.isOnItsWay(); }
  Point getBehitPos() const { return figure_.getBehitPos(); }

 private:
  FightFigure& figure_;
  Ref<SceneAttackableInfo> role_;
  Point offset_;  // of the picture from its resting position: x from shaking, y from jumping
  RoleAttackBehavior attack_;
  RoleBehitBehavior behit_;
  RoleJumpBehavior jump_;
  RoleShakeBehavior shake_;
};

// Makes a fighter jump. If it has no figure, or is still in another jump, moves the fighter to `landing` at once.
void otherDoJump(SceneAttackableInfo& role, Point landing, int kind);
