#pragma once
// The thirteen leaderboards, computed from the current state of all heroes and bots.

#include <functional>

#include "protocol/rank.h"
#include "sandbox/topic.h"

namespace sandbox {

class Leaderboards : public Topic {
 public:
  explicit Leaderboards(World& theWorld);
  std::vector<RankItemInfo> board(int kind);  // the first fifty, the best first

  // Set by the topics that know; until then those boards are empty.
  std::function<std::vector<RankItemInfo>()> guilds;  // in any order, without places
  std::function<int(const Hero&)> arenaPlace;         // 0: none

 private:
  void tellPage(Player& player, const RankInfoRequest& request);
  std::optional<RankItemInfo> entryOf(const Hero& hero, int kind);  // none: he has nothing to rank
};

}  // namespace sandbox
