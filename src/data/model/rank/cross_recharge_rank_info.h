#pragma once
// The latest data of the rankings across servers. Each ranking dispatches its own event.
#include <map>

#include "core/event.h"
#include "data/model/model.h"
#include "protocol/cross_rank.h"

class CrossRechargeRankInfo : public EventDispatcher {
 public:
  int type = 0, MyRank = 0, selfValue = 0, totalPage = 0;  // from the latest reply
  std::map<int, int> rechargeValueList, consumeRankList;   // by rank
  std::map<int, CrossRank::Entry> flowerRankInfoList, yanhuaRankInfoList;

  void updateInfo(const CrossRank& reply);
  void clearAllData();
};

namespace models {
extern Model<CrossRechargeRankInfo> crossRechargeRankInfo;
}
