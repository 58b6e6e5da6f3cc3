#include "data/static/activities/matter_template.h"

#include <algorithm>

#include "data/model/system_date_info.h"
#include "data/static/table/define_table.h"

Table<MatterTemplateList> allTemplates::matterTemplateList{54, "matter"};

std::string MatterTemplateInfo::getTimeString() const {
  auto& clock = *models::systemDateInfo;
  return clock.secondsToDateString3(startTime) + " - " + clock.secondsToDateString3(endTime);
}

bool MatterTemplateInfo::isOn(int weekday) const { return !day.empty() && (day.front() == 0 || std::ranges::count(day, weekday) > 0); }

std::vector<const MatterTemplateInfo*> MatterTemplateList::matterList() const {
  std::vector<const MatterTemplateInfo*> rows;
  for (auto& row : getTemplates()) rows.push_back(&row);
  std::ranges::stable_sort(rows, {}, &MatterTemplateInfo::startTime);
  return rows;
}

const MatterTemplateInfo* MatterTemplateList::getTemplateByType(int type) const {
  for (auto* row : matterList())
    if (row->type == type) return row;
  return nullptr;
}
