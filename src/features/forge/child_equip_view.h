#pragma once
// Shows the child companion's eight pieces of equipment beside a tab of the forge. The player selects the piece that the tab improves.
#include "ui/kit/view.h"

class ChildEquipView : public View {
 public:
  ChildEquipView();
  void selectAEquip(int pieceNumber);  // works like a tap: for a locked piece, tells the player when it will open

 private:
  void updateEquips();
  void onTutorialTap(int pieceNumber);
  int selectedNumber_ = 0;  // 0 = none
};
