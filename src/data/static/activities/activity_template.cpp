#include "data/static/activities/activity_template.h"

#include "data/static/hero/career_type.h"
#include "data/static/table/define_table.h"

Table<ActivityTemplateList> allTemplates::activityTemplateList{61, "activity"};
Table<ActivityAchievementTemplateList> allTemplates::activityAchievementTemplateList{97, "achievement"};

template <class Row>
static std::vector<const Row*> rowsOfType(const std::deque<Row>& rows, int type) {
  std::vector<const Row*> found;
  for (auto& row : rows)
    if (row.type == type) found.push_back(&row);
  return found;
}

std::vector<const ActivityTemplateInfo*> ActivityTemplateList::getInfoByType(int type) const { return rowsOfType(getTemplates(), type); }

int ActivityAchievementTemplateInfo::titleIdFor(int career) const {
  for (auto& pair : title)
    if (numberAt(pair, 0) == CareerType::getCareer(career)) return static_cast<int>(numberAt(pair, 1));
  return 0;
}

std::set<int> ActivityAchievementTemplateList::getTypes() const {
  std::set<int> types;
  for (auto& step : getTemplates()) types.insert(step.type);
  return types;
}

std::vector<const ActivityAchievementTemplateInfo*> ActivityAchievementTemplateList::getInfoByType(int type) const {
  return rowsOfType(getTemplates(), type);
}
