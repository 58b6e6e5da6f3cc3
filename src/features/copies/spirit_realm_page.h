#pragma once
// The spirit realm's page: two realms to fight alone, and two races, which a victory there may open for a while. All share their attempts.
#include <array>

#include "ui/kit/text/count_down_label.h"
#include "ui/kit/view.h"

class SceneTryCopyLJPanel : public View {
 public:
  SceneTryCopyLJPanel();

 private:
  void updateCount();
  void updateRace(int choice);
  void setBtnSelect(int choice);
  void enter();
  void buyTries();

  int selectIndex_ = 1;  // the selected realm or race, counted from 1
  CountDownLabel refill_;
  std::array<CountDownLabel, 2> races_;
};
