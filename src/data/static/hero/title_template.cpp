#include "data/static/hero/title_template.h"

#include <algorithm>

#include "core/global_data.h"
#include "data/static/table/define_table.h"

Table<TitleTemplateList> allTemplates::titleTemplateList{26, "title"};

bool TitleTemplateInfo::isForThisChannel() const {
  return agentIdList.empty() ||
         std::ranges::find(agentIdList, std::to_string(globalData.agentId) + "_" + globalData.childChannel) != agentIdList.end();
}

const std::vector<const TitleTemplateInfo*>& TitleTemplateList::getTitlesByType(int type) const {
  static const std::vector<const TitleTemplateInfo*> NONE;
  auto at = byType_.find(type);
  return at == byType_.end() ? NONE : at->second;
}
