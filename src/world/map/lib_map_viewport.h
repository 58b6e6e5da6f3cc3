#pragma once
#include "engine/base/geometry.h"

// The camera. It follows the local player as soon as the player leaves a dead zone in the middle of the view, and stops at the edges of the
// map.
class LibMapViewport {
 public:
  explicit LibMapViewport(Size window) : view_{0, 0, window.w, window.h} {}
  void setMapSize(float w, float h) { map_ = {w, h}; }
  void setFocusPoint(Point focus);
  Rect getMaxRect() const { return {0, 0, map_.w, map_.h}; }
  const Rect& getViewRect() const { return view_; }  // scene pixels, y downward

 private:
  static constexpr Size DEAD_ZONE{100, 80};
  Size map_;
  Rect view_;
};
