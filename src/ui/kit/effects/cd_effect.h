#pragma once
// The shadow over an icon that cools down: full at first, gone at the end. It goes by itself.
#include "engine/scene/sprite.h"

class CDEffect : public Widget {
 public:
  enum Mask { Skill, Item };
  CDEffect(double totalMs, Mask mask);

 private:
  void tick(double seconds);
  Ref<ProgressTimer> timer_;
  double total_, time_ = 0;
};
