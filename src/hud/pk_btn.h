#pragma once
// Peace or fight with other players: shows it and changes it.
#include "ui/kit/view.h"

class PkBtn : public View {
 public:
  PkBtn();

 private:
  void modeUpdateHandler();
  void change();
};
