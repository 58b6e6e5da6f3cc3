#pragma once
// The ranked duel, one against one. The player's score determines one of 25 grades.

#include "data/model/model.h"
#include "protocol/duel.h"

class Game;

class ZhanXianInfo : public ZxInfo {  // dispatches its events on the bus
 public:
  static constexpr int PAGE_SIZE = 25;
  std::vector<ZhanXianRankItemInfo> rank;  // the latest page from the server
  int totalPage = 1;
  ZxQuitInfo lastFight;

  bool canGetReward() const { return hasAward > 0 && fights >= FIGHTS_PER_AWARD; }
  void setSelfInfo(const ZxInfo& message);
  void initRank(const ZxRank& message);
  void setResultData(const ZxQuitInfo& message);
  void clearAllData() { *this = {}; }
};

namespace models {
extern Model<ZhanXianInfo> zhanXianInfo;
}

std::string gradeName(int grade);  // empty if the table has no such grade
void addDuel(Game& game);
