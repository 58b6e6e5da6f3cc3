#pragma once
// The martial soul, whose level raises the hero's attributes. Each attempt adds to the wish value, and may raise the level. When the wish
// value is full, the level certainly rises.

#include "sandbox/saved_data.h"

namespace sandbox {

class MartialSoul : public Feature {
 public:
  explicit MartialSoul(World& theWorld);
  int levelOf(const Hero& hero) { return souls_.read(hero.id).level; }

 private:
  struct Soul {
    int level = 0, wish = 0;
    void fields(auto& io) { io(level, wish); }
  };

  void attemptUpgrade(Player& player);
  void sendProgress(Player& player);
  void onLogin(Player& player) override { sendProgress(player); }
  void addAttributes(const Hero& hero, Attributes& sum) override;

  PerHero<Soul> souls_{world, "martialSoul"};
};

}  // namespace sandbox
