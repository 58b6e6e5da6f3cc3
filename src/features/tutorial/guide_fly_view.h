#pragma once
// Shows a banner for three seconds, then teleports the player to an NPC.
#include "ui/kit/windows/pop_up.h"

class GuideFlyView : public PopUp {
 public:
  explicit GuideFlyView(int npcId);
  void hideFormClickContainer() override { flyToNpc(); }
  void dispose() override;

 private:
  void tick(double seconds);
  void flyToNpc();
  int npcId_;
  double secondsLeft_ = 3;
};
