#pragma once
// The first screen of the game.
#include "core/modules.h"
#include "ui/kit/panel_slot.h"

class StartView : public View {
 public:
  StartView();
};

class StartModule : public Module<int> {
 public:
  StartModule();

 protected:
  void configure(int) override { view_.open(); }

 private:
  PanelSlot<StartView> view_;
};
