#pragma once
#include "engine/base/geometry.h"

// The part of the map that the window shows. It follows the own player only when that leaves the middle, and never shows what lies
// beyond the map.
class LibMapViewport {
 public:
  explicit LibMapViewport(Size window) : view_{0, 0, window.w, window.h} {}
  void setMapSize(float w, float h) { map_ = {w, h}; }
  void setFocusPoint(Point focus);
  const Rect& getViewRect() const { return view_; }  // scene pixels, y downward

 private:
  static constexpr Size MOVABLE{100, 80};  // how far the player may go without the view
  Size map_;
  Rect view_;
};
