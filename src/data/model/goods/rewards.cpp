/*
 * Copies different kinds of reward rows into one list type, in their original order. Only
 * ofCareer() also takes over strength level and stage.
 */
#include "data/model/goods/rewards.h"

#include "data/static/hero/career_type.h"
#include "data/static/table/columns.h"

Rewards::Rewards(const std::vector<WeightedReward>& entries) {
  for (auto& entry : entries) push_back({entry.templateId, entry.count});
}

Rewards::Rewards(const std::vector<GoodsEntry>& entries) {
  for (auto& entry : entries) push_back({entry.goodsTemplateId, entry.count});
}

Rewards::Rewards(const std::vector<GoodsCount>& entries) {
  for (auto& entry : entries) push_back({entry.templateId, entry.count});
}

Rewards Rewards::ofCareer(const std::vector<CareerReward>& entries, Career career) {
  Rewards rewards;
  for (auto& entry : entries)
    if (isForCareer(entry.career, career)) rewards.push_back({entry.templateId, entry.count, entry.strengthLevel, entry.stage});
  return rewards;
}

// Nothing is filtered or merged, so an item listed for several careers appears several times.
Rewards Rewards::ofAllCareers(const std::vector<CareerReward>& entries) {
  Rewards rewards;
  for (auto& entry : entries) rewards.push_back({entry.templateId, entry.count});
  return rewards;
}

Rewards Rewards::glance(size_t maxRewards) const {
  Rewards first = *this;
  // The minimum matters, because resizing to more than the current size would append empty
  // rewards: a limit of 5 on 3 rewards keeps 3.
  first.resize(std::min(maxRewards, size()));
  for (auto& reward : first) reward.count = 1;
  return first;
}
