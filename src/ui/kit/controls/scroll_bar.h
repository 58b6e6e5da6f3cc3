#pragma once
// A scroll bar to the right of a scrolling view. It hides while the whole content fits.
//
//   parent.add(*make<ScrollBar>(list));
#include "engine/scene/scroll.h"
#include "engine/scene/sprite.h"

class ScrollBar : public Sprite {
 public:
  explicit ScrollBar(ScrollView& view);

 private:
  void followView();
  WeakRef<ScrollView> view_;
};
