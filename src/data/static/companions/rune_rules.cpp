/*
 * Calculates prices, limits and bonuses of wing runes from the rune table. Lookups go through
 * runeRow, which hides that main and side runes are stored differently: main rows hold totals for
 * one level, side rows a base and a gain per level for ten levels. The methods only read the
 * levels in Runes and change nothing.
 */
#include "data/static/companions/rune_rules.h"

#include "data/static/companions/wing_rune_template.h"
#include "engine/base/divide.h"

namespace {
constexpr int RUNE_TIER = WingRuneTemplateInfo::LEVELS_PER_ROW, MAX_LEVELS_AT_ONCE = 100;

// The main rune uses its level as the key, a side rune its level divided by ten and rounded up:
// level 37 is in row 4, level 40 too, and level 41 in row 5. Gives nullptr above the last key.
const WingRuneTemplateInfo* runeRow(int slotNumber, int level) {
  int key = slotNumber == Runes::MAIN ? level : divideUp(level, RUNE_TIER);
  return key <= WingRuneTemplateInfo::MAX_LEVEL ? allTemplates::wingRuneTemplateList->getTemplate(slotNumber, key) : nullptr;
}
}  // namespace

const WingRuneTemplateInfo* Runes::nextRow(int slotNumber) const { return runeRow(slotNumber, level(slotNumber) + 1); }

// With the main rune at level 3, a side rune at level 30 has to wait. With the main rune at 0, it
// can't even start.
bool Runes::needsHigherMainRune(int slotNumber) const { return slotNumber != MAIN && level(slotNumber) >= mainLevel * RUNE_TIER; }

int Runes::itemForNextLevel(int slotNumber) const {
  auto* next = nextRow(slotNumber);
  return next ? next->itemList.goodsTemplateId : 0;
}

// Pays for one level after another from a local copy of the owned amount. The price is looked up
// anew for each level because it can change where a side rune enters its next row, as from level
// 10 to 11.
int Runes::affordableLevels(int slotNumber, int64_t owned) const {
  int count = 0;
  for (; count < MAX_LEVELS_AT_ONCE; ++count) {
    int next = level(slotNumber) + count + 1;
    auto* row = runeRow(slotNumber, next);
    bool isAboveMainRune = slotNumber != MAIN && next > mainLevel * RUNE_TIER;
    if (!row || isAboveMainRune || owned < row->per_itemCount) break;
    owned -= row->per_itemCount;
  }
  return count;
}

// Levels without a row add nothing to the sum, and the limit set by the main rune is not applied
// here.
int Runes::itemsForLevels(int slotNumber, int count) const {
  int sum = 0;
  for (int step = 1; step <= count; ++step)
    if (auto* row = runeRow(slotNumber, level(slotNumber) + step)) sum += row->per_itemCount;
  return sum;
}

std::vector<PropertyInfo> Runes::nextLevelProperties(int slotNumber) const {
  auto* next = nextRow(slotNumber);
  if (!next) return {};
  if (slotNumber != MAIN) return next->per_attrsList1;
  // Main rows hold totals, so the gain is the next row minus the current one. Without a current
  // row, the whole next row is the gain.
  auto gains = next->attrsList1;
  if (auto* current = runeRow(MAIN, mainLevel)) addProperties(gains, current->attrsList1, -1);
  return gains;
}

std::vector<PropertyInfo> Runes::totalProperties() const {
  std::vector<PropertyInfo> sum;
  for (int slotNumber = 1; slotNumber <= WingRuneTemplateInfo::SIDE_RUNES; ++slotNumber) {
    auto* row = level(slotNumber) > 0 ? runeRow(slotNumber, level(slotNumber)) : nullptr;
    if (!row) continue;
    // Gives 1 to 10, not 0 to 9: level 37 counts 7 steps in row 4, and level 40 counts 10 steps in
    // that same row. A plain remainder would drop the gains of a full row.
    int steps = (level(slotNumber) - 1) % RUNE_TIER + 1;
    for (auto& base : row->attrsList1)
      addProperties(sum, {{base.propertyId, base.propertyValue + steps * propertyOf(row->per_attrsList1, base.propertyId)}});
  }
  if (auto* main = runeRow(MAIN, mainLevel)) addProperties(sum, main->attrsList1);
  // The set bonus depends on the weakest side rune, not on the main rune's level: if the lowest
  // side rune is at 37, it comes from main row 3.
  if (auto* suit = suitStage(levels) > 0 ? runeRow(MAIN, suitStage(levels)) : nullptr) addProperties(sum, suit->attrsList2);
  return sum;
}
