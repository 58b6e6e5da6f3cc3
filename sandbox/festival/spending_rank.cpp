// The festival's daily ranking by gold spent.
#include "sandbox/festival/festival.h"
#include "sandbox/leaderboards/cross_ranks.h"

namespace sandbox {

// Adds up what heroes spend while their own festival runs, and answers requests for this ranking
// in place of CrossRanks, where it registers itself.
class SpendingRank : public Feature {
 public:
  explicit SpendingRank(World& theWorld) : Feature(theWorld) {
    world.feature<CrossRanks>().setAnswer(CrossRank::spending,
                                          [this](Player& player, auto& request) { ranking_.sendPage(player, request); });
  }

 private:
  void onMoneyChanged(Player& player, int moneyId, int change) override {
    // Spending arrives as a negative change, so -50 adds 50 to the ranking, and income is ignored.
    // The value is widened before its sign is changed, because the lowest int has no positive
    // counterpart.
    if (moneyId == CategoryType::goldItem && change < 0 && festivalDay(world, player.hero) > 0) ranking_.add(player.id, -int64_t{change});
  }
  void onSecond() override { ranking_.closeDay(); }

  DayRanking ranking_{world,
                      {.type = CrossRank::spending,
                       .storedAs = "spendingRank",
                       .title = "消费排行",
                       .botCount = 12,
                       .maxBotSteps = 50,
                       .valuePerStep = 60}};
};

void Features::addSpendingRank(World& world) { world.feature<SpendingRank>(); }

}  // namespace sandbox
