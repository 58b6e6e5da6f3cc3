#pragma once
// A ranking of one day, in which the strongest bots take part. It closes at 23:50, when the prizes are mailed. Until midnight it shows the
// final standings, and whatever is added counts for the next day.
#include "protocol/cross_rank.h"
#include "sandbox/saved_data.h"

namespace sandbox {

class DayRanking {
 public:
  struct Options {
    CrossRank::Type type;
    std::string storedAs, title;  // name under which the ranking is saved, and its name in the prize letter
    size_t botCount;
    int maxBotSteps, valuePerStep;  // a bot's value is `valuePerStep` times a number up to `maxBotSteps`
  };
  DayRanking(World& world, Options options) : world_(world), options_(std::move(options)) {}

  void add(int64_t heroId, int64_t value);
  void sendPage(Player& player, const CrossRankRequest& request);
  void closeDay();  // closes the ranking if its day is over

 private:
  struct Day {
    int day = 0;
    std::map<int64_t, int> values;  // by hero id
    void fields(auto& io) { io(day, values); }
  };

  std::vector<std::pair<int64_t, int>> standings(Day day);  // hero id and value, best first
  void mailPrizes();

  World& world_;
  Options options_;
  PerWorld<Day> runningDay_{world_, options_.storedAs}, closedDay_{world_, options_.storedAs + "Closed"};
};

}  // namespace sandbox
