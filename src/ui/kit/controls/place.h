#pragma once
// Helpers for parts of a layout whose contents or width are known only at run time.
#include <vector>

#include "engine/scene/label.h"

// Removes all children. Returns the area of the widget in the coordinates of its children, whatever its anchor.
inline Rect emptied(Widget& place) {
  while (!place.children().empty()) Ref<Node>(place.children().back())->dispose();
  auto [width, height] = place.size();
  return {-place.anchor().x * width, -place.anchor().y * height, width, height};
}

// The x position at which something of this width begins.
inline float alignedIn(const Rect& room, float width, Align align) {
  float spare = room.w - width;
  return room.x + (align == Align::Left ? 0 : align == Align::Centre ? spare / 2 : spare);
}

// Places the visible children of a row side by side. Call it after all texts are set and buttons are shown or hidden.
inline void lineUp(Widget& row, float gap, Align align) {
  auto width = [](const Widget& part) { return part.size().w * part.scale().x; };
  std::vector<Widget*> parts;
  float total = -gap;
  for (auto& child : row.children()) {
    auto* part = dynamic_cast<Widget*>(child.get());
    if (!part || !part->enabled() || width(*part) <= 0) continue;
    parts.push_back(part);
    total += width(*part) + gap;
  }
  float left = alignedIn({0, 0, row.size().w, row.size().h}, total, align);
  for (auto* part : parts) {
    part->x(left + width(*part) * part->anchor().x);
    left += width(*part) + gap;
  }
}
