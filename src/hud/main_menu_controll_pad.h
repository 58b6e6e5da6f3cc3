#pragma once
// The virtual joystick. While it is held, globalData.touchWalkValue is the direction in which the local player walks.
#include "engine/scene/sprite.h"

class MainMenuControllPad : public Widget {
 public:
  MainMenuControllPad();

 private:
  void steer(const Touch& touch);
  void release();
  Ref<ImageView> ring_ = make<ImageView>(), knob_ = make<ImageView>();
};
