#pragma once
// The worn equipment beside a tab of the forge, to select the piece that the tab works on.
#include <array>

#include "ui/kit/view.h"

class GoodsInfoGrid;

class EquipView : public View {
 public:
  EquipView();
  void setCellUpIcon(int place, bool shown);
  void selectAEquip(int place);  // works like a tap; an empty equipment slot cannot be selected

 private:
  GoodsInfoGrid* cell(int place) const;
  void updateEquips();
  void guideClick(int number);
  std::array<GoodsInfoGrid*, 10> cells_{};
  int selected_ = -1;
};
