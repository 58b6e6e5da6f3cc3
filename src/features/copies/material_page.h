#pragma once
// The material copy's page: its boss, what it drops today, and the way in.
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
