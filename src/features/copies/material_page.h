#pragma once
// The material copy's page: its boss, today's loot, and the button to enter.
#include "ui/kit/view.h"

class SceneTryCopyMaterialPanel : public View {
 public:
  SceneTryCopyMaterialPanel();

 private:
  void showBoss();
  void updateCount();
  void tapEnter();
  void enterCopy();
};
