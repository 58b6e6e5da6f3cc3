#pragma once
// The target frame: another player, or a boss with three health bars.
#include "ui/kit/view.h"

class SceneAttackableInfo;
class SceneMonsterInfo;
class SceneObjInfo;
class ScenePlayerInfo;

class SceneTargetHeadView : public View {
 public:
  SceneTargetHeadView();
  bool setTarget(SceneObjInfo* target);  // false: none that has a portrait

 private:
  void updateHP();
  void updateWho();
  void showMenu();
  WeakRef<SceneObjInfo> target_;
  Point touched_;  // where the finger came down on the portrait
};
