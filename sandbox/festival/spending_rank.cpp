// The festival's daily ranking by gold spent.
#include "sandbox/festival/festival.h"
#include "sandbox/ranks/cross_ranks.h"

namespace sandbox {

class SpendingRank : public Topic {
 public:
  explicit SpendingRank(World& theWorld) : Topic(theWorld) {
    world.topic<CrossRanks>().supply(CrossRank::spending, [this](Player& player, auto& request) { ranking_.show(player, request); });
  }

 private:
  void moneyChanged(Player& player, int moneyId, int change) override {
    if (moneyId == CategoryType::goldItem && change < 0 && festivalDay(world, player.hero) > 0) ranking_.add(player.id, -int64_t{change});
  }
  void everySecond() override { ranking_.closeDay(); }

  DayRanking ranking_{world, {CrossRank::spending, "spendingRank", "消费排行", 12, 50, 60}};
};

template class Listed<SpendingRank>;

}  // namespace sandbox
