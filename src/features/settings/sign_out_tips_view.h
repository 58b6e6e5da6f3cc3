#pragma once
// Lists what the player has not finished today, and asks whether to log out anyway.
#include "ui/kit/windows/pop_up.h"

class SignOutTipsView : public PopUp {
 public:
  SignOutTipsView();
};
