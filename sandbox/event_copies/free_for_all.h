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

  void onEntering(Run& run, Player& player) override;
  void addBots(Run& run, int count, MapPoint place);
  std::vector<Player*> botsIn(Run& run);
  void walkTo(Player& rival, MapPoint place);  // does nothing while the rival is rooted

  void showCast(Player& caster, Player& target, int skillId, std::optional<MapPoint> thrownTo = {});
  void addBuff(Buff buff, Player& player, int seconds);
  void castBack(const Player& rival, const Player& culprit, int skillId);  // after a while, if the rival is a bot

 private:
  void stopPlayer(Player& player);
};

}  // namespace sandbox
