#include "data/model/goods/rewards.h"

#include "data/model/hero/self_player_info.h"
#include "data/static/table/columns.h"

Rewards::Rewards(const Lists& entries) {
  for (auto& entry : entries) push_back({intAt(entry, 0), entry.size() > 1 ? entry[1] : 1});
}

Rewards::Rewards(const std::vector<GoodsEntry>& entries) {
  for (auto& entry : entries) push_back({entry.goodsTemplateId, entry.count});
}

Rewards::Rewards(const std::vector<GoodsCount>& entries) {
  for (auto& entry : entries) push_back({entry.templateId, entry.count});
}

Rewards Rewards::forged(const Lists& entries) {
  Rewards rewards;
  for (auto& entry : entries) rewards.push_back({intAt(entry, 0), numberAt(entry, 1), intAt(entry, 2), intAt(entry, 3)});
  return rewards;
}

Rewards Rewards::ofCareer(const Lists& entries, int career) {
  Rewards rewards;
  for (auto& entry : entries)
    if (isForCareer(intAt(entry, 2), career)) rewards.push_back({intAt(entry, 0), numberAt(entry, 1), intAt(entry, 3), intAt(entry, 4)});
  return rewards;
}

Rewards Rewards::glance(size_t maxRewards) const {
  Rewards first = *this;
  first.resize(std::min(maxRewards, size()));
  for (auto& reward : first) reward.count = 1;
  return first;
}
