#pragma once
#include <set>

#include "data/model/model.h"

struct PayInfo;

// The offers for real money that the player has bought before. The first purchase of each offer includes an extra gift.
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
