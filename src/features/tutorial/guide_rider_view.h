#pragma once
// Teaches the player to mount by swiping up. If the player only taps or waits, the hero soon mounts by itself.
#include "features/tutorial/tutorial_parts.h"
#include "ui/kit/windows/pop_up.h"

class GuideRiderView : public PopUp {
 public:
  explicit GuideRiderView(int npcId);  // the NPC to ride to afterwards; 0 = none

 private:
  void tick(double seconds);
  void onShadeTouch(const Touch& touch);
  void mount();
  int npcId_;
  Ref<ImageView> shade_ = makeShade();
  Ref<Effect> finger_;
  double fingerRise_ = 0;
  double secondsUntilMount_ = 12;  // a tap shortens this time
};
