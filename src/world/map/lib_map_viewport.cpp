#include "world/map/lib_map_viewport.h"

#include <algorithm>

namespace {
// The new start of the view along one axis. A map smaller than the window is aligned with the window's right and lower edge.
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
