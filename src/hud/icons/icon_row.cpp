#include "hud/icons/icon_row.h"

#include <algorithm>
#include <utility>

void IconRow::setColumns(size_t columns, Point rowOffset) {
  columns_ = columns;
  rowOffset_ = rowOffset;
}

void IconRow::setIcons(const MenuIconList& icons) {
  auto previous = std::exchange(buttons_, {});
  for (auto& icon : icons) {
    auto existing = std::ranges::find_if(previous, [&](auto& button) { return button && &button->icon() == icon.get(); });
    auto button = existing == previous.end() ? make<MenuButton>(icon, beforeOpening) : std::exchange(*existing, nullptr);
    size_t index = buttons_.size();
    button->position(iconOffset_ * static_cast<float>(index % columns_) + rowOffset_ * static_cast<float>(index / columns_));
    add(*button);
    button->update();
    buttons_.push_back(button);
  }
  for (auto& unused : previous)
    if (unused) unused->dispose();
}
