#pragma once
// The spirit realm that is fought alone, and the tries that it shares with the races: they come back with time, or are bought.
#include "sandbox/copies/copy_kind.h"
#include "sandbox/kept.h"

namespace sandbox {

class SpiritRealm : public CopyKind {
 public:
  explicit SpiritRealm(World& theWorld);
  bool takeTry(Player& player);  // false: refused

 private:
  struct Tries {
    int used = 0;
    int nextAt = 0;  // s, when one comes back
    void fields(auto& io) { io(used, nextAt); }
  };
  Tries& triesOf(const Player& player);
  void buy(Player& player);
  void everySecond() override;
  bool admit(Player& player, const CopyMissionTemplateInfo&) override { return takeTry(player); }
  void describe(Player& player, CopyEnterCount& message) override;
  Goods reward(Run& run, Player& player) override;

  PerHero<Tries> tries_{world, "spiritRealm"};
};

}  // namespace sandbox
