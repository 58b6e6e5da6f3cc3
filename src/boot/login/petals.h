#pragma once
// Petals that drift over the background of the login screens.
#include <vector>

#include "engine/scene/sprite.h"

class Petals : public Widget {
 public:
  explicit Petals(Size sky);

 private:
  void tick();
  // `speed` is in points per frame; `sway` says how far the petal swings.
  struct Petal {
    Sprite* picture;
    float speed, sway;
  };
  Size sky_;
  std::vector<Petal> petals_;
  float time_ = 0;  // frames
};
