#pragma once
// The daily activities. Each gives points when it was done often enough, and the points open five chests.
#include "protocol/daily.h"
#include "sandbox/gifts.h"

namespace sandbox {

class Activities : public Topic {
 public:
  explicit Activities(World& theWorld);
  void advance(Player& player, int activityId, int times = 1);  // called directly for activities that did() does not count

 private:
  struct Day {
    std::map<int, int> timesLeft;  // by activity id, for activities that were begun
    std::vector<int> chestsTaken;
    int points = 0;
    void fields(auto& io) { io(timesLeft, chestsTaken, points); }
  };

  void did(Player& player, const Deed& deed) override;
  void loggedIn(Player& player) override { tell(player); }
  void newDay(Player& player) override;
  Day& today(Player& player);
  void openChest(Player& player, const BriskAwardRequest& request);
  void tell(Player& player);

  PerDay<Day> days_{world, "activities"};
};

}  // namespace sandbox
