#pragma once
// Opens one of two windows automatically once a day: the contest of the day during the server's first week, otherwise the running
// activities.
#include "engine/base/ref.h"

class DailyWindows : public Owner {
 public:
  DailyWindows();

 private:
  void entered();
  void checkLater();  // checks only for the contest: a new day may have begun, or the player may have reached its level
  void wait();
  void leave();
  void tick();
  bool checkOpenRank();  // returns true if it has opened the window
  int framesLeft_ = 0;
  bool entering_ = false;  // the current countdown began with a login
};
