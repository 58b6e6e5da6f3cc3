#pragma once
// Shows the player's score for red packets, and three gift boxes, each of which is grey until the score is high enough for it.
#include "features/promotions/activity_window.h"

class OpenView19 : public OpenPage {
 public:
  OpenView19();

 private:
  void updatePercent();  // shows the score and the boxes that it has opened
};
