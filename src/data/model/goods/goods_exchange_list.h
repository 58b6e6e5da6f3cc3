#pragma once
#include <map>

#include "core/event.h"
#include "data/model/model.h"

struct GoodsExchangeListRecord;

// How often the player made each exchange of goods. Asks the server again every hour.
class GoodsExchangeList : public EventDispatcher {
 public:
  GoodsExchangeList();
  void apply(const GoodsExchangeListRecord& record);             // may name only what has changed
  bool hasItemData(int id) const { return list_.contains(id); }  // an exchange that was made
  void clearAllData() { list_.clear(); }

 private:
  void refresh();
  std::map<int, int> list_;
};

namespace models {
extern Model<GoodsExchangeList> goodsExchangeList;
}
