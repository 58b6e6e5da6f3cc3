// Three gifts for the player's total recharge.
#pragma once
#include "ui/kit/windows/pop_up.h"

class AddUpRechargePanel : public PopUp {
 public:
  AddUpRechargePanel();

 private:
  void openInfoUpdateHandler();
  void initData();
  void acceptAll();
};
