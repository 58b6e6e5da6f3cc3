#pragma once
// The death screen. The player can be revived at the respawn point, or immediately on the spot.
#include "ui/kit/text/count_down_label.h"
#include "ui/kit/windows/pop_up.h"

class SceneRelivePanel : public PopUp {
 public:
  SceneRelivePanel();

 private:
  void countLockDown();
  void startCountDown();
  void showLock();
  void reviveHere();
  void addShortcuts();
  CountDownLabel countDown_;
  int lockSeconds_ = 5;  // until the respawn point can be chosen
};
