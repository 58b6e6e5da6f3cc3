#pragma once
// The virtual joystick. While it is held, the local player walks to where globalData.padWay points.
#include "engine/scene/sprite.h"

class MainMenuControllPad : public Widget {
 public:
  MainMenuControllPad();

 private:
  void steer(const Touch& touch);
  Ref<ImageView> ring_ = make<ImageView>(), knob_ = make<ImageView>();
};
