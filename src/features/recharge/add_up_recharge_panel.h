// The pop-up with the three gifts for buying certain amounts of gold.
#pragma once
#include "ui/kit/windows/pop_up.h"

class AddUpRechargePanel : public PopUp {
 public:
  AddUpRechargePanel();

 private:
  void openInfoUpdateHandler();
  void initData();  // also called after each change
  void claimAll();
};
