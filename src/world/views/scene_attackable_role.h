#pragma once
#include "world/fight/attack_behavior_list.h"
#include "world/views/base_scene_obj.h"

class LoadingBar;

// The view of a character that walks and fights. Between fight animations, the figure stands, walks or lies dead, as getObjInfo() says.
class SceneAttackableRole : public BaseSceneObj, public FightFigure {
 public:
  explicit SceneAttackableRole(SceneAttackableInfo& info);
  void init() override;
  void follow() override;
  SceneAttackableInfo& getObjInfo() const override { return static_cast<SceneAttackableInfo&>(BaseSceneObj::getObjInfo()); }

  // Called by the fight animations.
  Node& getNode() override { return *this; }
  bool getFigureVisible() const override { return BaseSceneObj::getFigureVisible(); }
  void playAttack() override;  // plays the attack animation once; starting to walk ends it
  void cancelAnima() override { attacks_ = false; }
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
  bool isInMask() const override;
  bool hasFallen() const { return getObjInfo().stateInfo.getIsDead() && !behaviors_.awaitsBlow(); }

 private:
  void showMotion();      // the animation between attacks
  float getLife() const;  // health in percent
  Ref<Node> bloodLabel_ = make<Node>();
  Ref<LoadingBar> bar_;
  Worn buffEffect_;  // effect of the strongest buff
  float scaleValue_ = 1;
  Point rest_, offset_;  // rest_: position of the figure; offset_: its shift during jumps and shakes
  bool attacks_ = false, walks_ = false;
  AttackBehaviorList behaviors_{*this, getObjInfo()};
};
