/*
 * Tells on which weekdays a calendar event takes place, and orders the events by their start.
 */
#include "data/static/activities/matter_template.h"

#include <algorithm>

#include "data/static/table/define_table.h"

Table<MatterTemplateList> allTemplates::matterTemplateList{54, "matter"};

// {0} means every day, {1, 3} Monday and Wednesday, and an empty list no day. The empty test must
// come first, because front() needs an element.
bool MatterTemplateInfo::isOn(int weekday) const { return !day.empty() && (day.front() == 0 || contains(day, weekday)); }

std::vector<const MatterTemplateInfo*> MatterTemplateList::matterList() const { return rowsSortedBy(&MatterTemplateInfo::startTime); }

const MatterTemplateInfo* MatterTemplateList::getTemplateByType(int type) const {
  // The list is sorted by start, so the first match is the earliest event.
  return firstWith(matterList(), type, &MatterTemplateInfo::type);
}
