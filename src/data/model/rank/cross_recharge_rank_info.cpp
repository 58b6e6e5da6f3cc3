/*
 * Stores the replies for four rankings, each in a map of its own. The type of a reply selects both
 * the map that takes its entries and the event sent afterwards, so the fields that all rankings
 * share must be read together with `type`.
 */
#include "data/model/rank/cross_recharge_rank_info.h"

#include "core/events/leaderboards.h"

Model<CrossRechargeRankInfo> models::crossRechargeRankInfo;

void CrossRechargeRankInfo::updateInfo(const CrossRank& reply) {
  type = reply.type;
  MyRank = reply.myRank;
  selfValue = reply.selfValue;
  totalPage = reply.totalPage;
  consumeRankList.clear();
  for (auto& entry : reply.entries) {
    // An entry overwrites the one stored for the same rank.
    if (type == CrossRank::recharge) rechargeValueList[entry.rank] = entry.value;
    else if (type == CrossRank::flowers) flowerRankInfoList[entry.rank] = entry;
    else if (type == CrossRank::spending) consumeRankList[entry.rank] = entry.value;
    else if (type == CrossRank::fireworks) yanhuaRankInfoList[entry.rank] = entry;
  }
  // Runs after all entries are stored. A type without a case dispatches nothing.
  switch (type) {
    case CrossRank::recharge: return dispatch(GlobalEventType::crossRecharge_infoUpdate);
    case CrossRank::flowers: return dispatch(GlobalEventType::flowerRank_infoUpdate);
    case CrossRank::spending: return dispatch(GlobalEventType::consumRank_infoUpdate);
    case CrossRank::fireworks: return dispatch(GlobalEventType::yanhuaRank_infoUpdate);
  }
}

void CrossRechargeRankInfo::clearAllData() {
  type = MyRank = selfValue = totalPage = 0;
  rechargeValueList.clear();
  consumeRankList.clear();
  flowerRankInfoList.clear();
  yanhuaRankInfoList.clear();
}
