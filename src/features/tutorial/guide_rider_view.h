#pragma once
// Teaches to mount by a swipe upward. Who only taps or waits is soon put on the mount.
#include "features/tutorial/pieces.h"
#include "ui/kit/windows/pop_up.h"

class GuideRiderView : public PopUp {
 public:
  explicit GuideRiderView(int npcId);  // to whom the player then rides; 0: nobody

 private:
  void tick(double seconds);
  void touched(const Touch& touch);
  void mount();
  int npcId_;
  Ref<ImageView> shade_ = makeShade();
  Ref<Effect> finger_;
  double risen_ = 0;      // of the finger
  double patience_ = 12;  // seconds; a vain touch takes some away
};
