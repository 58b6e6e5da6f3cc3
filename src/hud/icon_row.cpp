/*
 * Creates icons that play the button sound before their action, and lines up those available at
 * the player's level in the order they were added.
 */
#include "hud/icon_row.h"

#include "core/sounds.h"

PopIconView& IconRow::addIcon(MenuIcon icon) {
  auto view = make<PopIconView>(icon.picture, icon.caption);
  view->name(icon.name);
  view->onTap([open = std::move(icon.open)] {
    sounds::playSound(sounds::BTN);
    open();
  });
  add(*view);
  places_.push_back({icon.level, view});
  return *view;
}

void IconRow::layout(int level) {
  Point at;
  for (auto& [from, view] : places_) {
    view->enabled(level >= from);
    // A locked icon takes no space: with levels 1, 50 and 10 at player level 20, the third icon
    // moves to the second place.
    if (level < from) continue;
    view->position(at);
    at = at + step_;
  }
}
