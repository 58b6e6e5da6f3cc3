#pragma once
// The treasure wheel: a light runs over ten prizes and slows down to the server's pick. The prize is claimed when the light stops.
#include "features/promotions/activity_window.h"
#include "ui/kit/controls/spin.h"

class CombinedActive2 : public OpenPage {
 public:
  CombinedActive2();
  void dispose() override;

 private:
  void askToTurn();
  void start();
  void light(int slot);
  void allowTurns(bool allowed);
  void picked(int slot) { spin_.pickReturn(slot); }

  LightRun spin_;
};
