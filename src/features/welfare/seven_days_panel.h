// A gift for each of the first seven days on which the player logs in.
#pragma once
#include "ui/kit/windows/pop_up.h"

class SevenDaysPanel : public PopUp {
 public:
  SevenDaysPanel();

 private:
  void refreshDays();
  void selectDays(int slotNumber);
  void claim();

  int tappedSlotNumber_ = 0;  // 0 = none, so that today's gift is shown
  int selectedDay_ = 1;
};
