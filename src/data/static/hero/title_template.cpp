#include "data/static/hero/title_template.h"

#include <algorithm>

#include "core/global_data.h"
#include "data/static/table/define_table.h"

Table<TitleTemplateList> allTemplates::titleTemplateList{26, "title"};

constexpr int OF_ONE_SEX = 1;  // two titles of this type are one: each sex sees its own

bool TitleTemplateInfo::isForThisChannel() const {
  return agentIdList.empty() ||
         std::ranges::find(agentIdList, std::to_string(globalData.agentId) + "_" + globalData.childChannel) != agentIdList.end();
}

const std::vector<const TitleTemplateInfo*>& TitleTemplateList::getTitlesByType(int type) const {
  static const std::vector<const TitleTemplateInfo*> NONE;
  auto at = byType_.find(type);
  return at == byType_.end() ? NONE : at->second;
}

int TitleTemplateList::getTitleLen(int type) const {
  auto& titles = getTitlesByType(type);
  if (type == 6) return static_cast<int>(std::ranges::count_if(titles, &TitleTemplateInfo::isForThisChannel));
  return std::max(0, static_cast<int>(titles.size()) - (type == OF_ONE_SEX));
}

int TitleTemplateList::getTitleFightValueLen(int type) const {
  auto& titles = getTitlesByType(type);
  auto strong = std::ranges::count_if(titles, [](auto* title) { return title->fight > 0; });
  return std::max(0, static_cast<int>(strong) - (type == OF_ONE_SEX));
}
