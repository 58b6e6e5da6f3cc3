#pragma once
// Shows and switches the PvP mode.
#include "ui/kit/view.h"

class PkBtn : public View {
 public:
  PkBtn();

 private:
  void modeUpdateHandler();
  void switchMode();
};
