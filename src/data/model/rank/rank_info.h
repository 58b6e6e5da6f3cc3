// The pages of the leaderboards that have arrived. They are forgotten at every full hour.
#pragma once
#include <map>

#include "core/event.h"
#include "data/model/model.h"
#include "protocol/rank.h"

class RankInfo : public EventDispatcher {
 public:
  struct Board {
    int ownRank = 0, pages = 0;
    std::map<int, RankItemInfo> entries;  // by rank
  };

  RankInfo();
  void initRankInfo(const RankInfoRecord& message);  // raises rankInfo_update
  const Board* board(int kind) const;                // none: it has to be asked for
  const RankItemInfo* entry(int kind, int rank) const;
  void clearAllData() { rankList_.clear(); }

 private:
  std::map<int, Board> rankList_;
};

namespace models {
extern Model<RankInfo> rankInfo;
}
