#include "data/static/companions/rune_rules.h"

#include "data/static/companions/wing_rune_template.h"
#include "engine/base/divide.h"

namespace {
constexpr int RUNE_TIER = WingRuneTemplateInfo::LEVELS_PER_ROW, MAX_LEVELS_AT_ONCE = 100;

const WingRuneTemplateInfo* runeRow(int slot, int level) {
  int key = slot == Runes::MAIN ? level : divideUp(level, RUNE_TIER);
  return key <= WingRuneTemplateInfo::MAX_LEVEL ? allTemplates::wingRuneTemplateList->getTemplate(slot, key) : nullptr;
}
}  // namespace

const WingRuneTemplateInfo* Runes::nextRow(int slot) const { return runeRow(slot, level(slot) + 1); }

bool Runes::needsHigherMainRune(int slot) const { return slot != MAIN && level(slot) >= mainLevel * RUNE_TIER; }

int Runes::itemForNextLevel(int slot) const {
  auto* next = nextRow(slot);
  return next ? intAt(next->itemList, 0) : 0;
}

int Runes::affordableLevels(int slot, int64_t owned) const {
  int count = 0;
  for (; count < MAX_LEVELS_AT_ONCE; ++count) {
    int next = level(slot) + count + 1;
    auto* row = runeRow(slot, next);
    bool isAboveMainRune = slot != MAIN && next > mainLevel * RUNE_TIER;
    if (!row || isAboveMainRune || owned < row->per_itemCount) break;
    owned -= row->per_itemCount;
  }
  return count;
}

int Runes::itemsForLevels(int slot, int count) const {
  int sum = 0;
  for (int step = 1; step <= count; ++step)
    if (auto* row = runeRow(slot, level(slot) + step)) sum += row->per_itemCount;
  return sum;
}

std::vector<PropertyInfo> Runes::nextLevelProperties(int slot) const {
  auto* next = nextRow(slot);
  if (!next) return {};
  if (slot != MAIN) return next->per_attrsList1;
  auto gains = next->attrsList1;
  if (auto* current = runeRow(MAIN, mainLevel)) addProperties(gains, current->attrsList1, -1);
  return gains;
}

std::vector<PropertyInfo> Runes::totalProperties() const {
  std::vector<PropertyInfo> sum;
  for (int slot = 1; slot <= WingRuneTemplateInfo::SIDE_RUNES; ++slot) {
    auto* row = level(slot) > 0 ? runeRow(slot, level(slot)) : nullptr;
    if (!row) continue;
    int steps = (level(slot) - 1) % RUNE_TIER + 1;
    for (auto& base : row->attrsList1)
      addProperties(sum, {{base.propertyId, base.propertyValue + steps * propertyOf(row->per_attrsList1, base.propertyId)}});
  }
  if (auto* main = runeRow(MAIN, mainLevel)) addProperties(sum, main->attrsList1);
  if (auto* suit = suitStage(levels) > 0 ? runeRow(MAIN, suitStage(levels)) : nullptr) addProperties(sum, suit->attrsList2);
  return sum;
}
