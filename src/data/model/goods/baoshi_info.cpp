#include "data/model/goods/baoshi_info.h"

#include <algorithm>
#include <cmath>

#include "core/events/goods.h"
#include "data/model/goods/goods_info_list.h"
#include "data/static/goods/gem_template.h"
#include "data/static/hero/property_type.h"
#include "protocol/gems.h"

Model<BaoshiInfo> models::baoshiInfo;

using namespace GlobalEventType;

int BaoshiPlaceInfo::getCanUpdateIndex() const { return slots[2].level < slots[1].level ? 3 : slots[1].level < slots[0].level ? 2 : 1; }

const BaoshiPlaceInfo& BaoshiInfo::getBaoshiInfoByPlace(int place) const {
  static const BaoshiPlaceInfo NONE;
  return place >= 0 && place < PLACES ? list_[static_cast<size_t>(place)] : NONE;
}

const BaoshiTemplateInfo* BaoshiInfo::getBaoshiTemplate(int place, int slot) const {
  return allTemplates::baoshiTemplateList->getGem(place, getBaoshiInfoByPlace(place).getBaoshiByIndex(slot).level);
}

int64_t BaoshiInfo::take(const GemPlaceRecord& record) {
  int64_t gain = 0;
  if (record.place < 0 || record.place >= PLACES) return gain;
  auto& place = list_[static_cast<size_t>(record.place)];
  for (auto& gem : record.slots) {
    if (gem.number < 1 || gem.number > 3) continue;
    auto& slot = place.slots[static_cast<size_t>(gem.number) - 1];
    gain += int64_t{gem.exp} - slot.exp;
    slot.exp = gem.exp;
    if (std::exchange(slot.level, gem.level) != gem.level) dispatch(playerInfo_baoshiUpgrade);
  }
  if (auto worn = models::goodsInfoList->getGoodsByPlace(record.place)) worn->setBaoshiLevel(place.getLevel());
  return gain;
}

void BaoshiInfo::upgrade(const GemPlaceRecord& place) {
  int64_t gain = take(place);
  if (gain > 0) dispatch(playerInfo_baoshiExpUpdate, static_cast<int>(gain));
  update();
}

void BaoshiInfo::updateAll(const BaoshiList& list) {
  for (auto& place : list.places) take(place);
  update();
}

void BaoshiInfo::setLevels(int place, const std::vector<int>& levels) {
  if (place < 0 || place >= PLACES) return;
  auto& slots = list_[static_cast<size_t>(place)].slots;
  for (size_t slot = 0; slot < std::min(slots.size(), levels.size()); ++slot) slots[slot].level = levels[slot];
  update();
}

void BaoshiInfo::clearAllData() {
  list_ = {};
  fight = 0;
}

int BaoshiInfo::getAdditionCount(int level) const {
  return static_cast<int>(std::ranges::count_if(list_, [=](auto& place) { return place.getLevel() >= 3 * level; }));
}

int BaoshiInfo::getAdditionLevel() const {
  int best = -1;
  for (auto& bonus : allTemplates::baoshiAdditionTemplateList->getTemplates())
    if (bonus.level > best && getAdditionCount(bonus.level) == PLACES) best = bonus.level;
  return best;
}

void BaoshiInfo::update() {
  double sum = 0;
  auto add = [&](const PropertyInfo& property) { sum += PropertyType::fightCalculate(property.propertyId, property.propertyValue); };
  if (auto* bonus = allTemplates::baoshiAdditionTemplateList->getTemplate(getAdditionLevel())) std::ranges::for_each(bonus->propertys, add);
  for (int place = 0; place < PLACES; ++place)
    for (int slot = 1; slot <= 3; ++slot)
      if (auto* gem = getBaoshiTemplate(place, slot); gem && !gem->propertys.empty()) add(gem->propertys[0]);
  fight = static_cast<int64_t>(sum);
  dispatch(playerInfo_baoshiUpdate);
}
