#pragma once
// A list of items with their counts. It can be made from all forms in which tables and messages list rewards.
#include <cstdint>
#include <vector>

#include "core/goods_count.h"
#include "data/static/table/columns.h"

struct Reward {
  int templateId = 0;
  int64_t count = 1;
  int strengthLevel = 0, stage = 0;
};

class Rewards : public std::vector<Reward> {
 public:
  using Lists = NumberLists;
  using vector::vector;

  // Implicit conversions.
  Rewards(const Lists& entries);  // {template id, count}; further numbers are ignored
  Rewards(const std::vector<GoodsEntry>& entries);
  Rewards(const std::vector<GoodsCount>& entries);

  static Rewards forged(const Lists& entries);                // {template id, count, strengthening level, stage}
  static Rewards ofCareer(const Lists& entries, int career);  // {template id, count, career or 0 for all, strengthening level, stage}

  Rewards glance(size_t maxRewards) const;  // the first rewards, without their counts
};
