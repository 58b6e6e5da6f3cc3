#include "data/model/copies/find_treasure_info.h"

#include <algorithm>

#include "core/events/copy.h"
#include "engine/app/app.h"

Model<FindTreasureInfo> models::findTreasureInfo;

void FindTreasureInfo::setTreasures(const CopyFindtreasureInfo& message) {
  treasureInfoList.clear();
  for (auto& card : message.cards) treasureInfoList[card.position] = card;
  bool namesClosedCards = treasureInfoList.size() == CARDS;
  untouched_ = treasureInfoList.empty() || (namesClosedCards && std::ranges::none_of(message.cards, &CopyFindtreasureInfo::Card::isDone));
  dispatch(GlobalEventType::findTreasureInfo_update);
}

void FindTreasureInfo::setOpenCards(const CopyFindtreasureOpencard& message) {
  told_ = true;
  if (message.layer != layer) asked_.clear();
  layer = message.layer;
  hard = message.hard;
  openCardList = message.cards;
  openCardNum = message.openCardNum;
  // Removes the requests whose cards are now open. This cannot wait, because at midnight all cards are closed again.
  std::erase_if(asked_, [this](auto& card) { return isOpen(card.first); });
  dispatch(GlobalEventType::findTreasureOpenCard_update);
}

bool FindTreasureInfo::isOpen(int index) const { return std::ranges::count(openCardList, index) > 0; }

const CopyFindtreasureInfo::Card* FindTreasureInfo::behind(int index) const {
  auto found = treasureInfoList.find(index);
  return found != treasureInfoList.end() && isOpen(index) ? &found->second : nullptr;
}

void FindTreasureInfo::asked(int index) {
  // Milliseconds after which an unanswered request counts as refused. A broken connection would have been closed by then.
  constexpr int64_t PATIENCE = 30'000;
  asked_[index] = timeMs() + PATIENCE;
}

bool FindTreasureInfo::nextIsFree() const {
  int free = told_ ? openCardNum : untouched_;
  return free > std::ranges::count_if(asked_, [](auto& card) { return timeMs() < card.second; });
}

int FindTreasureInfo::remainTimes() const {
  return OPENINGS - static_cast<int>(std::ranges::count_if(treasureInfoList, [this](auto& card) { return isOpen(card.first); }));
}

int FindTreasureInfo::uncleared() const {
  return static_cast<int>(
      std::ranges::count_if(treasureInfoList, [this](auto& card) { return isOpen(card.first) && !card.second.isDone; }));
}
