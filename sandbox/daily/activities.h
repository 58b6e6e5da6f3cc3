#pragma once
// The daily activities. Each gives points when it was done often enough, and the points open five chests.
#include "protocol/daily.h"
#include "sandbox/gifts.h"

namespace sandbox {

class Activities : public Feature {
 public:
  explicit Activities(World& theWorld);
  void countActivity(Player& player, int activityId, int times = 1);  // called directly for activities that onDeed() does not count

 private:
  struct Progress {
    std::map<int, int> timesLeft;  // by activity id, for activities that were begun
    std::vector<int> claimedChests;
    int points = 0;
    void fields(auto& io) { io(timesLeft, claimedChests, points); }
  };

  void onDeed(Player& player, const Deed& deed) override;
  void onLogin(Player& player) override { sendState(player); }
  void onNewDay(Player& player) override;
  Progress& progressToday(Player& player);
  void openChest(Player& player, const BriskAwardRequest& request);
  void sendState(Player& player);

  PerDay<Progress> progress_{world, "activities"};
};

}  // namespace sandbox
