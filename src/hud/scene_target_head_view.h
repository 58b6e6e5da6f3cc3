#pragma once
// The portrait of the target: another player, or a boss with three health bars.
#include "ui/kit/view.h"

class SceneAttackableInfo;
class SceneMonsterInfo;
class SceneObjInfo;
class ScenePlayerInfo;

class SceneTargetHeadView : public View {
 public:
  SceneTargetHeadView();
  bool setTarget(SceneObjInfo* target);  // returns false if the target has no portrait

 private:
  void updateHP();
  void updateNameAndLevel();
  void showMenu();
  WeakRef<SceneObjInfo> target_;
  Point touchStart_;  // where the last touch began
};
