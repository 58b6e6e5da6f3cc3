// Three gifts for the total amount of gold that the player has bought.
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
