#pragma once
#include "data/model/hero/role_buff_info.h"
#include "data/model/hero/role_state_info.h"
#include "world/objects/scene_walkable_info.h"

class AttackBehaviorList;

// The data of a map object that can fight.
class SceneAttackableInfo : public SceneWalkableInfo {
 public:
  RoleStateInfo stateInfo;
  RoleBuffInfo buffInfo;
  AttackBehaviorList* behaviors = nullptr;  // plays fight animations on its figure; nullptr while it has no figure
  int warState = 0;                         // its side in a war between camps, 0 = none

  explicit SceneAttackableInfo(SceneObjType::Type type);
  virtual int getTotalHp() const { return totalHp_; }
  virtual int getCurrentHp() const { return currentHp_; }
  void setTotalHp(int value);  // both setters dispatch sceneInfo_hpUpdate; set the total first, because it limits the current value
  virtual void setCurrentHp(int value);

  bool isCanMove() const { return buffInfo.getCanMove() && stateInfo.getCanMove(); }
  bool isCanDoAttack() const { return buffInfo.getCanDoAttack() && stateInfo.getCanDoAttack(); }
  virtual bool isCanBeAttack() const { return !buffInfo.getIsWudi() && stateInfo.getCanBeAttack(); }
  bool isCanUseSkill() const { return buffInfo.getCanUseSkill() && stateInfo.getCanUseSkill(); }  // unused
  bool isCanUseItem() const { return buffInfo.getCanUseItem(); }                                  // unused
  bool isAlpha() const { return buffInfo.getIsAlpha(); }                                          // whether the figure is drawn translucent

 protected:
  virtual void storeHp(int total, int current) {
    totalHp_ = total;
    currentHp_ = current;
  }

 private:
  void stateUpdate();
  int totalHp_ = 0, currentHp_ = 0;
};
