#pragma once
// State of the treasure hunt, in which the player opens cards layer by layer: the current layer, the open cards, and what is behind them.
#include <map>

#include "core/event.h"
#include "data/model/model.h"
#include "protocol/treasure_hunt.h"

class FindTreasureInfo : public EventDispatcher {
 public:
  static constexpr int LAYER_COUNT = 10, CARDS_PER_LAYER = 16, OPENINGS_PER_LAYER = 6;
  static constexpr int OPENING_PRICE = 10, SWEEP_PRICE = 2;  // in gold per card

  int layer = 1, hard = 1;
  int openCardNum = 10;  // left on this layer, according to the latest message of the server
  std::vector<int> openCardList;
  std::map<int, CopyFindtreasureInfo::Card> treasureInfoList;  // by card number

  bool isOpen(int cardNumber) const;
  const CopyFindtreasureInfo::Card* findTreasure(int cardNumber) const;  // nullptr if the card is closed or not known yet
  void rememberRequest(int cardNumber);                                  // the server was asked to open this card
  bool isNextFree() const;           // whether the next opening is free, counting requests that are not answered yet
  int remainTimes() const;           // openings left on this layer
  int countUnfinishedCards() const;  // number of open cards whose content the player has not dealt with yet

  void setTreasures(const CopyFindtreasureInfo& message);
  void setOpenCards(const CopyFindtreasureOpencard& message);
  void clearAllData() { *this = {}; }

 private:
  bool hasOpeningCount_ = false;            // whether openCardNum has arrived from the server
  bool isUntouched_ = false;                // no card has been opened, so the first opening is free even before openCardNum arrives
  std::map<int, int64_t> requestTimeouts_;  // by number of the requested card: time in ms until which an answer may arrive
};

namespace models {
extern Model<FindTreasureInfo> findTreasureInfo;
}
