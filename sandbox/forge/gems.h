#pragma once
// The gems in a hero's equipment slots: heroes upgrade them, and they raise the hero's attributes.
#include "protocol/forge.h"
#include "protocol/gems.h"
#include "sandbox/saved_data.h"

namespace sandbox {

class Gems : public Feature {
 public:
  explicit Gems(World& theWorld);
  BaoshiList describe(const Hero& hero);

 private:
  struct Gem {
    int level = 0, exp = 0;
    void fields(auto& io) { io(level, exp); }
  };
  struct PlacedGems {
    std::map<int, std::map<int, Gem>> gems;  // by equipment slot, then by the number of the gem in it: 1 to 3
    void fields(auto& io) { io(gems); }
  };

  void upgrade(Player& player, const BaoshiUpgradeRequest& request);
  void onLogin(Player& player) override;
  void addAttributes(const Hero& hero, Attributes& sum) override;
  void equipForTrial(Player& player) override;

  PerHero<PlacedGems> gems_{world, "gems"};
};

}  // namespace sandbox
