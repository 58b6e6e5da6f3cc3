/*
 * Links a fighter's data object to its animations: the constructor registers the list in
 * `role.behaviors`, and casts, hits and jumps are passed on from there.
 */
#include "world/fight/attack_behavior_list.h"

AttackBehaviorList::AttackBehaviorList(FightFigure& figure, SceneAttackableInfo& role)
    : figure_(figure), role_(role), attack_(figure, role), behit_(figure, role), jump_(figure, role, offset_), shake_(figure, offset_) {
  role.behaviors = this;
}

AttackBehaviorList::~AttackBehaviorList() {
  // Another list may have registered for this role since then, and its pointer must stay.
  if (role_->behaviors == this) role_->behaviors = nullptr;
}

void AttackBehaviorList::doBehavior(const BehaviorInfo& record) {
  if (record.type == BehaviorType::attack) attack_.init(record);
  if (record.type == BehaviorType::behit) behit_.init(record);
}

void AttackBehaviorList::doJump(Point landing, JumpType::Type type) {
  role_->walkStop();
  jump_.init(landing, type);
}

void otherDoJump(SceneAttackableInfo& role, Point landing, JumpType::Type type) {
  if (role.behaviors && !role.stateInfo.isJumping) return role.behaviors->doJump(landing, type);
  // Ending the running jump puts the role at the old target, so this must come before
  // `setScenePos`.
  if (role.behaviors) role.behaviors->stopJump();
  role.walkStop();
  role.setScenePos(landing);
}
