/*
 * Lays out the buttons for a list of icons in a grid. Buttons are matched by the address of the
 * MenuIcon, so a caller must pass the same icon objects again to keep them.
 */
#include "hud/icons/icon_row.h"

#include <utility>

#include "engine/base/find.h"

void IconRow::setColumns(size_t columns, Point rowOffset) {
  columns_ = columns;
  rowOffset_ = rowOffset;
}

void IconRow::setIcons(const MenuIconList& icons) {
  auto previous = std::exchange(buttons_, {});
  for (auto& icon : icons) {
    auto existing = firstWith(previous, icon.get(), [](auto& button) { return &button->icon(); });
    std::erase(previous, existing);
    auto button = existing ? existing : make<MenuButton>(icon, beforeOpening);
    size_t index = buttons_.size();
    // With 5 columns, index 7 lands in column 2 of row 1; the default SIZE_MAX gives one endless
    // row. Zero columns would divide by zero.
    button->position(iconOffset_ * static_cast<float>(index % columns_) + rowOffset_ * static_cast<float>(index / columns_));
    add(*button);
    button->update();
    buttons_.push_back(button);
  }
  for (auto& unused : previous) unused->dispose();
}
