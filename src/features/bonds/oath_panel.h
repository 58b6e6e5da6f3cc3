#pragma once
// The page for the oath of brotherhood between three players: its level, and what the level adds.
#include "features/bonds/wheel_panel.h"

class OathPanel : public WheelPanel {
 public:
  OathPanel();

 private:
  void update();
};
