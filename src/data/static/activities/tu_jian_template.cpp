/*
 * Finds the costume of an album series for a career and joins the bonuses of the groups that are
 * active.
 */
#include "data/static/activities/tu_jian_template.h"

#include "data/static/hero/career_type.h"
#include "data/static/table/define_table.h"

Table<TuJianTemplateList> allTemplates::tuJianTemplateList{117, "tuJian"};

int64_t TuJianTemplateInfo::costumeIdFor(Career career) const { return numberAt(fashionIdList, CareerType::getCareer(career) - 1); }

std::vector<PropertyInfo> TuJianTemplateInfo::bonusFor(size_t collected) const {
  std::vector<PropertyInfo> bonus;
  // Five collected items give tier 2, so property1 and property2 count; from eight items on, the
  // size check stops after the third group.
  for (size_t group = 0; group < groups().size() && group < tierOf(collected); ++group)
    bonus.insert(bonus.end(), groups()[group]->begin(), groups()[group]->end());
  return bonus;
}
