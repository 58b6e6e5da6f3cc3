#pragma once
// Teaches to mount: stays until the player swipes upward.
#include "ui/kit/effects/effect.h"
#include "ui/kit/windows/pop_up.h"

class GuideRiderView : public PopUp {
 public:
  explicit GuideRiderView(int npcId);  // to whom the player then rides; 0: nobody

 private:
  void tick(double seconds);
  void swiped(const Touch& touch);
  int npcId_;
  Ref<Effect> finger_;
  double risen_ = 0;  // of the finger
};
