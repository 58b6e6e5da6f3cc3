// The leaderboard pages received so far. They are cleared at every full hour.
#pragma once
#include <map>

#include "core/event.h"
#include "data/model/model.h"
#include "protocol/leaderboards.h"

class RankInfo : public EventDispatcher {
 public:
  struct Board {
    int ownRank = 0, pages = 0;
    std::map<int, RankItemInfo> entries;  // by rank
  };

  RankInfo();
  void initRankInfo(const RankInfoRecord& message);  // dispatches the event rankInfo_update
  const Board* board(RankKind kind) const;           // nullptr if it has to be requested first
  const RankItemInfo* entry(RankKind kind, int rank) const;
  void clearAllData() { rankList_.clear(); }

 private:
  std::map<RankKind, Board> rankList_;
};

namespace models {
extern Model<RankInfo> rankInfo;
}
