#pragma once
// Matchmaking: a search takes a few seconds, and who searches at the same time meets. The folk take the places that are left.
#include "sandbox/world.h"

namespace sandbox {

class Searches {
 public:
  // Gets him whose time is over, then all others on his server who search this copy, the longest first. Whom it brings into none
  // searches on, except the first.
  using Found = std::function<void(const std::vector<Player*>&)>;

  explicit Searches(World& theWorld) : world_(theWorld) {}
  void begin(Player& player, int copyId, const Found& found, int64_t ms = 4000);  // who has fallen is found when he has risen
  void end(const Player& player);                                                 // also when he logs out
  bool isFree(const Player& player);                                              // on a map, alive, and in no copy
  bool isSearching(const Player& player) const;

 private:
  struct Search {
    int number = 0, copyId = 0;
    int64_t heroId = 0;
  };
  bool isInCopy(const Player& player);
  void over(int number, const Found& found, int64_t ms);

  World& world_;
  std::vector<Search> all_;
  int last_ = 0;
};

}  // namespace sandbox
