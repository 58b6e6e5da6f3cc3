#pragma once
#include "ui/kit/windows/pop_up.h"

// The pop-up that invites the player to the first recharge.
class PayPrePanel : public PopUp {
 public:
  PayPrePanel();
};
