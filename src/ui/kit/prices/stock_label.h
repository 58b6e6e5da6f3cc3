#pragma once
#include "ui/kit/view.h"

// What the player has of what is needed, as "3/5", red if it is not enough. Empty if nothing is needed.
//
//   showStock(*this, "countLabel", owned, price.count);
inline void showStock(View& view, std::string_view label, int64_t owned, int64_t needed, Colour enough = palette::ink) {
  view.set(label, needed > 0 ? formatText("%s/%s", owned, needed) : "");
  view.showColour(label, owned < needed ? palette::vermilion : enough);
}
