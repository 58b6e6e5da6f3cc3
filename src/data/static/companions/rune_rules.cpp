#include "data/static/companions/rune_rules.h"

#include "data/static/companions/wing_rune_template.h"

namespace {
constexpr int RUNE_TIER = WingRuneTemplateInfo::LEVELS_OF_A_ROW, MOST_AT_ONCE = 100;

const WingRuneTemplateInfo* runeRow(int place, int level) {
  int key = place == Runes::MAIN ? level : (level + RUNE_TIER - 1) / RUNE_TIER;
  return key <= WingRuneTemplateInfo::TOP ? allTemplates::wingRuneTemplateList->getTemplate(place, key) : nullptr;
}
}  // namespace

const WingRuneTemplateInfo* Runes::nextRow(int place) const { return runeRow(place, level(place) + 1); }

bool Runes::isHeldBack(int place) const { return place != MAIN && level(place) >= mainLevel * RUNE_TIER; }

int Runes::item(int place) const {
  auto* next = nextRow(place);
  return next ? static_cast<int>(numberAt(next->itemList, 0)) : 0;
}

int Runes::affordableLevels(int place, int64_t owned) const {
  int count = 0;
  for (; count < MOST_AT_ONCE; ++count) {
    int next = level(place) + count + 1;
    auto* row = runeRow(place, next);
    if (!row || (owned -= row->per_itemCount) < 0 || (place != MAIN && next > mainLevel * RUNE_TIER)) break;
  }
  return count;
}

int Runes::price(int place, int count) const {
  int sum = 0;
  for (int step = 1; step <= count; ++step)
    if (auto* row = runeRow(place, level(place) + step)) sum += row->per_itemCount;
  return sum;
}

std::vector<PropertyInfo> Runes::gains(int place) const {
  auto* next = nextRow(place);
  if (!next) return {};
  if (place != MAIN) return next->per_attrsList1;
  auto more = next->attrsList1;
  if (auto* now = runeRow(MAIN, mainLevel)) addProperties(more, now->attrsList1, -1);
  return more;
}

std::vector<PropertyInfo> Runes::total() const {
  std::vector<PropertyInfo> sum;
  for (int place = 1; place <= WingRuneTemplateInfo::SIDE_RUNES; ++place) {
    auto* row = level(place) > 0 ? runeRow(place, level(place)) : nullptr;
    if (!row) continue;
    int steps = (level(place) - 1) % RUNE_TIER + 1;
    for (auto& base : row->attrsList1)
      addProperties(sum, {{base.propertyId, base.propertyValue + steps * propertyOf(row->per_attrsList1, base.propertyId)}});
  }
  if (auto* main = runeRow(MAIN, mainLevel)) addProperties(sum, main->attrsList1);
  if (auto* suit = suitStage(levels) > 0 ? runeRow(MAIN, suitStage(levels)) : nullptr) addProperties(sum, suit->attrsList2);
  return sum;
}
