// The page for entering a gift code.
#pragma once
#include "ui/kit/view.h"

class WelfareGiftView : public View {
 public:
  WelfareGiftView();

 private:
  void send();
  void clearInput();  // a refused code stays, so that the player can correct it
};
