#pragma once
// Matchmaking for dungeons: players who search at the same time are matched after a few seconds. Bots fill the empty places.
#include "sandbox/kept.h"

namespace sandbox {

class Searches {
 public:
  // Called when the search of a player is over. The list contains this player, and then all others on the same server who search for the
  // same dungeon, the longest search first. The others go on searching, unless the callback brings them into a dungeon.
  using Found = std::function<void(const std::vector<Player*>&)>;

  explicit Searches(World& theWorld) : world_(theWorld) {}
  void begin(Player& player, int copyId, const Found& found, int64_t ms = 4000);  // a dead player is matched only after reviving
  void end(Player& player);
  bool isFree(const Player& player);  // on a map, alive, and in no dungeon
  bool isSearching(Player& player) const { return search_[player].number; }

 private:
  struct Search {
    int number = 0, copyId = 0;
  };
  bool isInCopy(const Player& player);
  void over(Player& player, const Found& found, int64_t ms);

  World& world_;
  PerVisit<Search> search_;
  int last_ = 0;
};

}  // namespace sandbox
