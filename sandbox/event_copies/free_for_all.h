#pragma once
// A scheduled dungeon in which everybody fights everybody, also a few bots. The temporary skills that players get there deal no damage.
#include "sandbox/copies/timed_copy.h"

namespace sandbox {

class FreeForAll : public TimedCopy {
 public:
  using TimedCopy::TimedCopy;

 protected:
  enum Buff : int { rooted = 12101, shielded, lucky };
  static constexpr int64_t BOT_REVENGE_DELAY_MS = 5000;

  MapPoint arrivalPlace(Run& run, Player& player) override;
  void addBots(Run& run, int count, MapPoint place);
  std::vector<Player*> botsIn(Run& run);
  void walkTo(Player& rival, MapPoint place);  // does nothing while the rival is rooted

  void showCast(Player& caster, Player& target, int skillId, std::optional<MapPoint> thrownTo = {});
  void addBuff(Buff buff, Player& player, int seconds);
  void removeBuff(Buff buff, Player& player);
  bool hasBuff(Buff buff, const Player& player) const { return buffs_.contains({player.id, buff}); }
  void castBack(const Player& rival, const Player& culprit, int skillId);  // after a while, if the rival is a bot

 private:
  void stopPlayer(Player& player);
  std::map<std::pair<int64_t, Buff>, int64_t> buffs_;  // by hero id and buff: time in ms when it ends
};

}  // namespace sandbox
