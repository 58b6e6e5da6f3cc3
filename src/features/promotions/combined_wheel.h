#pragma once
// The treasure wheel: a light runs over ten prizes and stops at the one that the server has drawn. Then the client claims the prize.
#include "features/promotions/activity_window.h"
#include "ui/kit/controls/spin.h"

class CombinedActive2 : public OpenPage {
 public:
  CombinedActive2();

 private:
  void askToDraw();
  void startDraw();
  void lightSlot(int slotNumber);
  void enableStartButton(bool enabled);
  void onResult(int slotNumber) { lightRun_.pickReturn(slotNumber); }

  LightRun lightRun_;
};
