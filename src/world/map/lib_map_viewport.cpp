#include "world/map/lib_map_viewport.h"

#include <algorithm>

namespace {
// Where the view begins along one side. A map that is too small for the window lies at its right and lower edge.
float follow(float view, float length, float focus, float movable, float map) {
  float from = view + (length - movable) / 2;
  view += std::min(focus - from, 0.0f) + std::max(focus - from - movable, 0.0f);
  return std::min(std::max(view, 0.0f), map - length);
}
}  // namespace

void LibMapViewport::setFocusPoint(Point focus) {
  view_.x = follow(view_.x, view_.w, focus.x, MOVABLE.w, map_.w);
  view_.y = follow(view_.y, view_.h, focus.y, MOVABLE.h, map_.h);
}
