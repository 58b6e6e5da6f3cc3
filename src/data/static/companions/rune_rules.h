#pragma once
// The bonuses and prices of the runes on the wings, one of the companions. Slot 0 holds the main rune, and the slots 1 to 7 the others,
// which can reach at most ten times its level.
#include <cstdint>

#include "data/static/companions/talent_rules.h"

struct WingRuneTemplateInfo;

struct Runes {
  static constexpr int MAIN = 0;
  int mainLevel = 0;
  SlotLevels levels{};

  int level(int slotNumber) const { return slotNumber == MAIN ? mainLevel : levels[slotNumber - 1]; }
  const WingRuneTemplateInfo* nextRow(int slotNumber) const;  // nullptr at the top level
  bool needsHigherMainRune(int slotNumber) const;
  int itemForNextLevel(int slotNumber) const;  // its template id, or 0 at the top level
  int affordableLevels(int slotNumber, int64_t owned) const;
  int itemsForLevels(int slotNumber, int count) const;

  std::vector<PropertyInfo> nextLevelProperties(int slotNumber) const;
  std::vector<PropertyInfo> totalProperties() const;  // of all runes, with their set bonus
};
