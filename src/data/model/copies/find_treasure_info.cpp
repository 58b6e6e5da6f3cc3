/*
 * Combines two server messages about the treasure hunt: one says what is behind the cards, the
 * other which card numbers are open. Queries join the two by card number, so content is handed out
 * only for a card that is in both. Requests without an answer are kept with a deadline, and
 * isNextFree counts them as used openings.
 */
#include "data/model/copies/find_treasure_info.h"

#include <algorithm>

#include "core/events/treasure_hunt.h"
#include "engine/app/app.h"
#include "engine/base/find.h"

Model<FindTreasureInfo> models::findTreasureInfo;

void FindTreasureInfo::setTreasures(const CopyFindtreasureInfo& message) {
  treasureInfoList.clear();
  for (auto& card : message.cards) treasureInfoList[card.position] = card;
  // A full list of 16 says nothing about which cards are open, so its isDone marks decide. An
  // empty list counts as untouched, a list of 3 does not.
  bool namesClosedCards = treasureInfoList.size() == CARDS_PER_LAYER;
  isUntouched_ = treasureInfoList.empty() || (namesClosedCards && std::ranges::none_of(message.cards, &CopyFindtreasureInfo::Card::isDone));
  dispatch(GlobalEventType::findTreasureInfo_update);
}

void FindTreasureInfo::setOpenCards(const CopyFindtreasureOpencard& message) {
  hasOpeningCount_ = true;
  // Requests are stored by card number without a layer, so old ones would be mistaken for cards of
  // the new layer. The comparison must come before layer is overwritten.
  if (message.layer != layer) requestTimeouts_.clear();
  layer = message.layer;
  hard = message.hard;
  openCardList = message.cards;
  openCardNum = message.openCardNum;
  // Removes the requests whose cards are now open. This cannot wait, because at midnight all cards are closed again.
  std::erase_if(requestTimeouts_, [this](auto& card) { return isOpen(card.first); });
  dispatch(GlobalEventType::findTreasureOpenCard_update);
}

bool FindTreasureInfo::isOpen(int cardNumber) const { return contains(openCardList, cardNumber); }

const CopyFindtreasureInfo::Card* FindTreasureInfo::findTreasure(int cardNumber) const {
  return isOpen(cardNumber) ? findIn(treasureInfoList, cardNumber) : nullptr;
}

void FindTreasureInfo::rememberRequest(int cardNumber) {
  constexpr int64_t ANSWER_TIMEOUT_MS = 30'000;  // a broken connection would have been closed by then
  requestTimeouts_[cardNumber] = timeMs() + ANSWER_TIMEOUT_MS;
}

bool FindTreasureInfo::isNextFree() const {
  // Until the count arrives, isUntouched_ stands in for it as 1 or 0. With openCardNum 2, one
  // pending request leaves a free opening (2 > 1), two do not.
  int freeCount = hasOpeningCount_ ? openCardNum : isUntouched_;
  return freeCount > std::ranges::count_if(requestTimeouts_, [](auto& card) { return timeMs() < card.second; });
}

int FindTreasureInfo::remainTimes() const {
  return OPENINGS_PER_LAYER - static_cast<int>(std::ranges::count_if(treasureInfoList, [this](auto& card) { return isOpen(card.first); }));
}

int FindTreasureInfo::countUnfinishedCards() const {
  return static_cast<int>(
      std::ranges::count_if(treasureInfoList, [this](auto& card) { return isOpen(card.first) && !card.second.isDone; }));
}
