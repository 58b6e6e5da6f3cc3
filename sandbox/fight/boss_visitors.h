#pragma once
// Players who come to a boss read how to begin. Whoever falls to it revives nearby and finds the boss as wounded as before, even days
// later.
#include "sandbox/saved_data.h"

namespace sandbox {

class BossVisitors : public Feature {
 public:
  using Feature::Feature;
  // Takes from the boss the health that it had already lost when it defeated this player. Returns false if it is as wounded now.
  bool restoreWounds(Monster& boss, const Player& enemy);

 private:
  void onPlayerDied(Player& player, Fighter& killer) override;
  void onMapEntered(Player& player) override;
  void onMonsterKilled(Monster& monster, Player& killer) override;
  void onDeed(Player& player, const Deed& deed) override;
  void rememberWounds(const Player& player, const Monster& boss);
  void advise(const Player& player, int textId);

  PerHero<std::map<int, int>> lastHp_{world, "woundedBosses"};  // by monster id: the boss's health when it defeated the player
};

}  // namespace sandbox
