#pragma once
// Casts skills for the local player and the player's companions. The cast is shown immediately; the server reports its effect.
#include "data/model/companions/follower_skills.h"
#include "protocol/pk_mode.h"

class SceneAttackableInfo;
class SceneFollowerInfo;
class SceneObjInfo;
class WalkTester;

class AttackTester : public Owner {
 public:
  explicit AttackTester(WalkTester& walkTester);

  // Casts the skill at the target, or at the player if it is meant for the caster. If the target is out of range, walks there first. The
  // walk may fail, so callers repeat the call until the skill is cast.
  void doAttack(const Ref<SkillItemInfo>& skill);
  void castFollowerSkill(SceneFollowerInfo& follower, const Ref<SkillItemInfo>& skill);  // does not walk to the target

  void selectSkill(const Ref<SkillItemInfo>& skill);  // called when the player taps a skill: finds a target and attacks
  void selectCollect();                               // gathers the selected object or the nearest one
  const Ref<SkillItemInfo>& getCurrentSkill() const { return pending_.current; }  // the tapped skill that is still to be cast
  void castPendingSkill();  // casts the tapped skill if the fight ended before the skill was cast, at a new target if necessary

  void startAFK();
  void stopAFK();  // also ends auto-fight
  // Ends the fight, but a tapped skill is still cast if it only waits for the pause after the previous skill to end.
  void onJoystickSteer();
  void startAttack();  // attacks the target until it is dead; does not end auto-fight
  void clearAttackWalking() { isWalkingToTarget_ = false; }

 private:
  void walkIntoRange(const Ref<SkillItemInfo>& skill, const Ref<SceneObjInfo>& target, float stopDistance);
  void cast(const Ref<SkillItemInfo>& skill, SceneObjInfo& target);
  void setAutoFight(bool on);
  void stopFightAndForgetSkills();
  void onTargetChange();
  void onLeaveMap();
  void requestFightMode(PKmodeType::Mode mode);
  bool isTapForLostTarget(int64_t nowMs) const;
  bool isPendingSkillImminent() const;
  void useSkill(const Ref<SkillItemInfo>& skill, const SkillTemplateInfo& row);
  void useMeanwhile(const Ref<SkillItemInfo>& skill, const SkillTemplateInfo& row);
  void makePending(const Ref<SkillItemInfo>& skill);
  void useOnSelf(const Ref<SkillItemInfo>& skill);
  void useOnTarget(const SkillItemInfo& skill, const SkillTemplateInfo& row);
  void dropPending(const SkillItemInfo& skill);  // the next tapped skill takes its place
  void clearCurrentSkill() { pending_ = {}; }

  struct PendingSkills {  // which the player has tapped, and which are still to be cast
    Ref<SkillItemInfo> current;
    Ref<SkillItemInfo> next;        // tapped while `current` was about to be cast
    bool isKeptAfterFight = false;  // if the fight ends earlier, castPendingSkill() casts `current`
  };

  WalkTester& walkTester_;
  PendingSkills pending_;
  bool isWalkingToTarget_ = false;
  int64_t lastTapMs_ = 0;        // of the basic attack
  int64_t lastTapTargetId_ = 0;  // the enemy that was the target of that tap
};
