#pragma once
// The heroes' magic treasures. Five pieces of a treasure raise it by a level.
#include "protocol/treasures.h"
#include "sandbox/saved_data.h"

namespace sandbox {

class MagicTreasures : public Feature {
 public:
  explicit MagicTreasures(World& theWorld);
  int levelsOf(const Hero& hero);  // sum of the levels of all treasures; for a bot, it depends on the hero level

 private:
  struct Treasures {
    std::map<int, int> levels;  // by treasure id
    void fields(auto& io) { io(levels); }
  };

  void advance(Player& player, const FabaoAdvanceRequest& request);
  void onLogin(Player& player) override;
  void addAttributes(const Hero& hero, Attributes& sum) override;
  void equipForTrial(Player& player) override;

  PerHero<Treasures> treasures_{world, "magicTreasures"};
};

}  // namespace sandbox
