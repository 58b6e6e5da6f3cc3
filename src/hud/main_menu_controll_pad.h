#pragma once
// The pad under the left thumb. While a finger holds it, globalData.touchWalkValue is the way in which the own player walks.
#include "engine/scene/sprite.h"

class MainMenuControllPad : public Widget {
 public:
  MainMenuControllPad();

 private:
  void steer(const Touch& touch);
  void release();
  Ref<ImageView> ring_ = make<ImageView>(), knob_ = make<ImageView>();
};
