// The leaderboards. Those of level and combat power are known here; a topic that knows another one supplies it.
#pragma once
#include "protocol/rank.h"
#include "sandbox/topic.h"

namespace sandbox {

class Boards : public Topic {
 public:
  using Entries = std::vector<RankItemInfo>;

  explicit Boards(World& theWorld);
  void supply(int kind, std::function<Entries()> bestFirst) { boards_[kind] = std::move(bestFirst); }
  Entries of(int kind);  // numbered from 1
  Entries heroesBy(int RankItemInfo::*value);

 private:
  void tellPage(Player& player, const RankInfoRequest& request);

  std::map<int, std::function<Entries()>> boards_;
};

}  // namespace sandbox
