#include "data/model/copies/find_treasure_info.h"

#include "core/events/copy.h"

Model<FindTreasureInfo> models::findTreasureInfo;

void FindTreasureInfo::setTreasures(const CopyFindtreasureInfo& message) {
  treasureInfoList.clear();
  for (auto& card : message.cards) treasureInfoList[card.position] = card;
  dispatch(GlobalEventType::findTreasureInfo_update);
}

void FindTreasureInfo::setOpenCards(const CopyFindtreasureOpencard& message) {
  layer = message.layer;
  hard = message.hard;
  openCardList = message.cards;
  openCardNum = message.openCardNum;
  dispatch(GlobalEventType::findTreasureOpenCard_update);
}
