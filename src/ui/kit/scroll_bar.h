#pragma once
// A slider just right of a scrolling view, level with what is in sight of it. It hides while everything is.
//
//   parent.add(*make<ScrollBar>(list));
#include "engine/scroll.h"
#include "engine/sprite.h"

class ScrollBar : public Sprite {
 public:
  explicit ScrollBar(ScrollView& view);

 private:
  void follow();
  WeakRef<ScrollView> view_;
};
