#pragma once
// Lists what is still open today, before the player leaves the account.
#include "ui/kit/windows/pop_up.h"

class SignOutTipsView : public PopUp {
 public:
  SignOutTipsView();
};
