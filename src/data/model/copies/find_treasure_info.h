#pragma once
// State of the treasure hunt, in which the player opens cards layer by layer: the current layer, the open cards, and what is behind them.
#include <map>

#include "core/event.h"
#include "data/model/model.h"
#include "protocol/copy_kinds.h"

class FindTreasureInfo : public EventDispatcher {
 public:
  static constexpr int LAYERS = 10, CARDS = 16, OPENINGS = 6;  // cards and openings are per layer
  static constexpr int OPENING_PRICE = 10, SWEEP_PRICE = 2;    // in gold per card

  int layer = 1, hard = 1;
  int openCardNum = 10;  // free openings left, according to the latest message of the server
  std::vector<int> openCardList;
  std::map<int, CopyFindtreasureInfo::Card> treasureInfoList;  // by position

  bool isOpen(int index) const;
  const CopyFindtreasureInfo::Card* behind(int index) const;  // the treasure behind a card; nullptr if the card is closed or not known yet
  void asked(int index);                                      // records that the server was asked to open this card
  bool nextIsFree() const;  // whether the next opening is free, counting requests that are not answered yet
  int remainTimes() const;  // openings left on this layer
  int uncleared() const;    // number of open cards whose content the player has not dealt with yet

  void setTreasures(const CopyFindtreasureInfo& message);
  void setOpenCards(const CopyFindtreasureOpencard& message);
  void clearAllData() { *this = {}; }

 private:
  bool told_ = false;             // whether openCardNum has arrived from the server
  bool untouched_ = false;        // no card has been opened, so the first opening is free even before openCardNum arrives
  std::map<int, int64_t> asked_;  // by position of the requested card: time in ms until which an answer may arrive
};

namespace models {
extern Model<FindTreasureInfo> findTreasureInfo;
}
