#pragma once
// The child's eight pieces of equipment beside a tab of the forge, to select the piece that the tab works on.
#include "ui/kit/view.h"

class ChildEquipView : public View {
 public:
  ChildEquipView();
  void selectAEquip(int place);  // `place` counts from 0. Works like a tap: for a locked piece, tells the player when it will open

 private:
  void updateEquips();
  void guideClick(int number);
  int selected_ = -1;
};
