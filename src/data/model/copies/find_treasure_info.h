#pragma once
// The treasure hunt: the layer that the player has reached, the cards that are open and what lies behind them.
#include <map>

#include "core/event.h"
#include "data/model/model.h"
#include "protocol/copy_kinds.h"

class FindTreasureInfo : public EventDispatcher {
 public:
  static constexpr int CARDS_A_LAYER = 10;

  int layer = 1, hard = 1;
  int openCardNum = CARDS_A_LAYER;  // that may still be opened
  std::vector<int> openCardList;
  std::map<int, CopyFindtreasureInfo::Card> treasureInfoList;  // by position

  void setTreasures(const CopyFindtreasureInfo& message);
  void setOpenCards(const CopyFindtreasureOpencard& message);
  void clearAllData() { *this = {}; }
};

namespace models {
extern Model<FindTreasureInfo> findTreasureInfo;
}
