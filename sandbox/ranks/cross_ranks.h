#pragma once
// The daily rankings across all servers. This class keeps the ranking by gold bought; other server features supply the other rankings.

#include <functional>

#include "sandbox/ranks/day_ranking.h"

namespace sandbox {

class CrossRanks : public Topic {
 public:
  using Answer = std::function<void(Player&, const CrossRankRequest&)>;

  explicit CrossRanks(World& theWorld);
  void supply(int type, Answer answer) { answers_[type] = std::move(answer); }

 private:
  void loggedIn(Player& player) override;
  void newDay(Player& player) override { loggedIn(player); }
  void levelled(Player& player, int before) override;
  void did(Player& player, const Deed& deed) override;
  void everySecond() override { recharges_.closeDay(); }

  std::map<int, Answer> answers_;
  DayRanking recharges_{world, {CrossRank::recharge, "rechargeRank", "充值榜", 12, 50, 60}};
};

}  // namespace sandbox
