#pragma once
// The page of a couple's bond.
#include "features/bonds/wheel_panel.h"

class LirevanPanel : public WheelPanel {
 public:
  LirevanPanel();

 private:
  void update();
  void showDiscount();
  static void showRing();
};
