#pragma once
// The thirteen leaderboards, computed from the current state of all heroes and bots.

#include <functional>

#include "protocol/leaderboards.h"
#include "sandbox/feature.h"

namespace sandbox {

class Leaderboards : public Feature {
 public:
  explicit Leaderboards(World& theWorld);
  std::vector<RankItemInfo> rankedEntries(RankKind kind);  // the best fifty, best first

  // Set by the server features that have this data. Until then, the boards that need it are empty.
  std::function<std::vector<RankItemInfo>()> guildEntries;  // in any order, without ranks
  std::function<int(const Hero&)> arenaPlace;               // the hero's rank in the arena; 0 = not ranked

 private:
  void sendPage(Player& player, const RankInfoRequest& request);
  std::optional<RankItemInfo> entryOf(const Hero& hero, RankKind kind);  // nullopt if the hero has nothing to rank
};

}  // namespace sandbox
