#include "data/static/companions/look_template.h"

#include "data/static/table/define_table.h"

Table<HuaXingTemplateList> allTemplates::huaxingTemplateList{95, "huaxing"};
Table<HuaXingStarTemplateList> allTemplates::huaXingStarTemplateList{114, "huaXingStar"};

GoodsEntry firstGoods(const NumberLists& lists) {
  if (lists.empty()) return {};
  return {intAt(lists[0], 0), intAt(lists[0], 1)};
}

std::vector<const HuaXingTemplateInfo*> HuaXingTemplateList::ofKind(CompanionKind::Kind kind) const {
  return rowsWith(kind, &HuaXingTemplateInfo::type);
}
