#pragma once
// Presents of flowers and fireworks, which raise the receiver's charm or popularity and count in a daily ranking. Bots return each present.
#include "protocol/bonds.h"
#include "sandbox/leaderboards/day_ranking.h"

namespace sandbox {

class Presents : public Feature {
 public:
  explicit Presents(World& theWorld);

 private:
  struct Totals {
    std::map<int, int> byRanking;
    void fields(auto& io) { io(byRanking); }
  };
  // Both rankings in one record, as older versions stored them.
  struct OldRankings {
    int day = 0;
    std::map<int, std::map<int64_t, int>> byRanking;  // points by ranking and hero id
    void fields(auto& io) { io(day, byRanking); }
  };
  void onWorldOpened() override;
  void onLogin(Player& player) override;
  void onNewDay(Player& player) override { sendDiscounts(player); }
  void onSecond() override {
    flowers_.closeDay();
    fireworks_.closeDay();
  }

  void buy(Player& player, const PresentRequest& request, int ranking);
  void givePresent(int64_t giverId, int64_t receiverId, int templateId, int ranking, int points);
  void sendDiscounts(Player& player);
  void sendTotal(Player& player, int ranking);
  DayRanking& rankingOf(int ranking) { return ranking == CrossRank::flowers ? flowers_ : fireworks_; }

  PerHero<Totals> totals_{world, "presents"};
  DayRanking flowers_{
      world,
      {.type = CrossRank::flowers, .storedAs = "flowerRank", .title = "鲜花榜", .botCount = 16, .maxBotSteps = 90, .valuePerStep = 10}};
  DayRanking fireworks_{
      world,
      {.type = CrossRank::fireworks, .storedAs = "fireworkRank", .title = "烟花榜", .botCount = 16, .maxBotSteps = 90, .valuePerStep = 10}};
  PerWorld<OldRankings> oldRankings_{world, "presentRanks"};
};

}  // namespace sandbox
