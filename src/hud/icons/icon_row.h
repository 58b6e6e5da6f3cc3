#pragma once
// Icons in a row, a column or a grid. Gaps are closed when an icon disappears.
#include "hud/icons/menu_button.h"

class IconRow : public Widget {
 public:
  explicit IconRow(Point iconOffset) : iconOffset_(iconOffset) {}
  void setColumns(size_t columns, Point rowOffset);
  void setIcons(const MenuIconList& icons);  // icons that are already shown keep their buttons

  Handler<> beforeOpening;

 private:
  Point iconOffset_, rowOffset_;  // from one icon to the next, and from one row to the next
  size_t columns_ = SIZE_MAX;
  std::vector<Ref<MenuButton>> buttons_;
};
