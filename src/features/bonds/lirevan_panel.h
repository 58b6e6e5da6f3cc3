#pragma once
// The page of the player's marriage.
#include "features/bonds/wheel_panel.h"

class LirevanPanel : public WheelPanel {
 public:
  LirevanPanel();

 private:
  void update();
  void showRingDiscount();
  static void showRing();
};
