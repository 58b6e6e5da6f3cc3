#pragma once
// What a hero can do and has: levels, values, skills, money.
#include "protocol/player.h"
#include "sandbox/figures.h"

namespace sandbox {

class World;

class Growth {
 public:
  explicit Growth(World& world);
  void begin(Hero& hero);                 // what a new one is given
  Powers powers(const Hero& hero) const;  // with all that is worn
  SelfRecord self(const Player& player) const;
  void refresh(Player& player);  // after something was put on or a level was gained
  void gain(Player& player, int64_t exp);
  void pay(Player& player, int gold, int copper);  // below 0: takes it
  void showSkills(Player& player);

 private:
  void learn(Player& player, const SkillLearnRequest& request);
  World& world_;
};

}  // namespace sandbox
