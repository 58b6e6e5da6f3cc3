#pragma once
// The list behind the reminder icon: things that the player could do now. A tap opens the right window and removes the reminder until it is
// due again.
#include "ui/kit/windows/pop_up.h"

class WarmTipsView : public PopUp {
 public:
  WarmTipsView();
  void hideFormClickContainer() override { dispose(); }
};
