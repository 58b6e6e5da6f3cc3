#pragma once
// The rankings of a day across all servers. That of recharges is kept here; the others come from their own topics.

#include <functional>

#include "protocol/cross_rank.h"
#include "sandbox/kept.h"

namespace sandbox {

class CrossRanks : public Topic {
 public:
  using Answer = std::function<void(Player&, const CrossRankRequest&)>;

  explicit CrossRanks(World& theWorld);
  void supply(int type, Answer answer) { answers_[type] = std::move(answer); }

 private:
  struct Today {
    int day = 0;
    std::map<int64_t, int> recharged;  // gold by hero
    void fields(auto& io) { io(day, recharged); }
  };
  struct Standing {
    int64_t heroId;
    int gold;
  };

  std::vector<Standing> standings();  // the best first
  void showRecharges(Player& player, const CrossRankRequest& request);
  void payOut();

  void loggedIn(Player& player) override;
  void newDay(Player& player) override { loggedIn(player); }
  void did(Player& player, const Deed& deed) override;
  void everySecond() override;

  std::map<int, Answer> answers_;
  PerWorld<Today> today_{world, "rechargeRank"};
};

}  // namespace sandbox
