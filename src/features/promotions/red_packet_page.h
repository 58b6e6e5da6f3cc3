#pragma once
// The player's score for red packets, and the three boxes that it wins. Boxes that are not won yet are grey.
#include "features/promotions/activity_window.h"

class OpenView19 : public OpenPage {
 public:
  OpenView19();

 private:
  void updatePercent();
};
