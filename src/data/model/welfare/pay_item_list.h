#pragma once
#include <set>

#include "data/model/model.h"

struct PayInfo;

// The purchases for real money that the player has made before. The first purchase of each includes an extra gift.
class PayItemList {
 public:
  void apply(const PayInfo& message);
  bool hasItem(int payId) const { return bought_.contains(payId); }
  void clearAllData() { bought_.clear(); }

 private:
  std::set<int> bought_;
};

namespace models {
extern Model<PayItemList> payItemList;
}
