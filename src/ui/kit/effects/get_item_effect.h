#pragma once
// The animation of a new item, which flies from the middle of the screen to the upper left corner.
#include "engine/scene/sprite.h"

class GetItemEffect : public Sprite {
 public:
  explicit GetItemEffect(int templateId);  // 1 and 2 stand for experience

 private:
  void tick();
  int frame_ = 0;
};
