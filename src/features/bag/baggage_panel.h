#pragma once
// The bag: the hero with the worn equipment, the pages of carried items, and the money. Each part updates itself when its data changes.
#include "ui/kit/windows/base_panel.h"

class BaggagePanel : public BasePanel {
 public:
  BaggagePanel();

 private:
  void showTip(int slot);
  void wearOrUse(int slot);
};
