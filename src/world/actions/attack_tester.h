#pragma once
// Casts skills for the local player and the player's companions. The cast is shown immediately; the server reports its effect.
#include "data/model/companions/follower_skills.h"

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
  void followerDoAttack(SceneFollowerInfo& follower, const Ref<SkillItemInfo>& skill);  // does not walk to the target

  void selectSkill(const Ref<SkillItemInfo>& skill);  // called when the player taps a skill: finds a target and attacks
  void selectCollect();                               // gathers the selected object or the nearest one
  const Ref<SkillItemInfo>& getCurrentSkill() const { return currentSkill_; }  // the tapped skill that is still to be cast
  void castExpected();  // casts the tapped skill if the fight ended before the skill was cast, at a new target if necessary

  void startAFK();  // starts auto-fight
  void stopAFK();
  // Called when the player steers away with the joystick. Ends the fight, but a tapped skill is still cast if it only waits for the pause
  // after the previous skill to end.
  void steerAway();
  void startAttack();  // attacks the target until it is dead; does not end auto-fight
  void clearAttackWalking() { attackWalking_ = false; }

 private:
  void approach(const Ref<SkillItemInfo>& skill, const Ref<SceneObjInfo>& target, float stopDistance);
  void cast(const Ref<SkillItemInfo>& skill, SceneObjInfo& target);
  void hangUp(bool on) { on ? startAFK() : turnAway(); }
  void turnAway();       // ends the fight and forgets the tapped skills
  void targetChanged();  // stops the walk to the previous target
  void leave();          // called when the player leaves the map
  void changeMode(int mode);
  bool isOneOfMany();
  bool isSkillNext() const;
  void fightWith(const Ref<SkillItemInfo>& skill, const SkillTemplateInfo& row);
  void isDone(const SkillItemInfo& skill);
  void clearCurrentSkill() { currentSkill_ = next_ = nullptr; }

  WalkTester& walkTester_;
  Ref<SkillItemInfo> currentSkill_, next_;  // next_ was tapped while currentSkill_ was waiting
  bool isExpected_ = false;                 // currentSkill_ looked ready when the player tapped it, so castExpected() casts it
  bool attackWalking_ = false;              // the player is walking to a target
  int64_t tappedAt_ = 0;                    // when the basic attack was last tapped, in ms
  int64_t tappedFor_ = 0;                   // id of the enemy that was the target of that tap
};
