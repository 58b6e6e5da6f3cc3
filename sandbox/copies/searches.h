#pragma once
// Matchmaking for dungeons: players who search at the same time are matched after a few seconds. Bots fill the empty places.
#include "sandbox/saved_data.h"

namespace sandbox {

class Searches {
 public:
  // Called when the search of a player is over. The list contains this player, and then all others on the same server who search for the
  // same dungeon, the longest search first. The others go on searching, unless the callback brings them into a dungeon.
  using OnFound = std::function<void(const std::vector<Player*>&)>;

  static constexpr int64_t DURATION_MS = 4000, TEAM_DURATION_MS = 5000;

  explicit Searches(World& theWorld) : world_(theWorld) {}
  // A dead player is matched only after reviving.
  void start(Player& player, int copyId, const OnFound& onFound, int64_t durationMs = DURATION_MS);
  void stop(Player& player);
  bool isFree(const Player& player);  // on a map, alive, and in no dungeon
  bool isSearching(Player& player) const { return searches_[player].number; }

 private:
  struct Search {
    int number = 0, copyId = 0;
  };
  bool isInCopy(const Player& player);
  void finish(Player& player, const OnFound& onFound, int64_t durationMs);

  World& world_;
  PerVisit<Search> searches_;
  int lastNumber_ = 0;
};

}  // namespace sandbox
