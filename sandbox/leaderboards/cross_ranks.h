#pragma once
// The daily rankings across all servers. This class keeps the ranking by gold bought; other server features supply the other rankings.

#include <functional>

#include "sandbox/leaderboards/day_ranking.h"

namespace sandbox {

class CrossRanks : public Feature {
 public:
  using Answer = std::function<void(Player&, const CrossRankRequest&)>;

  explicit CrossRanks(World& theWorld);
  void setAnswer(int type, Answer answer) { answers_[type] = std::move(answer); }

 private:
  void sendEvent(Player& player);
  void onLogin(Player& player) override { sendEvent(player); }
  void onNewDay(Player& player) override { sendEvent(player); }
  void onLevelUp(Player& player, int previousLevel) override;
  void onDeed(Player& player, const Deed& deed) override;
  void onSecond() override { recharges_.closeDay(); }

  std::map<int, Answer> answers_;
  DayRanking recharges_{
      world,
      {.type = CrossRank::recharge, .storedAs = "rechargeRank", .title = "充值榜", .botCount = 12, .maxBotSteps = 50, .valuePerStep = 60}};
};

}  // namespace sandbox
