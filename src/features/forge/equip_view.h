#pragma once
// The worn equipment beside a tab of the forge, to select the piece that the tab works on.
#include <map>

#include "ui/kit/view.h"

class GoodsInfoGrid;

class EquipView : public View {
 public:
  EquipView();
  void setCellUpIcon(int slot, bool shown);
  void selectAEquip(int slot);  // works like a tap; an empty equipment slot cannot be selected

 private:
  void updateEquips();
  void onTutorialTap(int number);
  std::map<int, GoodsInfoGrid*> cells_;  // by equipment slot
  int selectedSlot_ = -1;
};
