#pragma once
// A list of items with their counts. It can be made from all forms in which tables and messages list rewards.
#include <cstdint>
#include <vector>

#include "core/career.h"
#include "core/goods_count.h"
#include "data/static/table/columns.h"

class Rewards : public std::vector<Reward> {
 public:
  using vector::vector;

  // Implicit conversions.
  Rewards(const std::vector<Reward>& entries) : vector(entries) {}
  Rewards(const std::vector<WeightedReward>& entries);
  Rewards(const std::vector<GoodsEntry>& entries);
  Rewards(const std::vector<GoodsCount>& entries);

  static Rewards ofCareer(const std::vector<CareerReward>& entries, Career career);
  static Rewards ofAllCareers(const std::vector<CareerReward>& entries);  // for screens that show only items and their counts

  Rewards glance(size_t maxRewards) const;  // the first rewards, without their counts
};
