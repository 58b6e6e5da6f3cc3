#pragma once
// Matchmaking: a search takes a few seconds, and who searches at the same time meets. The folk take the places that are left.
#include "sandbox/kept.h"

namespace sandbox {

class Searches {
 public:
  // Gets him whose time is over, then all others on his server who search this copy, the longest first. Whom it brings into none
  // searches on, except the first.
  using Found = std::function<void(const std::vector<Player*>&)>;

  explicit Searches(World& theWorld) : world_(theWorld) {}
  void begin(Player& player, int copyId, const Found& found, int64_t ms = 4000);  // who has fallen is found when he has risen
  void end(Player& player);
  bool isFree(const Player& player);  // on a map, alive, and in no copy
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
