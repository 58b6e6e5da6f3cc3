#pragma once
// The treasure hunt: the layer that the player has reached, the cards that are open and what lies behind them.
#include <map>

#include "core/event.h"
#include "data/model/model.h"
#include "protocol/copy_kinds.h"

class FindTreasureInfo : public EventDispatcher {
 public:
  static constexpr int LAYERS = 10, CARDS = 16, OPENINGS = 6;  // the last two on each layer
  static constexpr int OPENING_PRICE = 10, SWEEP_PRICE = 2;    // gold, for a card

  int layer = 1, hard = 1;
  int openCardNum = 10;  // that may still be opened for free, when the server last said so
  std::vector<int> openCardList;
  std::map<int, CopyFindtreasureInfo::Card> treasureInfoList;  // by position

  bool isOpen(int index) const;
  const CopyFindtreasureInfo::Card* behind(int index) const;  // none: the card is not open, or it is not known yet
  void asked(int index);                                      // to open this card
  bool nextIsFree() const;                                    // also after those that were asked for
  int remainTimes() const;                                    // openings that are left on this layer
  int uncleared() const;                                      // open cards that wait for the player

  void setTreasures(const CopyFindtreasureInfo& message);
  void setOpenCards(const CopyFindtreasureOpencard& message);
  void clearAllData() { *this = {}; }

 private:
  bool told_ = false;             // by the server: before that nobody knows how many are free,
  bool untouched_ = false;        // but the first one is
  std::map<int, int64_t> asked_;  // by position: until when an answer may come, in ms
};

namespace models {
extern Model<FindTreasureInfo> findTreasureInfo;
}
