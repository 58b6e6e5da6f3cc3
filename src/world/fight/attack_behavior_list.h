#pragma once
// Plays the fight animations of one figure. `role` is the fighter's data object:
//
//   if (role->behaviors) role->behaviors->doBehavior(record);
#include "protocol/behavior_type.h"
#include "world/fight/role_attack_behavior.h"
#include "world/fight/role_behit_behavior.h"
#include "world/fight/role_jump_behavior.h"
#include "world/fight/role_shake_behavior.h"

class AttackBehaviorList {
 public:
  AttackBehaviorList(FightFigure& figure, SceneAttackableInfo& role);
  AttackBehaviorList(const AttackBehaviorList&) = delete;
  ~AttackBehaviorList();

  void doBehavior(const BehaviorInfo& record);      // plays a cast or a hit, and ends an earlier animation of the same type
  void doJump(Point landing, JumpType::Type type);  // also ends the figure's walk
  void stopJump() { jump_.doComplete(); }           // the figure lands immediately
  void doRoleShake() { shake_.init(); }
  void cancelAttack() { attack_.cancel(); }
  bool isHitPending() const { return behit_.isHitPending(); }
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

// Makes a fighter jump. A fighter without a figure, or in the middle of another jump, is moved to `landing` immediately.
void otherDoJump(SceneAttackableInfo& role, Point landing, JumpType::Type type);
