#pragma once
// In the guard copy the team spends its score here: on calling heroes of two kinds, and on making them stronger.
#include "ui/kit/windows/pop_up.h"

class CopySHUpdatePanel : public PopUp {
 public:
  static constexpr size_t MOST_CALLS = 5;
  CopySHUpdatePanel();

 private:
  void showCaptions();
  void update();
  void select(int kind);
  void showUsable();
  void upgrade();
  void call();

  int kind_ = 0;  // that is chosen: 1 or 2
};
