#pragma once
#include "ui/kit/windows/pop_up.h"

// Invites to the first recharge.
class PayPrePanel : public PopUp {
 public:
  PayPrePanel();
};
