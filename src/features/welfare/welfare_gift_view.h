// Takes a gift code.
#pragma once
#include "ui/kit/view.h"

class WelfareGiftView : public View {
 public:
  WelfareGiftView();

 private:
  void send();
  void codeTaken();  // a mistyped one stays, to be mended
};
