#pragma once
// Opens two windows automatically, each once a day. The contest of the day opens during the server's first week. The running activities
// open after the first login since the start of the game, unless the contest does.
#include "engine/base/ref.h"

class DailyWindows : public Owner {
 public:
  DailyWindows();

 private:
  void onLogin();               // continues the first check, if a lost connection has interrupted it
  void scheduleContestCheck();  // checks only for the contest: a new day may have begun, or the player may have reached the required level
  void startDelay(int frames);
  void stopDelay();
  void tick();
  bool checkOpenRank();  // returns true if it has opened the window
  int framesLeft_ = 0;
  bool isFirstCheck_ = true;
};
