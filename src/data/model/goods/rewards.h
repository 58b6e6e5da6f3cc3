#pragma once
// Items with their counts, from any of the forms in which tables and messages list them.
#include <cstdint>
#include <vector>

#include "core/goods_count.h"
#include "data/static/hero/property_info.h"

struct Reward {
  int goodsId = 0;
  int64_t count = 1;
  int strengthLevel = 0, stage = 0;
};

class Rewards : public std::vector<Reward> {
 public:
  using Lists = std::vector<std::vector<int64_t>>;
  using vector::vector;

  // These convert by themselves.
  Rewards(const Lists& entries);  // {goods id, count}; more numbers are not looked at
  Rewards(const std::vector<GoodsEntry>& entries);
  Rewards(const std::vector<GoodsCount>& entries);

  static Rewards forged(const Lists& entries);                // {goods id, count, strength level, stage}
  static Rewards ofCareer(const Lists& entries, int career);  // {goods id, count, career or 0, strength level, stage}

  Rewards glance(size_t most) const;  // the first so many, without their counts
};
