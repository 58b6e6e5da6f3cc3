#pragma once
// The cross-server contest: a weekly ranking, and fights in which everybody fights everybody.

#include "data/model/copies/copy_info_base.h"
#include "data/model/model.h"
#include "protocol/contest.h"

class Game;

class StarcraftInfo : public EventDispatcher {
 public:
  StarcraftRankPage page;      // the latest page from the server
  StarcraftMatching matching;  // the latest answer to a search for a fight
  void clearAllData() {
    page = {};
    matching = {};
  }
};

class StarcraftCopyInfo : public CopyInfoBase {
 public:
  int time = 0;                             // seconds left of the fight
  int timeDown = 0;                         // seconds until the fight begins
  std::vector<StarcraftItemInfo> infoList;  // best first
  void setInfo(const StarcraftInfoRecord& message);
  void entered() override { infoList.clear(); }
  void clearAllData() { infoList.clear(); }
};

namespace models {
extern Model<StarcraftInfo> starcraftInfo;
extern Model<StarcraftCopyInfo> starcraftCopyInfo;
}  // namespace models

void addContest(Game& game);
