#include "data/model/goods/rewards.h"

#include "data/static/hero/career_type.h"
#include "data/static/table/columns.h"

static int smallAt(const std::vector<int64_t>& entry, int index) { return static_cast<int>(numberAt(entry, index)); }

Rewards::Rewards(const Lists& entries) {
  for (auto& entry : entries) push_back({smallAt(entry, 0), entry.size() > 1 ? entry[1] : 1});
}

Rewards::Rewards(const std::vector<GoodsEntry>& entries) {
  for (auto& entry : entries) push_back({entry.goodsTemplateId, entry.count});
}

Rewards::Rewards(const std::vector<GoodsCount>& entries) {
  for (auto& entry : entries) push_back({entry.goodsId, entry.count});
}

Rewards Rewards::forged(const Lists& entries) {
  Rewards rewards;
  for (auto& entry : entries) rewards.push_back({smallAt(entry, 0), numberAt(entry, 1), smallAt(entry, 2), smallAt(entry, 3)});
  return rewards;
}

Rewards Rewards::ofCareer(const Lists& entries, int career) {
  Rewards rewards;
  for (auto& entry : entries)
    if (int itsCareer = smallAt(entry, 2); itsCareer == 0 || itsCareer == CareerType::getCareer(career))
      rewards.push_back({smallAt(entry, 0), numberAt(entry, 1), smallAt(entry, 3), smallAt(entry, 4)});
  return rewards;
}

Rewards Rewards::glance(size_t maxRewards) const {
  Rewards first = *this;
  first.resize(std::min(maxRewards, size()));
  for (auto& reward : first) reward.count = 1;
  return first;
}
