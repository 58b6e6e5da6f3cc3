#pragma once
// Gathering herbs, chests and the like: start, wait for the timer, get the loot. Whoever is gathering the same thing then gets it, too,
// except rivals.
#include "sandbox/feature.h"

namespace sandbox {

class Gathering : public Feature {
 public:
  explicit Gathering(World& theWorld);
  void start(Player& player, int spotId);  // spotId 0 stops gathering
  void finish(Player& player);             // the time for gathering is over

 private:
  void onMapCreated(Zone& zone) override;
  void stepMap(Zone& zone) override;
  void sendState(const Player& player, int templateId);  // templateId 0: the player gathers nothing
  void take(Player& player, const Spot& spot);
  int lastSpotId_ = 0;
};

}  // namespace sandbox
