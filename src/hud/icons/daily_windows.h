#pragma once
// Two windows open by themselves once a day: the contest of the day in a server's first week, or else the running activities.
#include "engine/base/ref.h"

class DailyWindows : public Owner {
 public:
  DailyWindows();

 private:
  void entered();
  void checkLater();  // the contest alone: a new day or its level may have come
  void wait();
  void leave();
  void tick();
  bool checkOpenRank();  // true: it has opened the window
  int framesLeft_ = 0;
  bool entering_ = false;  // the count-down is the one after a login
};
