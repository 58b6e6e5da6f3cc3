#pragma once
// Helpers for filling a placeholder, which is an empty child of a layout.
#include "engine/scene/label.h"

// Takes out what stands there. Gives its room as its children count, whatever its anchor.
inline Rect emptied(Widget& place) {
  while (!place.children().empty()) Ref<Node>(place.children().back())->dispose();
  auto [width, height] = place.size();
  return {-place.anchor().x * width, -place.anchor().y * height, width, height};
}

// Where something so wide begins.
inline float alignedIn(const Rect& room, float width, Align align) {
  float spare = room.w - width;
  return room.x + (align == Align::Left ? 0 : align == Align::Centre ? spare / 2 : spare);
}
