/*
 * Defines the table of the soul's tiers and collects what a soul of a given level adds. Each part
 * is looked up in the tier that this part has reached.
 */
#include "data/static/goods/wuhun_template.h"

#include <algorithm>

#include "data/static/table/define_table.h"

Table<WuHunTemplateList> allTemplates::wuhunTemplateList{64, "wuhun"};

PropertyInfo WuHunTemplateList::getPartProperty(int tier, int part) const {
  auto* row = getTemplate(tier);
  return row ? entryAt(row->attr1, part - 1) : PropertyInfo{};
}

std::vector<PropertyInfo> WuHunTemplateList::getPropertys(int level) const {
  std::vector<PropertyInfo> properties;
  if (auto* stage = getTemplate(getStage(level) * TIERS_PER_STAGE)) properties = stage->attr2;
  // At level 85, parts 1 to 5 take their values from tier 11 and parts 6 to 8 still from tier 10.
  // The stage is 1 then, so the bonus comes from tier 10.
  for (int part = 1; part <= PARTS; ++part) properties.push_back(getPartProperty(getPartLevel(level, part), part));
  return properties;
}
