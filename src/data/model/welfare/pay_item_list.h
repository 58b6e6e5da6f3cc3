#pragma once
#include <set>

#include "data/model/model.h"

struct PayInfo;

// Which of the things that cost money were bought before: the others still come with a gift.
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
