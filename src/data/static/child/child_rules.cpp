/*
 * Computes a child's attributes and the prices of its upgrades from the records passed in and the
 * static tables, and keeps no state of its own. childProperties() starts from
 * childBaseProperties() and adds skills, looks and the result of pieceProperties() for each worn
 * piece. Set bonuses of looks are not fetched there: the caller gets them from lookSuitBonuses()
 * and passes them in.
 */
#include "data/static/child/child_rules.h"

#include "data/static/child/child_template.h"
#include "data/static/companions/lingshi_template.h"
#include "data/static/companions/look_template.h"
#include "data/static/hero/fashion_template.h"
#include "data/static/hero/outfit_template.h"
#include "engine/base/divide.h"
#include "engine/base/find.h"

std::array<int, ChildPiece::STONE_SLOTS> suitStages(const ChildPiece& piece) {
  std::array<int, ChildPiece::STONE_SLOTS> stages{};
  // This is a copy, because the stones are sorted and used up below.
  auto stones = piece.stones;
  // With the highest stage first, the search below finds the best stone of each shape.
  std::ranges::stable_sort(stones, std::greater{}, &InlaidStone::stage);
  for (size_t i = 0; i < std::min(stages.size(), piece.suitShapes.size()); ++i) {
    auto best = std::ranges::find(stones, piece.suitShapes[i], &InlaidStone::shape);
    if (best == stones.end() || best->stage <= 0) continue;
    stages[i] = best->stage;
    // A stone fills only one slot. Shapes 1, 1, 2 with two stones of shape 1 at stages 2 and 3
    // give 3, 2, 0, so the set is not active.
    stones.erase(best);
  }
  return stages;
}

bool isSuitActive(const ChildPiece& piece) { return !contains(suitStages(piece), 0); }

PropertyInfo stoneProperty(int stage, int level, int type) {
  auto* row = allTemplates::childLingshiUpdateTemplateList->getTemplate(stage, level, type);
  return row ? entryAt(row->atrrList, 0) : PropertyInfo{};
}

ChildProperties pieceProperties(const ChildPiece& piece) {
  ChildProperties sum;
  if (auto* row = allTemplates::childEquipTemplateList->getTemplate(piece.position)) sum = row->propertyList;
  for (auto& stone : piece.stones) addProperties(sum, {stoneProperty(stone.stage, stone.level, stone.type)});
  if (isSuitActive(piece))
    for (auto [id, value] : piece.suit) addProperties(sum, {{id, static_cast<double>(value)}});
  return sum;
}

// The first factor is 64 bits wide so that the whole product is. Stage 2 at level 3 costs 10000 *
// 2 * 4 * 4 = 320000.
int64_t stoneMergeCost(int stage, int level) { return int64_t{10000} * stage * (level + 1) * (level + 1); }

int maxLookLevel(ChildOutLookTemplateInfo::Type kind) { return kind == ChildOutLookTemplateInfo::circle ? 3 : 5; }

const ChildOutLookTemplateInfo* childLookRow(int id, int sex, int level) {
  for (auto& row : allTemplates::childOutLookTemplateList->getTemplates())
    if (row.id == id && row.sex == sex && row.level == level) return &row;
  return nullptr;
}

// A magic circle matches the player's circle of the same id, and a costume matches the player's costume that costs the same item.
int lookSuitLevel(const ChildOutLookTemplateInfo& look, bool isOwned, const OwnLooks& ownLooks) {
  if (look.type == ChildOutLookTemplateInfo::circle) {
    auto* stars = findIn(ownLooks.circles, look.id);
    return stars ? std::max(look.level, *stars) : -1;
  }
  // Costumes are matched by the item they cost. For an owned look that is the price of its next
  // level; at the last level there is no next row, so its own row is used.
  auto* next = isOwned ? childLookRow(look.id, look.sex, look.level + 1) : nullptr;
  int card = entryAt((next ? *next : look).itemList, 0).goodsTemplateId;
  for (auto [id, stars] : ownLooks.costumes) {
    auto* firstStar = allTemplates::fashionStarTemplateList->getTemplate(id, 1);
    if (firstStar && entryAt(firstStar->amountList, 0).goodsTemplateId == card) return std::min(look.level, stars);
  }
  return -1;
}

