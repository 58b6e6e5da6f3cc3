#pragma once
// A new item on its way from the middle of the screen to the corner.
#include "engine/scene/sprite.h"

class GetItemEffect : public Sprite {
 public:
  explicit GetItemEffect(int templateId);  // 1 or 2: experience

 private:
  void tick();
  int time_ = 0;
};
