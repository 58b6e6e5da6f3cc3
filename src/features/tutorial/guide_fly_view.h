#pragma once
// Shows a banner for three seconds, then teleports the player to an NPC.
#include "ui/kit/windows/pop_up.h"

class GuideFlyView : public PopUp {
 public:
  explicit GuideFlyView(int npcId);
  void hideFormClickContainer() override { fly(); }
  void dispose() override;

 private:
  void tick(double seconds);
  void fly();
  int npcId_;
  double secondsLeft_ = 3;
};