ChildProperties lookSuitBonus(const ChildOutLookTemplateInfo& look, int level) {
  ChildProperties suit;
  // The clamp turns -1 into level 0, which can have a bonus, so callers must check for -1 first,
  // as lookSuitBonuses() does.
  if (auto* at = childLookRow(look.id, look.sex, std::clamp(level, 0, maxLookLevel(look.type)))) suit = at->suitList;
  return suit;
}

ChildProperties lookSuitBonuses(const ChildInfoRecord& child, const OwnLooks& ownLooks) {
  ChildProperties sum;
  for (auto& look : child.outLookList) {
    auto* row = childLookRow(look.id, child.sex, look.level);
    if (int level = row ? lookSuitLevel(*row, true, ownLooks) : -1; level >= 0) addProperties(sum, lookSuitBonus(*row, level));
  }
  return sum;
}

int skipWaitPrice(int64_t secondsLeft, bool discounted) {
  constexpr int64_t SECONDS_PER_GOLD = 600;
  if (secondsLeft <= 0) return 0;
  // Counting in tenths keeps the discount in whole numbers: 1500 seconds cost 3 gold, or 12000 /
  // 6000 = 2 with the discount.
  int64_t tenthsOfSeconds = secondsLeft * (discounted ? 8 : 10);
  return static_cast<int>(divideUp(tenthsOfSeconds, 10 * SECONDS_PER_GOLD));
}

ChildProperties childBaseProperties(const ChildInfoRecord& child, int stage, int level) {
  auto values = allTemplates::childTemplateList->first().baseAttreList;
  auto* row = allTemplates::childStageTemplateList->getTemplate(stage);
  // Without a row for the stage, the base values stay as they are and the level has no effect.
  if (!row) return values;
  for (auto [number, property] : numbered(values)) {
    double growth = 0;
    auto weight = static_cast<double>(entryAt(row->itemList, number - 1).weight);
    for (auto& entry : child.groupUpList)
      if (entry.propertyId == property.propertyId) growth = entry.value;
    // The growth of each level is multiplied by the level before it, which sums to (level - 1) *
    // level / 2. Base 100, multiple 15, level 5, growth 20 and weight 500 give 150 + 10 * 20 * 0.5
    // = 250.
    property.propertyValue = property.propertyValue * row->multiple / 10 + (level - 1.0) * level / 2 * growth * weight / 1000;
  }
  return values;
}

ChildProperties childProperties(const ChildInfoRecord& child, int stage, int level, const std::vector<ChildPiece>& pieces,
                                ChildProperties suits) {
  constexpr int PERCENT_OF = 1000;
  // Worn equipment is summed apart from the rest because only its percentages are applied below.
  ChildProperties added = std::move(suits), worn;
  for (auto& skill : child.bagSkillList)
    if (skill.equipped)
      addProperties(added, allTemplates::childSkillAttrTemplateList->getProperty(skill.skillId, skill.stage, skill.level));
  for (auto& look : child.outLookList)
    if (auto* row = childLookRow(look.id, child.sex, look.level)) addProperties(added, row->atrrList);
  for (int position = 1;; ++position) {  // pieces after an empty position do not count
    auto* piece = findBy(pieces, position, &ChildPiece::position);
    if (!piece) break;
    addProperties(worn, pieceProperties(*piece));
  }
  auto values = childBaseProperties(child, stage, level);
  // The percentage raises the base value alone, not the flat bonuses: base 200 with 10 percent, 15
  // from equipment and 5.5 from the rest gives 240.5, rounded up to 241. Attributes missing from
  // the base list do not appear in the result.
  for (auto& [id, value, unused] : values)
    value = std::ceil(value * (100 + propertyOf(worn, id + PERCENT_OF)) / 100 + propertyOf(worn, id) + propertyOf(added, id));
  return values;
}
