#pragma once
// Founding a guild: its name, and how to pay.
#include "ui/kit/windows/pop_up.h"

class LeagueCreateView : public PopUp {
 public:
  LeagueCreateView();

 private:
  void found(int kind);
};
