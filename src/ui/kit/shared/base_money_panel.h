#pragma once
// The player's gold, copper and bound gold, with buttons to get more. 480 x 52 points: put<BaseMoneyPanel>("moneyPanel").
#include "ui/kit/view.h"

class BaseMoneyPanel : public View {
 public:
  BaseMoneyPanel();

 private:
  void followLevel();
};
