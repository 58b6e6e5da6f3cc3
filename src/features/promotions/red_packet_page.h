#pragma once
// The score of red packets, and the three boxes that it lights.
#include "features/promotions/activity_window.h"

class OpenView19 : public OpenPage {
 public:
  OpenView19();

 private:
  void updatePercent();
};
