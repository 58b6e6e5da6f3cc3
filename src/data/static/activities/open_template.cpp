/*
 * Decides whether an award is available to this client and how often a given amount earns it. The
 * numbers in the list columns stay text and are converted when they are read.
 */
#include "data/static/activities/open_template.h"

#include <algorithm>

#include "core/global_data.h"
#include "data/static/table/define_table.h"

Table<OpenTemplateList> allTemplates::openTemplateList{86, "open"};

bool OpenTemplateInfo::isOpen(const ServerCalendar& calendar) const {
  if (!period().runs(calendar)) return false;
  // Compared as text, so it must have the same form as the entries in agentIdList.
  std::string channel = std::to_string(globalData.agentId) + "_" + globalData.childChannel;
  return agentIdList.empty() || contains(agentIdList, channel);
}

int64_t OpenTemplateInfo::condition(int index) const { return numberAt(splitStringToInt(conditionList, ","), index); }

int64_t OpenTemplateInfo::shown(int index) const { return toNumber(entryAt(showList, index)).value_or(0); }

int64_t OpenTemplateInfo::claimsEarned(int64_t amount) const {
  // With condition 100 and count 3, an amount of 250 earns 2 and 900 earns 3. A condition of 0,
  // also from an empty list, earns nothing and is kept out of the division.
  return condition() > 0 ? std::min<int64_t>(amount / condition(), count) : 0;
}

const OpenTemplateInfo* OpenTemplateList::getStageInfo(int type, int stage, const ServerCalendar& calendar) const {
  // The stage is compared with the whole text: "5" matches stage 5, but "5,6" does not.
  for (auto* row : rowsWith(OpenTemplateInfo::STAGE_AWARD_SHOW_TYPE, &OpenTemplateInfo::showType))
    if (row->type == type && row->conditionList == std::to_string(stage) && row->isOpen(calendar)) return row;
  return nullptr;
}
