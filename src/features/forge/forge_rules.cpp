#include "features/forge/forge_rules.h"

#include <algorithm>
#include <vector>

#include "data/model/goods/baoshi_info.h"
#include "data/model/goods/goods_info_list.h"
#include "data/model/hero/self_player_info.h"
#include "data/static/goods/forge_template.h"
#include "data/static/goods/gem_template.h"
#include "data/static/goods/goods_template.h"
#include "data/static/hero/property_type.h"
#include "guide/red_dots/bag_tally.h"
#include "protocol/forge.h"

namespace {
struct Stone {
  int templateId, category;
};
constexpr Stone PLAIN_STONE{101001, 208}, FINE_STONE{103079, 236};
constexpr int FINE_STONES_FROM = 10;
constexpr int FIRST_GEM_MATERIAL = 209, LAST_GEM_MATERIAL = 211;  // categories

Stone stoneFor(int strengthLevel) { return strengthLevel < FINE_STONES_FROM ? PLAIN_STONE : FINE_STONE; }

bool stonesSuffice(int strengthLevel, int64_t held) {
  auto* cost = allTemplates::strengthCostTemplateList->getTemplate(strengthLevel + 1);
  return cost && cost->stoneNum <= held;
}

// Strength levels of the equipment that counts for red dots, in ascending order, without equipment at the top level.
std::vector<int> levelsToRaise() {
  std::vector<int> levels;
  for (int place : {0, 1, 2, 3, 5, 6, 7, 8}) {
    auto goods = models::goodsInfoList->getGoodsByPlace(place);
    if (goods && goods->strengthLevel < allTemplates::strengthCostTemplateList->maxLevel()) levels.push_back(goods->strengthLevel);
  }
  std::ranges::sort(levels);
  return levels;
}

bool canStrengthenFrom(int level) { return stonesSuffice(level, BagTally::ofCategory(stoneFor(level).category)); }
}  // namespace

bool hasStonesFor(int strengthLevel) {
  return stonesSuffice(strengthLevel, models::goodsInfoList->getGoodsCount(stoneFor(strengthLevel).templateId));
}

int64_t scoreAfterStrength(const GoodsInfo& goods) {
  int category = goods.getCategoryId();
  auto* base = allTemplates::equipStrengthLevelTemplateList->getTemplate(category, selfInfo().level);
  auto* now = allTemplates::strengthPropertyTemplateList->getTemplate(category, goods.strengthLevel);
  auto* next = allTemplates::strengthPropertyTemplateList->getTemplate(category, goods.strengthLevel + 1);
  double score = goods.score;
  for (size_t i = 0; base && next && i < base->propertys.size(); ++i) {
    double gain = propertyAt(next->propertyAdd, i) - (now ? propertyAt(now->propertyAdd, i) : 0);
    score +=
        PropertyType::fightCalculate(base->propertys[i].propertyId, allTemplates::furnaceAdvanceTemplateList->advanced(gain, goods.stage));
  }
  return static_cast<int64_t>(score);
}

std::optional<GemUpgrade> nextGemUpgrade(int place) {
  constexpr int STEP = BaoshiUpgradeRequest::STEP;
  auto& gems = models::baoshiInfo->getBaoshiInfoByPlace(place);
  GemUpgrade upgrade{.index = gems.getCanUpdateIndex()};
  auto& gem = gems.getBaoshiByIndex(upgrade.index);
  auto* now = allTemplates::baoshiTemplateList->getGem(place, gem.level);
  auto* next = allTemplates::baoshiTemplateList->getGem(place, gem.level + 1);
  auto* price = allTemplates::baoshiExpTemplateList->getTemplate(gem.level + 1);
  if (!next || !price) return {};

  int64_t missing = std::max<int64_t>(1, int64_t{price->exp} - std::max(gem.exp, 0));
  upgrade.steps = std::max<int64_t>(1, missing / STEP);
  upgrade.needed = upgrade.steps * price->needGoodsCount;
  upgrade.neededForArrow = (missing + STEP - 1) / STEP * price->needGoodsCount;
  upgrade.copper = upgrade.steps * price->needCopper;
  upgrade.gain = propertyAt(next->propertys, 0) - (now ? propertyAt(now->propertys, 0) : 0);
  upgrade.material = allTemplates::goodsTemplateList->getTemplate(next->needGoodsId);
  int category = upgrade.material ? upgrade.material->categoryId : 0;
  if (category >= FIRST_GEM_MATERIAL && category <= LAST_GEM_MATERIAL) upgrade.held = BagTally::ofCategory(category);
  return upgrade;
}

bool canStrengthenWeakest() {
  auto levels = levelsToRaise();
  return !levels.empty() && canStrengthenFrom(levels.front());
}

bool canStrengthenStrongest() {
  auto levels = levelsToRaise();
  return canStrengthenFrom(levels.empty() ? 0 : levels.back());
}

bool canRaiseAGem() {
  for (int place = 0; place < BaoshiInfo::PLACES; ++place) {
    auto upgrade = nextGemUpgrade(place);
    if (upgrade && upgrade->needed <= upgrade->held && upgrade->copper <= selfInfo().moneyInfo.copper) return true;
  }
  return false;
}
