#pragma once
// The page of the oath between three players.
#include "features/bonds/wheel_panel.h"

class OathPanel : public WheelPanel {
 public:
  OathPanel();

 private:
  void update();
};
