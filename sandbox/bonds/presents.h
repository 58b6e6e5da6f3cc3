#pragma once
// Presents of flowers and fireworks, which raise the receiver's charm or popularity and count in a daily ranking. Bots return each present.
#include "protocol/bonds.h"
#include "sandbox/ranks/day_ranking.h"

namespace sandbox {

class Presents : public Topic {
 public:
  explicit Presents(World& theWorld);

 private:
  struct Totals {
    std::map<int, int> byRanking;
    void fields(auto& io) { io(byRanking); }
  };
  // Both rankings in one record, as older versions stored them.
  struct Day {
    int day = 0;
    std::map<int, std::map<int64_t, int>> byRanking;  // points by ranking and hero id
    void fields(auto& io) { io(day, byRanking); }
  };
  void opened() override;
  void loggedIn(Player& player) override;
  void newDay(Player& player) override { showSeason(player); }
  void everySecond() override { flowers_.closeDay(), fireworks_.closeDay(); }

  void buy(Player& player, const PresentRequest& request, int ranking);
  void hand(int64_t from, int64_t to, int goodsId, int ranking, int worth);
  void showSeason(Player& player);
  void showTotal(Player& player, int ranking);
  DayRanking& rankingOf(int type) { return type == CrossRank::flowers ? flowers_ : fireworks_; }

  PerHero<Totals> totals_{world, "presents"};
  DayRanking flowers_{world, {CrossRank::flowers, "flowerRank", "鲜花榜", 16, 90, 10}};
  DayRanking fireworks_{world, {CrossRank::fireworks, "fireworkRank", "烟花榜", 16, 90, 10}};
  PerWorld<Day> both_{world, "presentRanks"};
};

}  // namespace sandbox
