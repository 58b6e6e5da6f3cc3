#pragma once
// State of the promotions for merged game servers and for the new year, as sent by the server.
#include <map>
#include <optional>
#include <vector>

#include "core/event.h"
#include "data/model/model.h"
#include "protocol/promotions.h"

class CombinedActiveInfo : public EventDispatcher, public CombinedActiveRecord {
 public:
  void infoReturn(const CombinedActiveRecord& record);
  void pickReturn(int slotNumber);
  void clearAllData() { static_cast<CombinedActiveRecord&>(*this) = {}; }
  bool canClaim(int kind) const;
};

class OperateInfo : public EventDispatcher {
 public:
  std::optional<int> handedInCount;                 // new year gifts, perhaps of all players
  int unconfirmedGifts = 0;                         // that the player has handed in
  double percent = 0;                               // percentage of the required new year gifts that was handed in, cut to two decimals
  std::map<int, NewYearWishInfo::Prize> awardList;  // prizes that the player can wish for, by position
  std::vector<NewYearWishInfo::Prize> wishList;

  void updatePercent(int count);  // `count`: new year gifts handed in
  void updateAwardList(const NewYearWishInfo& board);
  void clearAllData();
};

namespace models {
extern Model<CombinedActiveInfo> combinedActiveInfo;
extern Model<OperateInfo> operateInfo;
}  // namespace models
