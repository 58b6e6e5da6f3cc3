#pragma once
#include "ui/kit/windows/pop_up.h"

// Invites to the first recharge: PayPrePanel::open().
class PayPrePanel : public PopUp {
 public:
  static void open();
  PayPrePanel();
};
