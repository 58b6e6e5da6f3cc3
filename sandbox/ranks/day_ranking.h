#pragma once
// A ranking of one day, in which the strongest bots take part. It closes at 23:50, when the prizes are mailed. Until midnight it shows the
// final standings, and whatever is added counts for the next day.
#include "protocol/cross_rank.h"
#include "sandbox/kept.h"

namespace sandbox {

class DayRanking {
 public:
  struct Kind {
    int type;                   // a CrossRank::Type
    std::string keptAs, title;  // name under which the ranking is saved, and its name in the prize letter
    size_t bots;                // number of bots that take part
    int most, worth;            // a bot's value is `worth` times a number up to `most`
  };
  DayRanking(World& world, Kind kind) : world_(world), kind_(std::move(kind)) {}

  void add(int64_t heroId, int64_t value);
  void show(Player& player, const CrossRankRequest& request);
  void closeDay();  // closes the ranking if its day is over

 private:
  struct Day {
    int day = 0;
    std::map<int64_t, int> values;  // by hero id
    void fields(auto& io) { io(day, values); }
  };

  std::vector<std::pair<int64_t, int>> standings(Day day);  // hero id and value, best first
  void payOut();

  World& world_;
  Kind kind_;
  PerWorld<Day> today_{world_, kind_.keptAs}, closed_{world_, kind_.keptAs + "Closed"};
};

}  // namespace sandbox
