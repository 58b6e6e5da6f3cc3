#pragma once
// Helpers for parts of a layout whose contents or width are known only at run time.
#include <vector>

#include "engine/scene/label.h"

// Removes all children. Returns the area of the widget in the coordinates of its children, whatever its anchor.
inline Rect clearArea(Widget& area) {
  while (!area.children().empty()) area.children().back()->dispose();
  auto [width, height] = area.size();
  return {-area.anchor().x * width, -area.anchor().y * height, width, height};
}

// The x position of the left edge of something with this width.
inline float alignedLeft(const Rect& area, float width, Align align) { return area.x + spaceOnLeft(align, area.w - width); }

// Places the visible children of a row side by side. Call it after all texts are set and buttons are shown or hidden.
inline void lineUp(Widget& row, float gap, Align align) {
  auto width = [](const Widget& part) { return part.size().w * part.scale().x; };
  std::vector<Widget*> parts;
  float totalWidth = -gap;
  for (auto& child : row.children()) {
    auto* part = dynamic_cast<Widget*>(child.get());
    if (!part || !part->enabled() || width(*part) <= 0) continue;
    parts.push_back(part);
    totalWidth += width(*part) + gap;
  }
  float left = alignedLeft({0, 0, row.size().w, row.size().h}, totalWidth, align);
  for (auto* part : parts) {
    part->x(left + width(*part) * part->anchor().x);
    left += width(*part) + gap;
  }
}
