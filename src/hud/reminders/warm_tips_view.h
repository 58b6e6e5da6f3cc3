#pragma once
// The list behind the reminder icon: what the player could do now. A row leads there, and is forgotten until it is due again.
#include "ui/kit/windows/pop_up.h"

class WarmTipsView : public PopUp {
 public:
  WarmTipsView();
  void hideFormClickContainer() override { dispose(); }
};
