/*
 * Defines the butterfly hunt's tiers and tests whether a player's catches suffice for one.
 */
#include "data/static/copies/yi_chui_template.h"

#include <algorithm>

Table<YiChuiTemplateList> allTemplates::yichuiTemplate{83, "yichui"};

// Returns 0 for a kind that the tier does not list. The last of several entries counts.
int64_t YiChuiTemplateInfo::needs(int monsterId) const {
  int64_t count = 0;
  for (auto& entry : monsterList)
    if (entry.id == monsterId) count = entry.count;
  return count;
}

bool YiChuiTemplateInfo::isReachedBy(const std::map<int, int>& catches) const {
  return std::ranges::all_of(monsterList, [&](auto& entry) {
    int monsterId = static_cast<int>(entry.id);
    return valueAt(catches, monsterId) >= needs(monsterId);
  });
}
