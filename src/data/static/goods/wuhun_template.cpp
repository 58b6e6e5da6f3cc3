#include "data/static/goods/wuhun_template.h"

#include <algorithm>

#include "data/static/table/define_table.h"

Table<WuHunTemplateList> allTemplates::wuhunTemplateList{64, "wuhun"};

PropertyInfo WuHunTemplateList::getPartProperty(int tier, int part) const {
  auto* row = getTemplate(tier);
  auto index = static_cast<size_t>(part - 1);
  return row && index < row->attr1.size() ? row->attr1[index] : PropertyInfo{};
}

std::vector<PropertyInfo> WuHunTemplateList::getPropertys(int level) const {
  std::vector<PropertyInfo> properties;
  if (auto* stage = getTemplate(getStage(level) * TIERS_PER_STAGE)) properties = stage->attr2;
  for (int part = 1; part <= PARTS; ++part) properties.push_back(getPartProperty(getPartLevel(level, part), part));
  return properties;
}

int WuHunTemplateList::maxLevel() const {
  return getTemplates().empty() ? 0 : std::ranges::max(getTemplates(), {}, &WuHunTemplateInfo::wuhunLevel).wuhunLevel;
}
