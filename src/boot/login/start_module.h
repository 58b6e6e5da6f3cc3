#pragma once
// The way into the game, and back to its beginning: modules().open(ModuleType::startLib).
#include "boot/login/start_controller.h"
#include "core/modules.h"

class StartModule : public Module<int> {
 protected:
  void configure(int screen) override {
    if (screen == SELECT_ROLE) controller_.showSelectRoleView();
    else controller_.showLoginView();
  }

 private:
  static constexpr int SELECT_ROLE = 2;
  StartController controller_;
};
