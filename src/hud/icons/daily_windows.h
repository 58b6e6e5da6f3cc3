#pragma once
// Opens two windows automatically, each once a day. The contest of the day opens during the server's first week. The running activities
// open at the first login that does not open the contest.
#include "engine/base/ref.h"

class DailyWindows : public Owner {
 public:
  DailyWindows();

 private:
  void entered();
  void checkLater();  // checks only for the contest: a new day may have begun, or the player may have reached the required level
  void wait();
  void leave();
  void tick();
  bool checkOpenRank();  // returns true if it has opened the window
  int framesLeft_ = 0;
  bool entering_ = false;  // the current countdown began with a login
};
