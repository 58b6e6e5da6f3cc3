#pragma once
// Shows the child companion's eight pieces of equipment beside a tab of the forge. The player selects the piece that the tab improves.
#include "ui/kit/view.h"

class ChildEquipView : public View {
 public:
  ChildEquipView();
  // Works like a tap: for a locked piece, tells the player when it will open. `slot` is counted from 0.
  void selectAEquip(int slot);

 private:
  void updateEquips();
  void onTutorialTap(int number);
  int selectedSlot_ = -1;
};
