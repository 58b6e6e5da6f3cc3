#include "hud/icons/icon_row.h"

#include <algorithm>
#include <utility>

void IconRow::wrap(size_t columns, Point lineStep) {
  columns_ = columns;
  lineStep_ = lineStep;
}

void IconRow::setIcons(const MenuIconList& icons) {
  auto old = std::exchange(buttons_, {});
  for (auto& icon : icons) {
    auto kept = std::ranges::find_if(old, [&](auto& button) { return button && &button->icon() == icon.get(); });
    auto button = kept == old.end() ? make<MenuButton>(icon, beforeOpening) : std::exchange(*kept, nullptr);
    size_t place = buttons_.size();
    button->position(step_ * static_cast<float>(place % columns_) + lineStep_ * static_cast<float>(place / columns_));
    add(*button);
    button->update();
    buttons_.push_back(button);
  }
  for (auto& gone : old)
    if (gone) gone->dispose();
}
