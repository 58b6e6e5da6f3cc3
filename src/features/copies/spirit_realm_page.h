#pragma once
// The page of the spirit realm: two missions for one player, and two races between players, which a victory in a mission may open for a
// while. All four use the same attempts.
#include <array>

#include "ui/kit/text/count_down_label.h"
#include "ui/kit/view.h"

class SceneTryCopyLJPanel : public View {
 public:
  SceneTryCopyLJPanel();

 private:
  void updateCount();
  void showRace(int choice);
  void setBtnSelect(int choice);
  void enter();
  void buyAttempts();

  int selectIndex_ = 1;  // the selected mission or race, counted from 1
  CountDownLabel refillTimer_;
  std::array<CountDownLabel, 2> raceTimers_;
};
