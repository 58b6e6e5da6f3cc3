/*
 * Works out what the next step of strengthening or gem upgrading costs and sets that against what
 * the player owns, without changing any state. Costs come from the static template tables,
 * holdings from the player's models, the purse and BagTally. The checks for red dots reduce all
 * equipment to a list of levels, or walk through the gem slots, and then apply the same cost rules
 * as for a single piece. A missing table row is treated as the end of the road: there is no
 * further upgrade.
 */
#include "features/forge/forge_rules.h"

#include <algorithm>
#include <vector>

#include "data/model/goods/baoshi_info.h"
#include "data/model/goods/goods_info_list.h"
#include "data/model/goods/purse.h"
#include "data/model/hero/self_player_info.h"
#include "data/static/goods/forge_template.h"
#include "data/static/goods/gem_template.h"
#include "data/static/goods/goods_template.h"
#include "data/static/hero/property_type.h"
#include "engine/base/divide.h"
#include "guide/red_dots/bag_tally.h"
#include "protocol/forge.h"

namespace {
struct Stone {
  int templateId;
  CategoryType::Category category;
};
// Each kind of stone is known both by item id and by category, because hasStonesToStrengthen()
// counts by id and canStrengthenFrom() by category.
constexpr Stone PLAIN_STONE{101001, CategoryType::Category{208}}, FINE_STONE{103079, CategoryType::Category{236}};
constexpr int FINE_STONE_MIN_LEVEL = 10;
constexpr CategoryType::Category FIRST_GEM_MATERIAL{209}, LAST_GEM_MATERIAL{211};

// The level is the one before the attempt: going from 9 to 10 still takes plain stones, going from
// 10 to 11 takes fine ones.
Stone stoneFor(int strengthLevel) { return strengthLevel < FINE_STONE_MIN_LEVEL ? PLAIN_STONE : FINE_STONE; }

bool areStonesEnough(int strengthLevel, int64_t ownedMaterialCount) {
  // Costs are filed under the level to be reached, so a piece at level 4 reads row 5. At the top
  // level there is no such row, and the answer is false.
  auto* cost = allTemplates::strengthCostTemplateList->getTemplate(strengthLevel + 1);
  return cost && cost->stoneNum <= ownedMaterialCount;
}

// Strength levels of the equipment that counts for red dots, in ascending order, without equipment at the top level.
std::vector<int> upgradableLevels() {
  std::vector<int> levels;
  // Slots 4 and 9 are left out, so equipment there has no influence on the strength dots.
  for (int slot : {0, 1, 2, 3, 5, 6, 7, 8}) {
    auto goods = models::goodsInfoList->getGoodsByPlace(slot);
    if (goods && goods->strengthLevel < allTemplates::strengthCostTemplateList->maxLevel()) levels.push_back(goods->strengthLevel);
  }
  // The callers rely on this order: front() is the weakest piece and back() the strongest.
  std::ranges::sort(levels);
  return levels;
}

bool canStrengthenFrom(int level) { return areStonesEnough(level, BagTally::ofCategory(stoneFor(level).category)); }
}  // namespace

bool hasStonesToStrengthen(int strengthLevel) {
  return areStonesEnough(strengthLevel, models::goodsInfoList->getGoodsCount(stoneFor(strengthLevel).templateId));
}

