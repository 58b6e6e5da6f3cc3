#pragma once
// The child's eight pieces beside a tab of the forge, to pick the one that it works on.
#include "ui/kit/view.h"

class ChildEquipView : public View {
 public:
  ChildEquipView();
  void selectAEquip(int place);  // from 0, as a tap does; one that is not open yet says when it will be

 private:
  void updateEquips();
  void guideClick(int number);
  int selected_ = -1;
};
