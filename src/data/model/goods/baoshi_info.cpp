/*
 * Holds the gem levels and experience of the equipment slots and derives set bonus and combat
 * power from them. Server records pass through storeGems, which overwrites the stored values and
 * reports the experience gained. The public methods that store gems then call update, which
 * recalculates the power and informs the screens. New code that changes list_ must do the same, or
 * fight goes stale.
 */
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

// Gems are raised in turn, so that their levels stay close together. Levels 2, 1, 1 give gem 2,
// then 2, 2, 1 give gem 3, and 2, 2, 2 start again with gem 1.
int BaoshiPlaceInfo::getCanUpdateIndex() const {
  if (slots[2].level < slots[1].level) return 3;
  return slots[1].level < slots[0].level ? 2 : 1;
}

const BaoshiPlaceInfo& BaoshiInfo::getBaoshiInfoByPlace(int equipmentSlot) const {
  static const BaoshiPlaceInfo NONE;
  bool exists = equipmentSlot >= 0 && equipmentSlot < EQUIPMENT_SLOT_COUNT;
  return exists ? list_[equipmentSlot] : NONE;
}

const BaoshiTemplateInfo* BaoshiInfo::getBaoshiTemplate(int equipmentSlot, int gemNumber) const {
  return allTemplates::baoshiTemplateList->getGem(equipmentSlot, getBaoshiInfoByPlace(equipmentSlot).getBaoshiByIndex(gemNumber).level);
}

int64_t BaoshiInfo::storeGems(const SlotGems& record) {
  if (record.equipmentSlot < 0 || record.equipmentSlot >= EQUIPMENT_SLOT_COUNT) return 0;
  int64_t gain = 0;
  auto& gems = list_[record.equipmentSlot];
  for (auto& gem : record.gems) {
    auto* slot = findNth(gems.slots, gem.number);
    if (!slot) continue;
    // The record carries totals, not increases: 120 after a stored 100 adds 20. A lower total
    // makes the gain smaller.
    gain += int64_t{gem.exp} - slot->exp;
    slot->exp = gem.exp;
    bool hasNewLevel = slot->level != gem.level;
    slot->level = gem.level;
    // The new level is stored before the event, but later gems of the same record still have their
    // old values then.
    if (hasNewLevel) dispatch(playerInfo_baoshiUpgrade);
  }
  // The worn piece keeps its own copy of the summed gem level, which would otherwise be out of
  // date.
  if (auto worn = models::goodsInfoList->getGoodsByPlace(record.equipmentSlot)) worn->setBaoshiLevel(gems.getLevel());
  return gain;
}

void BaoshiInfo::upgrade(const SlotGems& record) {
  int64_t gain = storeGems(record);
  if (gain > 0) dispatch(playerInfo_baoshiExpUpdate, static_cast<int>(gain));
  update();
}

void BaoshiInfo::updateAll(const BaoshiList& list) {
  // The gains are ignored, so loading the full list does not announce experience.
  for (auto& record : list.equipment) storeGems(record);
  update();
}

void BaoshiInfo::setLevels(int equipmentSlot, const std::vector<int>& levels) {
  if (equipmentSlot < 0 || equipmentSlot >= EQUIPMENT_SLOT_COUNT) return;
  auto& slots = list_[equipmentSlot].slots;
  // Stops at the shorter of the two lists; remaining gems keep their levels, and experience is not
  // touched.
  for (size_t i = 0; i < std::min(slots.size(), levels.size()); ++i) slots[i].level = levels[i];
  update();
}

void BaoshiInfo::clearAllData() {
  list_ = {};
  fight = 0;
}

int BaoshiInfo::getAdditionCount(int level) const {
  // The sum of the three gems counts, not each gem: level 4 needs 12, which 5 + 4 + 3 also
  // reaches.
  return static_cast<int>(std::ranges::count_if(list_, [=](auto& gems) { return gems.getLevel() >= 3 * level; }));
}

// Finds the highest bonus level that all ten equipment slots meet, whatever the order of the
// templates.
int BaoshiInfo::getAdditionLevel() const {
  int best = -1;
  for (auto& bonus : allTemplates::baoshiAdditionTemplateList->getTemplates())
    if (bonus.level > best && getAdditionCount(bonus.level) == EQUIPMENT_SLOT_COUNT) best = bonus.level;
  return best;
}

void BaoshiInfo::update() {
  double sum = 0;
  auto add = [&](const PropertyInfo& property) { sum += PropertyType::fightCalculate(property.propertyId, property.propertyValue); };
  if (auto* bonus = allTemplates::baoshiAdditionTemplateList->getTemplate(getAdditionLevel())) std::ranges::for_each(bonus->propertys, add);
  for (int equipmentSlot = 0; equipmentSlot < EQUIPMENT_SLOT_COUNT; ++equipmentSlot)
    for (int gemNumber = 1; gemNumber <= SlotGems::GEM_COUNT; ++gemNumber)
      if (auto* gem = getBaoshiTemplate(equipmentSlot, gemNumber); gem && !gem->propertys.empty()) add(gem->propertys[0]);
  // The fraction is cut once, after adding everything: 1.6 + 1.6 gives 3, while cutting each value
  // first would give 2.
  fight = static_cast<int64_t>(sum);
  dispatch(playerInfo_baoshiUpdate);
}
