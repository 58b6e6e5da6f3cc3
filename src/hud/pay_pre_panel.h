#pragma once
#include "ui/kit/windows/pop_up.h"

// The pop-up that invites the player to buy gold for the first time.
class PayPrePanel : public PopUp {
 public:
  PayPrePanel();
};
