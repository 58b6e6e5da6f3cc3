/*
 * Creates the Display when first configured and keeps the same one for later calls.
 */
#pragma once
#include <memory>

#include "core/modules.h"
#include "hud/display.h"

class MainMenuModule : public Module<> {  // the in-game display
 protected:
  void configure() override {
    if (!display_) display_ = std::make_unique<Display>();
  }

 private:
  std::unique_ptr<Display> display_;
};
