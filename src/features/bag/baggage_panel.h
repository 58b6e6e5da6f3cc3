#pragma once
// The bag: the doll with what is worn, the pages of what is carried, and the money. Each part follows the models by itself.
#include "ui/kit/windows/base_panel.h"

class BaggagePanel : public BasePanel {
 public:
  BaggagePanel();

 private:
  void showTip(int position);
  void wearOrUse(int position);
};
