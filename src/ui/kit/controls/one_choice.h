#pragma once
// Lets the player tick at most one of the boxes "check1", "check2" ... of a layout.

#include "ui/kit/view.h"

class OneChoice {
 public:
  OneChoice(View& view, int boxes, int first = 0);
  OneChoice(const OneChoice&) = delete;

  int chosen() const { return chosen_; }  // number of the ticked box, counted from 1; 0 = none
  void choose(int box);
  void touchable(bool value);

 private:
  std::vector<class CheckBox*> boxes_;
  int chosen_ = 0;
};
