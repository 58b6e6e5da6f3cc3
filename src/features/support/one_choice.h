#pragma once
// Lets the player tick at most one of the boxes "check1", "check2" ... of a layout.

#include "ui/kit/view.h"

class OneChoice {
 public:
  OneChoice(View& view, int boxCount, int selectedBox = 0);
  OneChoice(const OneChoice&) = delete;

  int selectedBox() const { return selectedBox_; }  // counted from 1; 0 = none
  void select(int box);
  void touchable(bool value);

 private:
  std::vector<class CheckBox*> boxes_;
  int selectedBox_ = 0;
};
