#pragma once
// The spirit vein, a series of points that raise the hero's stats. Each attempt adds luck and may light the next point; once the luck value
// is full, the attempt succeeds for certain.

#include "sandbox/saved_data.h"

namespace sandbox {

class Veins : public Feature {
 public:
  explicit Veins(World& theWorld);
  int levelOf(const Hero& hero);  // for bots, it depends on their level

 private:
  struct Vein {
    int level = 0, unused = 0, luck = 0;
    void fields(auto& io) { io(level, unused, luck); }
  };

  void tryNextPoint(Player& player);
  void sendProgress(Player& player);
  void onLogin(Player& player) override { sendProgress(player); }
  void onNewDay(Player& player) override { sendProgress(player); }
  void addAttributes(const Hero& hero, Attributes& sum) override;

  PerHero<Vein> veins_{world, "veins"};
  PerDay<int> tries_{world, "veins"};
};

}  // namespace sandbox
