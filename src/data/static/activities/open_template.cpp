#include "data/static/activities/open_template.h"

#include <algorithm>

#include "core/global_data.h"
#include "data/static/table/define_table.h"

Table<OpenTemplateList> allTemplates::openTemplateList{86, "open"};

bool OpenTemplateInfo::isOpen() const {
  if (!period().runs()) return false;
  std::string channel = std::to_string(globalData.agentId) + "_" + globalData.childChannel;
  return agentIdList.empty() || std::ranges::find(agentIdList, channel) != agentIdList.end();
}

int64_t OpenTemplateInfo::condition(int index) const { return numberAt(splitStringToInt(conditionList, ","), index); }

int64_t OpenTemplateInfo::shown(size_t index) const { return index < showList.size() ? toNumber(showList[index]).value_or(0) : 0; }

int64_t OpenTemplateInfo::claimsEarned(int64_t amount) const {
  return condition() > 0 ? std::min<int64_t>(amount / condition(), count) : 0;
}

const OpenTemplateInfo* OpenTemplateList::getStageInfo(int type, int stage) const {
  auto wanted = [=, condition = std::to_string(stage)](const OpenTemplateInfo& row) {
    return row.showType == OpenTemplateInfo::STAGES && row.type == type && row.conditionList == condition && row.isOpen();
  };
  auto found = std::ranges::find_if(getTemplates(), wanted);
  return found == getTemplates().end() ? nullptr : &*found;
}
