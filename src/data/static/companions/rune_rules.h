#pragma once
// The bonuses and prices of the runes on the wings, one of the companions. Place 0 is the main rune. The other runes can reach at most ten
// times the level of the main rune.
#include <cstdint>

#include "data/static/companions/talent_rules.h"

struct WingRuneTemplateInfo;

struct Runes {
  static constexpr int MAIN = 0;
  int mainLevel = 0;
  SlotLevels levels{};

  int level(int slot) const { return slot == MAIN ? mainLevel : levels[slot - 1]; }
  const WingRuneTemplateInfo* nextRow(int slot) const;  // nullptr at the top level
  bool needsHigherMainRune(int slot) const;
  int itemForNextLevel(int slot) const;  // its template id, or 0 at the top level
  int affordableLevels(int slot, int64_t owned) const;
  int itemsForLevels(int slot, int count) const;

  std::vector<PropertyInfo> nextLevelProperties(int slot) const;
  std::vector<PropertyInfo> totalProperties() const;  // of all runes, with their set bonus
};
