#pragma once
// The spirit realm, a dungeon in which players fight alone. Each entry uses up an attempt, and so does each race for the most damage
// (sandbox/arena/race.cpp). Attempts are restored over time. A player who has none left can buy more.
#include "sandbox/copies/copy_kind.h"
#include "sandbox/saved_data.h"
#include "sandbox/tries.h"

namespace sandbox {

class SpiritRealm : public CopyKind {
 public:
  explicit SpiritRealm(World& theWorld);
  bool useTry(Player& player);  // uses up an attempt; returns false if none is left
  void refundTry(int64_t heroId) { tries_[heroId].used = std::max(0, tries_[heroId].used - 1); }

 private:
  using SpiritTries = Tries<30 * 60>;
  SpiritTries& triesOf(const Player& player);
  void buyTries(Player& player);
  void onSecond() override;
  bool admit(Player& player, const CopyMissionTemplateInfo&) override { return useTry(player); }
  void refundEntry(Run&, int64_t heroId) override { refundTry(heroId); }
  void describe(Player& player, CopyEnterCount& message) override;
  Goods reward(Run& run, Player& player) override;

  PerHero<SpiritTries> tries_{world, "spiritRealm"};
};

}  // namespace sandbox
