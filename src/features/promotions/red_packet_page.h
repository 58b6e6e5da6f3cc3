#pragma once
// The player's score for red packets, and the three boxes that the score lights up.
#include "features/promotions/activity_window.h"

class OpenView19 : public OpenPage {
 public:
  OpenView19();

 private:
  void updatePercent();
};
