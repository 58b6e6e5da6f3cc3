/*
 * Selects activities and achievement steps by type, and finds the title that a step gives to a
 * career. The lists hold pointers to table rows, not copies.
 */
#include "data/static/activities/activity_template.h"

#include "data/static/hero/career_type.h"
#include "data/static/table/define_table.h"

Table<ActivityTemplateList> allTemplates::activityTemplateList{61, "activity"};
Table<ActivityAchievementTemplateList> allTemplates::activityAchievementTemplateList{97, "achievement"};

std::vector<const ActivityTemplateInfo*> ActivityTemplateList::getInfoByType(int type) const {
  return rowsWith(type, &ActivityTemplateInfo::type);
}

int ActivityAchievementTemplateInfo::titleIdFor(Career career) const {
  // Titles are stored per base career, so the player's career is converted before the search.
  auto* found = findBy(title, CareerType::getCareer(career), &CareerTitle::career);
  return found ? found->titleId : 0;
}

std::set<int> ActivityAchievementTemplateList::getTypes() const {
  // Steps of one achievement share a type; the set keeps it once and sorts the types in ascending
  // order.
  std::set<int> types;
  for (auto& step : getTemplates()) types.insert(step.type);
  return types;
}

std::vector<const ActivityAchievementTemplateInfo*> ActivityAchievementTemplateList::getInfoByType(int type) const {
  return rowsWith(type, &ActivityAchievementTemplateInfo::type);
}
