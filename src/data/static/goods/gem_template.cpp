#include "data/static/goods/gem_template.h"

#include "data/static/table/all_templates.h"
#include "data/static/hero/property_type.h"

const BaoshiTemplateInfo* BaoshiTemplateList::getGem(int place, int level) const {
  auto* kind = allTemplates.baoshiPlaceTemplateList->getTemplate(place);
  return kind ? getTemplate(kind->baoshiId, level) : nullptr;
}

int BaoshiTemplateList::getPropertyId(int place) const {
  auto* gem = getGem(place, 1);
  return gem && !gem->propertys.empty() ? gem->propertys[0].propertyId : 0;
}

std::string BaoshiTemplateList::getPropertyName(int place) const {
  int id = getPropertyId(place);
  return id ? PropertyType::getNameByType(id) : "";
}
