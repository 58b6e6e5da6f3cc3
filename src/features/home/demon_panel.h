#pragma once
// The window of the demon tower, a building of the player's home. Each chapter has ten floors, each with one boss.
#include "features/home/building_panel.h"
#include "hud/copies/sweep_award_panel.h"

class DemonPanel : public BuildingPanel {
 public:
  DemonPanel();

 private:
  void buildStoreys();
  void initView();  // also called after each change
  void itemSelect(int floor);
  void askToSweep();
  void askToReset();
  SweepAwards sweepAwards_;
};

bool isDemonTowerUnfinished();  // whether there are floors to climb or a reset is left
