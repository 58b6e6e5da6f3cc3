#pragma once
// Petals that drift over the background of the login screens.
#include <vector>

#include "engine/scene/sprite.h"

class Petals : public Widget {
 public:
  explicit Petals(Size sky);

 private:
  void tick();
  // `speed` and `sway` are in points per frame: how fast the petal drifts, and how fast it also swings up and down.
  struct Petal {
    Sprite* picture;
    float speed, sway;
  };
  Size sky_;
  std::vector<Petal> petals_;
  float time_ = 0;  // frames since the petals began to fall
};
