#include "data/model/copies/find_treasure_info.h"

#include <algorithm>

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

bool FindTreasureInfo::isOpen(int index) const { return std::ranges::count(openCardList, index) > 0; }

const CopyFindtreasureInfo::Card* FindTreasureInfo::behind(int index) const {
  auto found = treasureInfoList.find(index);
  return found != treasureInfoList.end() && isOpen(index) ? &found->second : nullptr;
}

int FindTreasureInfo::remainTimes() const {
  return OPENINGS - static_cast<int>(std::ranges::count_if(treasureInfoList, [this](auto& card) { return isOpen(card.first); }));
}

int FindTreasureInfo::uncleared() const {
  return static_cast<int>(
      std::ranges::count_if(treasureInfoList, [this](auto& card) { return isOpen(card.first) && !card.second.isDone; }));
}
