#include "data/static/activities/open_template.h"

#include <algorithm>

#include "core/global_data.h"
#include "data/model/system_date_info.h"
#include "data/static/table/define_table.h"

Table<OpenTemplateList> allTemplates::openTemplateList{86, "open"};

bool OpenTemplateInfo::isOpen() const {
  constexpr int64_t DAY = 86400;
  auto& clock = *models::systemDateInfo;
  int64_t now = clock.getSystemTime() / 1000, firstDay = globalData.openTime - globalData.openTime % DAY - clock.timeZoneSecond;
  if (now < beginData || now >= finishData || now < firstDay + begin * DAY || now >= firstDay + finish * DAY) return false;
  std::string channel = std::to_string(globalData.agentId) + "_" + globalData.childChannel;
  return agentIdList.empty() || std::ranges::find(agentIdList, channel) != agentIdList.end();
}

const OpenTemplateInfo* OpenTemplateList::getStageInfo(int type, int stage) const {
  auto wanted = [=, condition = std::to_string(stage)](const OpenTemplateInfo& row) {
    return row.showType == OpenTemplateInfo::STAGES && row.type == type && row.conditionList == condition && row.isOpen();
  };
  auto found = std::ranges::find_if(getTemplates(), wanted);
  return found == getTemplates().end() ? nullptr : &*found;
}
