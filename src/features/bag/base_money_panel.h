#pragma once
// Shows the player's gold, copper and bound gold, with buttons to get more. A layout needs 480 x 52 points for it:
//
//   put<BaseMoneyPanel>("moneyPanel");
#include "ui/kit/view.h"

class BaseMoneyPanel : public View {
 public:
  BaseMoneyPanel();

 private:
  void followLevel();
};
