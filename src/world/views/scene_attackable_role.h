#pragma once
#include "world/fight/attack_behavior_list.h"
#include "world/views/base_scene_obj.h"

class LoadingBar;

// The view of a character that walks and fights. Between fight animations, the figure stands, walks or lies dead, as getObjInfo() says.
class SceneAttackableRole : public BaseSceneObj, public FightFigure {
 public:
  explicit SceneAttackableRole(SceneAttackableInfo& info);
  void init() override;
  void updateFrame() override;
  SceneAttackableInfo& getObjInfo() const override { return static_cast<SceneAttackableInfo&>(BaseSceneObj::getObjInfo()); }

  // Called by the fight animations.
  Node& getNode() override { return *this; }
  bool getFigureVisible() const override { return BaseSceneObj::getFigureVisible(); }
  void playAttack() override;  // plays the attack animation once; starting to walk ends it
  void cancelAnima() override { isAttacking_ = false; }
  void setCharacterOffset(Point offset) override;  // the shadow stays on the ground
  Point getBehitPos() const override { return getScenePos(); }

 protected:
  struct Motions {
    const CharacterAnimaInfo &stand, &walk, &attack, &hitDown;
  };
  virtual Motions getMotions() const = 0;
  void placeFigure(Point offset) override;
  virtual bool showBloodLabel() const { return true; }
  virtual void updateState();  // called when the fight state reported by the server changes
  void updateBuffs();
  virtual void scaleValueUpdate(float scale) { getCharacter()->scale(scale); }  // called when a buff changes the figure's size
  bool shouldBeTranslucent() const override;
  bool isLyingDead() const { return getObjInfo().stateInfo.getIsDead() && !behaviors_.isHitPending(); }

 private:
  void playMovement();  // also when the figure stands or lies dead
  float getHealthPercent() const;
  Ref<Node> healthBar_ = make<Node>();
  Ref<LoadingBar> healthFill_;
  AttachedEffect buffEffect_;  // effect of the strongest buff
  float buffScale_ = 1;
  Point restPosition_;
  Point shift_;  // from restPosition_, during jumps and shakes
  bool isAttacking_ = false, isWalking_ = false;
  AttackBehaviorList behaviors_{*this, getObjInfo()};
};
