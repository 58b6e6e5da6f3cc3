#include "data/static/welfare/vip_template.h"

#include <algorithm>
#include <ranges>

#include "core/texts.h"
#include "data/static/table/define_table.h"

Table<VipTemplateList> allTemplates::vipTemplateList{58, "vip"};

std::string VipTemplateInfo::descript() const { return descriptions(descriptId); }

int VipTemplateList::getLevel(int64_t charged) const {
  for (auto& vip : getTemplates() | std::views::reverse)
    if (vip.recharge <= charged) return vip.level;
  return 0;
}

int VipTemplateList::maxLevel() const {
  return getTemplates().empty() ? 0 : std::ranges::max(getTemplates(), {}, &VipTemplateInfo::level).level;
}
