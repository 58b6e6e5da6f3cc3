#include "data/static/child/child_rules.h"

#include "data/static/child/child_template.h"
#include "data/static/companions/lingshi_template.h"
#include "data/static/companions/look_template.h"
#include "data/static/hero/fashion_template.h"
#include "data/static/hero/outfit_template.h"

std::array<int, ChildPiece::SLOTS> suitStages(const ChildPiece& piece) {
  std::array<int, ChildPiece::SLOTS> stages{};
  auto stones = piece.stones;
  std::ranges::stable_sort(stones, std::greater{}, &InlaidStone::stage);
  for (size_t i = 0; i < std::min(stages.size(), piece.suitShapes.size()); ++i) {
    auto best = std::ranges::find(stones, piece.suitShapes[i], &InlaidStone::shape);
    if (best == stones.end() || best->stage <= 0) continue;
    stages[i] = best->stage;
    stones.erase(best);
  }
  return stages;
}

bool isSuitActive(const ChildPiece& piece) { return std::ranges::count(suitStages(piece), 0) == 0; }

PropertyInfo stoneProperty(int stage, int level, int type) {
  auto* row = allTemplates::childLingshiUpdateTemplateList->getTemplate(stage, level, type);
  return row && !row->atrrList.empty() ? row->atrrList[0] : PropertyInfo{};
}

ChildValues pieceProperties(const ChildPiece& piece) {
  ChildValues sum;
  if (auto* row = allTemplates::childEquipTemplateList->getTemplate(piece.position)) sum = row->propertyList;
  for (auto& stone : piece.stones) addProperties(sum, {stoneProperty(stone.stage, stone.level, stone.type)});
  if (isSuitActive(piece))
    for (auto [id, value] : piece.suit) addProperties(sum, {{id, static_cast<double>(value)}});
  return sum;
}

int64_t stoneMergeCost(int stage, int level) { return int64_t{10000} * stage * (level + 1) * (level + 1); }

int topLookLevel(int kind) { return kind == ChildOutLookTemplateInfo::circle ? 3 : 5; }

const ChildOutLookTemplateInfo* childLookRow(int id, int sex, int level) {
  for (auto& row : allTemplates::childOutLookTemplateList->getTemplates())
    if (row.id == id && row.sex == sex && row.level == level) return &row;
  return nullptr;
}

// A magic circle matches the player's circle of the same id, and a costume matches the player's costume that costs the same item.
int lookSuitLevel(const ChildOutLookTemplateInfo& look, const OwnLooks& own) {
  if (look.type == ChildOutLookTemplateInfo::circle)
    return own.circles.contains(look.id) ? std::max(look.level, own.circles.at(look.id)) : -1;
  auto* next = childLookRow(look.id, look.sex, look.level + 1);
  int card = firstGoods((next ? *next : look).itemList).goodsTemplateId;
  for (auto [id, stars] : own.costumes) {
    auto* firstStar = allTemplates::fashionStarTemplateList->getTemplate(id, 1);
    if (firstStar && firstGoods(firstStar->amountList).goodsTemplateId == card) return std::min(look.level, stars);
  }
  return -1;
}

ChildValues lookSuitAt(const ChildOutLookTemplateInfo& look, int level) {
  ChildValues suit;
  if (auto* at = childLookRow(look.id, look.sex, std::clamp(level, 0, topLookLevel(look.type))))
    for (auto& entry : at->suitList) suit.push_back({static_cast<int>(numberAt(entry, 0)), static_cast<double>(numberAt(entry, 1))});
  return suit;
}

ChildValues lookSuits(const ChildInfoRecord& child, const OwnLooks& own) {
  ChildValues sum;
  for (auto& look : child.outLookList) {
    auto* row = childLookRow(look.id, child.sex, look.level);
    if (int level = row ? lookSuitLevel(*row, own) : -1; level >= 0) addProperties(sum, lookSuitAt(*row, level));
  }
  return sum;
}

int hurryPrice(int64_t secondsLeft, bool discounted) {
  return secondsLeft <= 0 ? 0 : static_cast<int>((secondsLeft * (discounted ? 8 : 10) + 5999) / 6000);
}

ChildValues childBaseValues(const ChildInfoRecord& child, int stage, int level) {
  auto values = allTemplates::childTemplateList->first().baseAttreList;
  auto* row = allTemplates::childStageTemplateList->getTemplate(stage);
  for (size_t i = 0; row && i < values.size(); ++i) {
    double growth = 0, weight = i < row->itemList.size() ? static_cast<double>(numberAt(row->itemList[i], 1)) : 0;
    for (auto& entry : child.groupUpList)
      if (entry.propertyId == values[i].propertyId) growth = entry.value;
    values[i].propertyValue = values[i].propertyValue * row->multiple / 10 + (level - 1.0) * level / 2 * growth * weight / 1000;
  }
  return values;
}

ChildValues childValues(const ChildInfoRecord& child, int stage, int level, const std::vector<ChildPiece>& pieces, ChildValues suits) {
  constexpr int PERCENT_OF = 1000;
  ChildValues added = std::move(suits), worn;
  for (auto& skill : child.bagSkillList)
    if (skill.equipped == 1)
      addProperties(added, allTemplates::childSkillAttrTemplateList->getProperty(skill.skillId, skill.stage, skill.level));
  for (auto& look : child.outLookList)
    if (auto* row = childLookRow(look.id, child.sex, look.level)) addProperties(added, row->atrrList);
  for (int position = 1;; ++position) {  // pieces after an empty position do not count
    auto piece = std::ranges::find(pieces, position, &ChildPiece::position);
    if (piece == pieces.end()) break;
    addProperties(worn, pieceProperties(*piece));
  }
  auto values = childBaseValues(child, stage, level);
  for (auto& [id, value, unused] : values)
    value = std::ceil(value * (100 + propertyOf(worn, id + PERCENT_OF)) / 100 + propertyOf(worn, id) + propertyOf(added, id));
  return values;
}
