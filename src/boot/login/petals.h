#pragma once
// Petals on the wind before the scenery of the first screens.
#include <vector>

#include "engine/scene/sprite.h"

class Petals : public Widget {
 public:
  explicit Petals(Size sky);

 private:
  void tick();
  struct Petal {
    Sprite* picture;
    float speed, sway;
  };  // points a frame; how far it swings
  Size sky_;
  std::vector<Petal> petals_;
  float time_ = 0;  // frames
};
