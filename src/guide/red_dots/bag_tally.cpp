#include "guide/red_dots/bag_tally.h"

#include "data/model/companions/five_equip_list.h"
#include "data/model/goods/goods_info_list.h"
#include "data/model/hero/self_player_info.h"
#include "data/static/companions/companion_facts.h"
#include "data/static/goods/category_type.h"
#include "data/static/goods/goods_template.h"
#include "ui/rules/item_offers.h"

namespace BagTally {
namespace {

constexpr int ANY_STAGE_UP = 275, COMPANION_BOOK = 298;  // categories

template <class Test>
int64_t tally(Test counts) {
  int64_t sum = 0;
  for (auto& [position, goods] : models::goodsInfoList->getGoodsList())
    if (auto* row = goods->getTemplate(); row && counts(*row) && !goods->outOfDate()) sum += goods->count;
  return sum;
}

// A piece that the player cannot wear yet is no offer: it would be refused after every change of the bag.
bool isBetterEquip(const GoodsInfo& goods, const GoodsTemplateInfo& row) {
  return CategoryType::getEquipPlace(row.categoryId) >= 0 && row.needLevel <= selfInfo().level && isBetterThanWorn(goods);
}

bool isBetterFiveEquip(const GoodsInfo& goods, const GoodsTemplateInfo& row) {
  if (!CategoryType::IsFiveEquip(row.categoryId) || FiveEquipList::getStageByType(row.property[1]) < goods.stage) return false;
  auto worn = models::fiveEquipList->getWornInPlaceOf(row);
  return !worn || std::pair(worn->stage, worn->level) < std::pair(goods.stage, goods.strengthLevel);
}

}  // namespace

int64_t ofCategory(int categoryId) {
  return tally([=](auto& row) { return row.categoryId == categoryId; });
}

int64_t ofTemplate(int templateId) {
  return tally([=](auto& row) { return row.templateId == templateId; });
}

int64_t stageUpItems(int categoryId, int stage) {
  return tally([=](auto& row) {
    return row.categoryId == ANY_STAGE_UP || (row.categoryId == categoryId && row.property[0] <= stage && stage <= row.property[1]);
  });
}

int64_t skillBooks(int grade) {
  return tally([=](auto& row) {
    return (row.categoryId == COMPANION_BOOK || row.categoryId == CompanionFacts::SKILL_BOOKS) && row.property[0] == grade;
  });
}

Ref<GoodsInfo> betterEquipment() {
  for (auto& [position, goods] : models::goodsInfoList->getGoodsList()) {
    auto* row = goods->getTemplate();
    if (row && !goods->outOfDate() && (isBetterEquip(*goods, *row) || isBetterFiveEquip(*goods, *row))) return goods;
  }
  return nullptr;
}

}  // namespace BagTally
