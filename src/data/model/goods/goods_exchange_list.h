#pragma once
#include <cstdint>
#include <map>

#include "core/event.h"
#include "data/model/model.h"

struct GoodsExchangeListRecord;

// The exchanges of goods that the player has used up today. Asks the server again every hour.
class GoodsExchangeList : public EventDispatcher {
 public:
  GoodsExchangeList();
  void apply(const GoodsExchangeListRecord& record);  // may name only what has changed
  bool hasItemData(int id) const;                     // used up today
  void clearAllData() { list_.clear(); }

 private:
  void refresh();
  std::map<int, int64_t> list_;  // the day on which it was told
};

namespace models {
extern Model<GoodsExchangeList> goodsExchangeList;
}
