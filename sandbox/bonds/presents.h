#pragma once
// Flowers and fireworks, the charm and popularity that they give, and the daily rankings. Bots return every present.
#include "protocol/bonds.h"
#include "protocol/cross_rank.h"
#include "sandbox/kept.h"

namespace sandbox {

class Presents : public Topic {
 public:
  explicit Presents(World& theWorld);
  void showRank(Player& player, const CrossRankRequest& request);  // of flowers or fireworks

 private:
  struct Totals {
    std::map<int, int> byRanking;
    void fields(auto& io) { io(byRanking); }
  };
  struct Day {
    int day = 0;
    std::map<int, std::map<int64_t, int>> byRanking;  // and by hero
    void fields(auto& io) { io(day, byRanking); }
  };
  struct Entry {
    int64_t heroId;
    int value;
  };
  void loggedIn(Player& player) override;
  void newDay(Player& player) override { showSeason(player); }
  void everySecond() override;

  void buy(Player& player, const PresentRequest& request, int ranking);
  void hand(int64_t from, int64_t to, int goodsId, int ranking, int worth);
  void showSeason(Player& player);
  void showTotal(Player& player, int ranking);
  std::vector<Entry> standings(int ranking, Day day);
  void payOut(int ranking);

  PerHero<Totals> totals_{world, "presents"};
  PerWorld<Day> today_{world, "presentRanks"}, closed_{world, "presentRanksClosed"};  // the second is shown until midnight
};

}  // namespace sandbox
