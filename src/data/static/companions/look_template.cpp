#include "data/static/companions/look_template.h"

#include "data/static/table/define_table.h"

Table<HuaXingTemplateList> allTemplates::huaxingTemplateList{95, "huaxing"};
Table<HuaXingStarTemplateList> allTemplates::huaXingStarTemplateList{114, "huaXingStar"};

GoodsEntry firstGoods(const std::vector<std::vector<int64_t>>& lists) {
  if (lists.empty()) return {};
  return {static_cast<int>(numberAt(lists[0], 0)), static_cast<int>(numberAt(lists[0], 1))};
}

std::vector<const HuaXingTemplateInfo*> HuaXingTemplateList::ofKind(int kind) const {
  std::vector<const HuaXingTemplateInfo*> looks;
  for (auto& look : getTemplates())
    if (look.type == kind) looks.push_back(&look);
  return looks;
}
