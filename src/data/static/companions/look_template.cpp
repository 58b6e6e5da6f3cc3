/*
 * Defines the tables of special appearances and of star levels, and picks out the appearances of
 * one kind.
 */
#include "data/static/companions/look_template.h"

#include "data/static/table/define_table.h"

Table<HuaXingTemplateList> allTemplates::huaxingTemplateList{95, "huaxing"};
Table<HuaXingStarTemplateList> allTemplates::huaXingStarTemplateList{114, "huaXingStar"};

// Matches on type alone, which is just half of the grid's key; the result is empty if no row has
// this kind.
std::vector<const HuaXingTemplateInfo*> HuaXingTemplateList::ofKind(CompanionKind::Kind kind) const {
  return rowsWith(kind, &HuaXingTemplateInfo::type);
}
