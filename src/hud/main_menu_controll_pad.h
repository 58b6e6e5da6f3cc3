#pragma once
// The virtual joystick. It sets globalData.joystickDirection, the direction in which the local player walks.
#include "engine/scene/sprite.h"

class MainMenuControllPad : public Widget {
 public:
  MainMenuControllPad();

 private:
  void steer(const Touch& touch);
  Ref<ImageView> ring_ = make<ImageView>(), knob_ = make<ImageView>();
};
