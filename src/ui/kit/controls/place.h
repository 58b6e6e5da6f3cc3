#pragma once
// Helpers for places of a layout that are filled, or known in width, only while the game runs.
#include <vector>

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

// Puts what is shown of a row side by side: call it when the texts are set and the buttons chosen.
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
