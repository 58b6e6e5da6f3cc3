#pragma once
// Casts for the own player and its companions. What is cast is shown at once; what it did comes from the server.
#include "data/model/companions/follower_skills.h"

class SceneAttackableInfo;
class SceneFollowerInfo;
class SceneObjInfo;
class WalkTester;

class AttackTester : public Owner {
 public:
  explicit AttackTester(WalkTester& walkTester);

  // At the target, or at oneself. Walks near enough first; whoever wants the blow asks again until it falls.
  void doAttack(const Ref<SkillItemInfo>& skill);
  void followerDoAttack(SceneFollowerInfo& follower, const Ref<SkillItemInfo>& skill);  // only from where it stands

  void selectSkill(const Ref<SkillItemInfo>& skill);                           // the player touched it: finds a target, and fights
  void selectCollect();                                                        // gathers what is near
  const Ref<SkillItemInfo>& getCurrentSkill() const { return currentSkill_; }  // that was touched and waits for its turn
  void castExpected();                                                         // that skill, when his enemy is dead: at the next one

  void startAFK();  // fights by itself
  void stopAFK();
  void steerAway();    // by the pad, from the fight; a skill that he taps meanwhile is still cast
  void startAttack();  // at the target, until it is dead; auto-fight goes on
  void clearAttackWalking() { attackWalking_ = false; }

 private:
  void approach(const Ref<SkillItemInfo>& skill, const Ref<SceneObjInfo>& target, float stopDistance);
  void cast(const Ref<SkillItemInfo>& skill, SceneObjInfo& target);
  void hangUp(bool on) { on ? startAFK() : turnAway(); }
  void turnAway();       // the player wants something else now
  void targetChanged();  // or he would walk on to where the dead one stood
  void leave();          // this map
  void changeMode(int mode);
  bool isOneOfMany();
  bool isSkillNext() const;
  void fightWith(const Ref<SkillItemInfo>& skill, const SkillTemplateInfo& row);
  void isDone(const SkillItemInfo& skill);
  void clearCurrentSkill() { currentSkill_ = next_ = nullptr; }

  WalkTester& walkTester_;
  Ref<SkillItemInfo> currentSkill_, next_;  // next: touched while the current one waited
  bool isExpected_ = false;                 // it looked ready when he touched it
  bool attackWalking_ = false;              // on the way to a target
  int64_t tappedAt_ = 0;                    // ms: the plain blow
  int64_t tappedFor_ = 0;                   // its enemy
};
