#pragma once
// The cooldown overlay of an icon. Uncovers the icon gradually, and removes itself at the end.
#include "engine/scene/sprite.h"

class CDEffect : public Widget {
 public:
  enum Mask { Skill, Item };
  CDEffect(double totalMs, Mask mask);

 private:
  void tick(double seconds);
  Ref<ProgressTimer> timer_;
  double totalMs_, passedMs_ = 0;
};
