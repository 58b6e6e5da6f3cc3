#include "world/map/lib_map_viewport.h"

#include <algorithm>

namespace {
// The new start of the view along one axis. A map smaller than the window is aligned with the window's right and lower edge.
float moveView(float viewStart, float viewLength, float focus, float deadZone, float mapLength) {
  float deadZoneStart = viewStart + (viewLength - deadZone) / 2;
  viewStart += std::min(focus - deadZoneStart, 0.0f) + std::max(focus - deadZoneStart - deadZone, 0.0f);
  return std::min(std::max(viewStart, 0.0f), mapLength - viewLength);
}
}  // namespace

void LibMapViewport::setFocusPoint(Point focus) {
  view_.x = moveView(view_.x, view_.w, focus.x, DEAD_ZONE.w, map_.w);
  view_.y = moveView(view_.y, view_.h, focus.y, DEAD_ZONE.h, map_.h);
}
