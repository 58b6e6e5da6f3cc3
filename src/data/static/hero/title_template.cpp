/*
 * Decides whether a title belongs to the client's channel and hands out the titles of one type
 * from an index. indexRow() fills that index as rows are read, and beginTable() empties it first,
 * so that no pointers to earlier rows stay behind.
 */
#include "data/static/hero/title_template.h"

#include <algorithm>

#include "core/global_data.h"
#include "data/static/table/define_table.h"

Table<TitleTemplateList> allTemplates::titleTemplateList{26, "title"};

bool TitleTemplateInfo::isForThisChannel() const {
  std::string channel = std::to_string(globalData.agentId) + "_" + globalData.childChannel;
  return agentIdList.empty() || contains(agentIdList, channel);
}

// An unknown type yields a shared static empty list, so the returned reference stays valid.
const std::vector<const TitleTemplateInfo*>& TitleTemplateList::getTitlesByType(TitleTemplateInfo::Type type) const {
  static const std::vector<const TitleTemplateInfo*> NONE;
  auto* titles = findIn(byType_, type);
  return titles ? *titles : NONE;
}
