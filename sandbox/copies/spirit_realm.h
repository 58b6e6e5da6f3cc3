#pragma once
// The spirit realm, a dungeon for single players. Its races against other players use up the same attempts. Attempts come back with time,
// or can be bought.
#include "sandbox/copies/copy_kind.h"
#include "sandbox/kept.h"

namespace sandbox {

class SpiritRealm : public CopyKind {
 public:
  explicit SpiritRealm(World& theWorld);
  bool takeTry(Player& player);  // false if refused
  void giveTryBack(int64_t heroId) { tries_[heroId].used = std::max(0, tries_[heroId].used - 1); }

 private:
  struct Tries {
    int used = 0;
    int nextAt = 0;  // server time in seconds when the next attempt comes back
    void fields(auto& io) { io(used, nextAt); }
  };
  Tries& triesOf(const Player& player);
  void buy(Player& player);
  void everySecond() override;
  bool admit(Player& player, const CopyMissionTemplateInfo&) override { return takeTry(player); }
  void giveBack(Run&, int64_t heroId) override { giveTryBack(heroId); }
  void describe(Player& player, CopyEnterCount& message) override;
  Goods reward(Run& run, Player& player) override;

  PerHero<Tries> tries_{world, "spiritRealm"};
};

}  // namespace sandbox
