#pragma once
// The button for one icon of the main menu. It updates its red dot, glow and countdown itself.
#include "core/count_down.h"
#include "engine/base/handler.h"
#include "hud/icons/icon_table.h"
#include "hud/icons/pop_icon_view.h"

class MenuButton : public PopIconView {
 public:
  MenuButton(std::shared_ptr<MenuIcon> icon, Handler<> beforeOpening);
  const MenuIcon& icon() const { return *icon_; }
  void update();  // gets the current state from the feature that the icon opens

 private:
  void updateDot();
  bool glows() const;
  std::shared_ptr<MenuIcon> icon_;
  IconState state_;
  CountDown countDown_;
};
