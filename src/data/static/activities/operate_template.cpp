/*
 * Checks whether an operating activity is running, and reads the new year awards and finds their
 * rows by score.
 */
#include "data/static/activities/operate_template.h"

#include <algorithm>

#include "core/split.h"
#include "data/static/table/define_table.h"

Table<OperateActiveTemplateList> allTemplates::operateActiveTemplateList{105, "operate"};
Table<NewYearTemplateList> allTemplates::newYearTemplateList{132, "newYear"};
Table<GrowUpProjectTemplateList> allTemplates::growUpProjectTemplateList{106, "growUpProject"};

bool OperateActiveTemplateList::isCanShow(const ServerCalendar& calendar) const {
  // One running row is enough; an empty table gives false.
  return std::ranges::any_of(getTemplates(), [&](auto& row) { return row.periodOnServer().runs(calendar); });
}

// Just the part before the first ";" is parsed, so later groups are left out.
std::vector<Reward> NewYearTemplateInfo::awards() const { return column::parseRewards(entryAt(splitString(award_list, ";"), 0)); }

const NewYearTemplateInfo* NewYearTemplateList::getAwardByPercent(int score) const {
  // The score must match exactly; one that lies between two rows finds nothing and gives nullptr.
  return findBy(getTemplates(), score, &NewYearTemplateInfo::score);
}
