#pragma once
// Plays a fight on one figure. Whoever has a record of the fighter reaches it through that:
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

  void doBehavior(const BehaviorInfo& record);  // a cast or a hit; a new one takes the place of the old
  void doJump(Point landing, int kind);         // the figure no longer walks
  void stopJump() { jump_.doComplete(); }       // lands at once
  void doRoleShake() { shake_.init(); }
  bool awaitsBlow() const { return behit_.isOnItsWay(); }
  Point getBehitPos() const { return figure_.getBehitPos(); }

 private:
  FightFigure& figure_;
  Ref<SceneAttackableInfo> role_;
  Point offset_;  // of the picture: the shake and the height of the jump
  RoleAttackBehavior attack_;
  RoleBehitBehavior behit_;
  RoleJumpBehavior jump_;
  RoleShakeBehavior shake_;
};

// As the server or a blow says, whether the figure is on show or not. A second jump puts it at its landing point at once.
void otherDoJump(SceneAttackableInfo& role, Point landing, int kind);
