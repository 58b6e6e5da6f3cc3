#pragma once
// Whom the player has selected: another player, or a boss with three bars of life.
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
  void showMenu();
  WeakRef<SceneObjInfo> target_;
  Point touched_;  // where the finger came down on the portrait
};
