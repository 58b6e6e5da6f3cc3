/*
 * Finds gems by equipment slot in two steps: the place table turns the slot into a kind, and the
 * kind and a level select the row. The property and its name build on that lookup, so both tables
 * must be filled before.
 */
#include "data/static/goods/gem_template.h"

#include "data/static/hero/property_type.h"
#include "data/static/table/define_table.h"
#include "engine/base/log.h"
#include "engine/base/text.h"

Table<BaoshiPlaceTemplateList> allTemplates::baoshiPlaceTemplateList{38, "baoshiPlace"};
Table<BaoshiExpTemplateList> allTemplates::baoshiExpTemplateList{39, "baoshiExp"};
Table<BaoshiTemplateList> allTemplates::baoshiTemplateList{40, "baoshi"};
Table<BaoshiAdditionTemplateList> allTemplates::baoshiAdditionTemplateList{41, "baoshiAddition"};

const BaoshiTemplateInfo* BaoshiTemplateList::getGem(int equipmentSlot, int level) const {
  auto* kind = allTemplates::baoshiPlaceTemplateList->getTemplate(equipmentSlot);
  return kind ? getTemplate(kind->baoshiId, level) : nullptr;
}

int BaoshiTemplateList::getPropertyId(int equipmentSlot) const {
  // The row of level 1 stands for the whole kind, so a kind without that row counts as missing
  // even if it has higher levels.
  auto* gem = getGem(equipmentSlot, 1);
  if (!gem) logOnce(formatText("gem %s", equipmentSlot), formatText("表错了啊，位置没有数据：%s", equipmentSlot));
  return gem ? entryAt(gem->propertys, 0).propertyId : 0;
}

std::string BaoshiTemplateList::getPropertyName(int equipmentSlot) const {
  int id = getPropertyId(equipmentSlot);
  return id ? PropertyType::getNameByType(id) : "";
}
