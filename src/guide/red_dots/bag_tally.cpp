#include "guide/red_dots/bag_tally.h"

#include "data/model/goods/goods_info_list.h"
#include "data/model/hero/self_player_info.h"
#include "data/static/goods/category_type.h"
#include "data/static/goods/goods_template.h"
#include "data/static/hero/career_type.h"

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
  int place = CategoryType::getEquipPlace(row.categoryId);
  if (place < 0 || row.needLevel > selfInfo().level) return false;
  if (row.needCareer != 0 && row.needCareer != CareerType::getCareer(selfInfo().career)) return false;
  auto worn = models::goodsInfoList->getGoodsByPlace(place);
  return !worn || std::pair(worn->stage, worn->strengthLevel) < std::pair(goods.stage, goods.strengthLevel);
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
  return tally([=](auto& row) { return row.categoryId == COMPANION_BOOK && row.property[0] == grade; });
}

Ref<GoodsInfo> betterEquipment(const std::function<bool(const GoodsInfo&)>& isBetterFiveEquip) {
  for (auto& [position, goods] : models::goodsInfoList->getGoodsList()) {
    auto* row = goods->getTemplate();
    if (!row || goods->outOfDate()) continue;
    if (CategoryType::IsEquip(row->categoryId) && isBetterEquip(*goods, *row)) return goods;
    if (CategoryType::IsFiveEquip(row->categoryId) && isBetterFiveEquip && isBetterFiveEquip(*goods)) return goods;
  }
  return nullptr;
}

}  // namespace BagTally
