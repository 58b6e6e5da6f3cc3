#pragma once
// The page of the material dungeon: its boss, today's loot, and the button to enter.
#include "ui/kit/view.h"

class SceneTryCopyMaterialPanel : public View {
 public:
  SceneTryCopyMaterialPanel();

 private:
  void showBoss();
  void updateCount();
  void checkLevelAndEnter();
  void enterCopy();
};
