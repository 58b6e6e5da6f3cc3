#pragma once
// The login module. modules().open(ModuleType::startLib) opens it, and returns to it from anywhere in the game.
#include "boot/login/start_controller.h"
#include "core/modules.h"

class StartModule : public Module<int> {
 protected:
  void configure(int screen) override {
    if (screen == SELECT_ROLE) return controller_.showSelectRoleView();
    controller_.startInfo.provenName.clear();  // whoever sits down now may be another
    controller_.showLoginView();
  }

 private:
  static constexpr int SELECT_ROLE = 2;
  StartController controller_;
};
