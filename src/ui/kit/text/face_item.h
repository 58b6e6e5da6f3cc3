#pragma once
// An animated emoji, in chat lines and in the panel where the player picks one.
#include "engine/scene/sprite.h"

class FaceItem : public ImageView {
 public:
  explicit FaceItem(int face);  // number of the emoji, 1 to 35

 private:
  void showNextFrame();
  void showFrame();
  const std::vector<int>& frames_;
  size_t currentFrame_ = 0;
};
