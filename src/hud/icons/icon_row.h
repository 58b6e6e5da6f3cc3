#pragma once
// Icons in a row, a column or a grid. It closes up when one of them goes.
#include "hud/icons/menu_button.h"

class IconRow : public Widget {
 public:
  explicit IconRow(Point step) : step_(step) {}
  void wrap(size_t columns, Point lineStep);
  void setIcons(const MenuIconList& icons);  // those that were there before stay as they are

  std::function<void()> beforeOpening;

 private:
  Point step_, lineStep_;  // from one icon to the next, and from one line to the next
  size_t columns_ = SIZE_MAX;
  std::vector<Ref<MenuButton>> buttons_;
};
