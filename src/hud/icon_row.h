#pragma once
// Icons in a row or a column. It closes up when one of them is hidden.
//
//   IconRow row({-80, 0});
//   row.addIcon({"furnaceBtn", "icon/mainmenu_btn3.png", texts("MainMenu.btnlabel8"), NewModuleLevelConfig::furnaceLevel, [] { ... }});
#include <functional>
#include <string>
#include <vector>

#include "hud/pop_icon_view.h"

struct MenuIcon {
  std::string name, picture, caption;  // the name is what a tutorial asks for
  int level = 0;                       // of the player, from which it is there
  std::function<void()> open;
};

class IconRow : public Widget {
 public:
  explicit IconRow(Point step) : step_(step) {}
  PopIconView& addIcon(MenuIcon icon);
  void layout(int level);

 private:
  struct Place {
    int level;
    Ref<PopIconView> view;
  };
  Point step_;  // from one icon to the next
  std::vector<Place> places_;
};