// Adds to the present score what one more strength level brings. For each base property, the
// difference between the two levels' bonuses is raised by the piece's stage and then converted to
// fighting strength. The sum stays a double until the end, so fractions of several properties can
// add up to a whole point before truncation.
int64_t scoreAfterStrength(const GoodsInfo& goods) {
  auto category = goods.getCategoryId();
  auto* base = allTemplates::equipStrengthLevelTemplateList->getTemplate(category, selfInfo().level);
  auto* current = allTemplates::strengthPropertyTemplateList->getTemplate(category, goods.strengthLevel);
  auto* next = allTemplates::strengthPropertyTemplateList->getTemplate(category, goods.strengthLevel + 1);
  double score = goods.score;
  // Without base values or a next level nothing can be gained, so the present score comes back
  // unchanged. A missing row for the current level is no obstacle: its bonus counts as 0.
  if (!base || !next) return static_cast<int64_t>(score);
  for (size_t i = 0; i < base->propertys.size(); ++i) {
    double gain = propertyAt(next->propertyAdd, i) - (current ? propertyAt(current->propertyAdd, i) : 0);
    score += PropertyType::fightCalculate(base->propertys[i].propertyId,
                                          allTemplates::furnaceAdvanceTemplateList->raisedByStage(gain, goods.stage));
  }
  return static_cast<int64_t>(score);
}

std::optional<GemUpgrade> findNextGemUpgrade(int slot) {
  constexpr int EXP_PER_STEP = BaoshiUpgradeRequest::EXP_PER_STEP;
  auto& gems = models::baoshiInfo->getBaoshiInfoByPlace(slot);
  GemUpgrade upgrade{.gemNumber = gems.getCanUpdateIndex()};
  auto& gem = gems.getBaoshiByIndex(upgrade.gemNumber);
  auto* currentGem = allTemplates::baoshiTemplateList->getGem(slot, gem.level);
  auto* nextGem = allTemplates::baoshiTemplateList->getGem(slot, gem.level + 1);
  auto* price = allTemplates::baoshiExpTemplateList->getTemplate(gem.level + 1);
  if (!nextGem || !price) return {};

  // Negative experience counts as 0, and at least 1 point is missing even if the gem already holds
  // more than the price, so the step counts below cannot drop to 0.
  int64_t missing = std::max<int64_t>(1, int64_t{price->exp} - std::max(gem.exp, 0));
  // If a step gave 10 experience and 25 were missing, this would be 2 steps, while the material
  // for the arrow would be reckoned for 3.
  upgrade.steps = std::max<int64_t>(1, missing / EXP_PER_STEP);
  upgrade.materialNeeded = upgrade.steps * price->needGoodsCount;
  upgrade.materialForArrow = divideUp(missing, EXP_PER_STEP) * price->needGoodsCount;
  upgrade.copper = upgrade.steps * price->needCopper;
  upgrade.propertyGain = propertyAt(nextGem->propertys, 0) - (currentGem ? propertyAt(currentGem->propertys, 0) : 0);
  upgrade.material = allTemplates::goodsTemplateList->getTemplate(nextGem->needGoodsId);
  auto category = upgrade.material ? upgrade.material->categoryId : CategoryType::Category{};
  // Material of a category outside this range is not counted, so the owned count stays 0 and the
  // upgrade looks unaffordable.
  if (category >= FIRST_GEM_MATERIAL && category <= LAST_GEM_MATERIAL) upgrade.ownedMaterialCount = BagTally::ofCategory(category);
  return upgrade;
}

bool canStrengthenWeakest() {
  auto levels = upgradableLevels();
  return !levels.empty() && canStrengthenFrom(levels.front());
}

bool canStrengthenStrongest() {
  auto levels = upgradableLevels();
  // With no upgradable piece this asks about level 0, whereas canStrengthenWeakest() answers
  // false.
  return canStrengthenFrom(levels.empty() ? 0 : levels.back());
}

bool canUpgradeAnyGem() {
  for (int slot = 0; slot < BaoshiInfo::EQUIPMENT_SLOT_COUNT; ++slot) {
    auto upgrade = findNextGemUpgrade(slot);
    bool hasMaterial = upgrade && upgrade->materialNeeded <= upgrade->ownedMaterialCount;
    // Material and copper must suffice for the same slot; plenty of one in one slot does not make
    // up for a lack in another. The first affordable slot ends the search.
    if (hasMaterial && purse::has({PayType::COPPER, upgrade->copper})) return true;
  }
  return false;
}
