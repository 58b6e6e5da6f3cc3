// The page for entering a gift code.
#pragma once
#include "ui/kit/view.h"

class WelfareGiftView : public View {
 public:
  WelfareGiftView();

 private:
  void send();
  void codeTaken();  // clears the input. A refused code stays, so that the player can correct it
};
