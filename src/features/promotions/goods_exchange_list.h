#pragma once
#include <cstdint>
#include <map>

#include "core/event.h"
#include "core/server_time.h"
#include "data/model/model.h"

struct GoodsExchangeListRecord;

// The item exchanges that the player has used up today. Requests the list from the server again every hour.
class GoodsExchangeList : public EventDispatcher {
 public:
  GoodsExchangeList();
  void apply(const GoodsExchangeListRecord& record);  // the record may contain only the changes
  bool hasItemData(int id) const;                     // whether the exchange is used up today
  void clearAllData() { list_.clear(); }

 private:
  void refresh();
  std::map<int, ServerTime> list_;  // by exchange id: the midnight before the exchange was used up
};

namespace models {
extern Model<GoodsExchangeList> goodsExchangeList;
}
