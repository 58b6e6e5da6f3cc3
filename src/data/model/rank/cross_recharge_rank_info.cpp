#include "data/model/rank/cross_recharge_rank_info.h"

#include "core/events/rank.h"

Model<CrossRechargeRankInfo> models::crossRechargeRankInfo;

void CrossRechargeRankInfo::updateInfo(const CrossRank& reply) {
  type = reply.type;
  MyRank = reply.myRank;
  selfValue = reply.selfValue;
  totalPage = reply.totalPage;
  consumeRankList.clear();
  for (auto& place : reply.places) {
    if (type == CrossRank::recharge) rechargeValueList[place.rank] = place.value;
    else if (type == CrossRank::flowers) flowerRankInfoList[place.rank] = place;
    else if (type == CrossRank::spending) consumeRankList[place.rank] = place.value;
    else if (type == CrossRank::fireworks) yanhuaRankInfoList[place.rank] = place;
  }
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
