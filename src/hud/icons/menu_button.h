#pragma once
// A row of the icon table on the screen: it follows its red dots, glows and counts down by itself.
#include "core/count_down.h"
#include "hud/icons/icon_table.h"
#include "hud/icons/pop_icon_view.h"

class MenuButton : public PopIconView {
 public:
  MenuButton(std::shared_ptr<MenuIcon> icon, std::function<void()> beforeOpening);
  const MenuIcon& icon() const { return *icon_; }
  void update();  // asks for its state

 private:
  void updateDot();
  bool glows() const;
  std::shared_ptr<MenuIcon> icon_;
  IconState state_;
  CountDown countDown_;
};
