#pragma once
// Petals that drift over the background of the login screens.
#include <vector>

#include "engine/scene/sprite.h"

class Petals : public Widget {
 public:
  explicit Petals(Size sky);

 private:
  void tick();
  struct Petal {
    Sprite* picture;
    float speed;  // in points per frame
    float sway;   // how fast the petal also swings up and down, in points per frame
  };
  Size sky_;
  std::vector<Petal> petals_;
  float framesFalling_ = 0;
};
