#pragma once
// A slider just right of a scrolling view, level with what is in sight of it. It hides while everything is.
//
//   parent.add(*make<ScrollBar>(list));
#include "engine/scene/scroll.h"
#include "engine/scene/sprite.h"

class ScrollBar : public Sprite {
 public:
  explicit ScrollBar(ScrollView& view);

 private:
  void follow();
  WeakRef<ScrollView> view_;
};
