#pragma once
#include "world/fight/attack_behavior_list.h"
#include "world/views/base_scene_obj.h"

class LoadingBar;

// Whoever walks and fights. Between what a fight makes it do, it does what its record says: stands, walks or lies dead.
class SceneAttackableRole : public BaseSceneObj, public FightFigure {
 public:
  explicit SceneAttackableRole(SceneAttackableInfo& info);
  void init() override;
  void follow() override;
  SceneAttackableInfo& getObjInfo() const override { return static_cast<SceneAttackableInfo&>(BaseSceneObj::getObjInfo()); }

  // For the playback of fights.
  Node& getNode() override { return *this; }
  bool getFigureVisible() const override { return BaseSceneObj::getFigureVisible(); }
  void playAttack() override;  // one stroke; a walk that begins ends it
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
  virtual void updateState();  // of the fight, as the server sees it
  void updateBuffs();
  virtual void scaleValueUpdate(float scale) { getCharacter()->scale(scale); }  // what a buff makes of its size
  bool isInMask() const override;
  bool hasFallen() const { return getObjInfo().stateInfo.getIsDead() && !behaviors_.awaitsBlow(); }

 private:
  void showMotion();      // what it does between strokes
  float getLife() const;  // per cent
  Ref<Node> bloodLabel_ = make<Node>();
  Ref<LoadingBar> bar_;
  Worn buffEffect_;  // of the strongest one
  float scaleValue_ = 1;
  Point rest_, offset_;  // of the figure
  bool attacks_ = false, walks_ = false;
  AttackBehaviorList behaviors_{*this, getObjInfo()};
};
