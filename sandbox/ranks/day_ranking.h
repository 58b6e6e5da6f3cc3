#pragma once
// A ranking of one day, in which the strongest bots take part. When it closes, at 23:50, the prizes are mailed. It shows its last standings
// until midnight; what comes in meanwhile counts for the next day.
#include "protocol/cross_rank.h"
#include "sandbox/kept.h"

namespace sandbox {

class DayRanking {
 public:
  struct Kind {
    int type;                   // of CrossRank
    std::string keptAs, title;  // in the store, and in the letter
    size_t folk;                // how many of them take part
    int most, worth;            // of what each of them brings along, and what one is worth
  };
  DayRanking(World& world, Kind kind) : world_(world), kind_(std::move(kind)) {}

  void add(int64_t heroId, int64_t value);
  void show(Player& player, const CrossRankRequest& request);
  void closeDay();  // if it is over

 private:
  struct Day {
    int day = 0;
    std::map<int64_t, int> values;  // by hero
    void fields(auto& io) { io(day, values); }
  };

  std::vector<std::pair<int64_t, int>> standings(Day day);  // heroes and their values, the best first
  void payOut();

  World& world_;
  Kind kind_;
  PerWorld<Day> today_{world_, kind_.keptAs}, closed_{world_, kind_.keptAs + "Closed"};
};

}  // namespace sandbox
