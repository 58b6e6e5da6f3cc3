#pragma once
// A scheduled free-for-all dungeon in which a few bots take part. The temporary skills that players get there deal no damage.
#include "sandbox/copies/timed_copy.h"

namespace sandbox {

class Contest : public TimedCopy {
 public:
  using TimedCopy::TimedCopy;

 protected:
  enum Buff : int { held = 12101, shielded, lucky };
  static constexpr int64_t RIVAL_ANSWERS_AFTER = 5000;  // ms

  MapPoint arrival(Run& run, Player& player) override;
  void bringRivals(Run& run, int count, MapPoint place);
  std::vector<Player*> rivals(Run& run);
  void sendTo(Player& rival, MapPoint place);  // does nothing while the rival is held

  void showCast(Player& by, Player& target, int skillId, std::optional<MapPoint> thrownTo = {});
  void lay(Buff buff, Player& player, int seconds);
  void lift(Buff buff, Player& player);
  bool bears(Buff buff, const Player& player) const { return buffs_.contains({player.id, buff}); }
  void payBack(const Player& rival, const Player& culprit, int skillId);  // if the rival is a bot, it casts the skill back after a while

 private:
  void standStill(Player& player);
  std::map<std::pair<int64_t, Buff>, int64_t> buffs_;  // by hero id and buff: time in ms when it ends
};

}  // namespace sandbox
