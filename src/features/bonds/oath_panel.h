#pragma once
// The page of the oath of three.
#include "features/bonds/wheel_panel.h"

class OathPanel : public WheelPanel {
 public:
  OathPanel();

 private:
  void update();
};
