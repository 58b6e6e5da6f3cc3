#pragma once
// The ranked duel: one against one, for a score that gives one of 25 grades.

#include "data/model/model.h"
#include "protocol/duel.h"

class Game;

class ZhanXianInfo : public ZxInfo {  // raises its events on the bus
 public:
  static constexpr int PAGE_SIZE = 25;
  std::vector<ZhanXianRankItemInfo> rank;  // the page that came last
  int totalPage = 1;
  ZxQuitInfo lastFight;

  bool canGetReward() const { return awardWaits > 0 && fights >= FIGHTS_FOR_THE_AWARD; }
  void setSelfInfo(const ZxInfo& message);
  void initRank(const ZxRank& message);
  void setResultData(const ZxQuitInfo& message);
  void clearAllData() { *this = {}; }
};

namespace models {
extern Model<ZhanXianInfo> zhanXianInfo;
}

std::string gradeName(int grade);  // "" without a row
void addDuel(Game& game);
