#include "data/static/activities/operate_template.h"

#include <algorithm>

#include "core/split.h"
#include "data/static/table/define_table.h"

Table<OperateActiveTemplateList> allTemplates::operateActiveTemplateList{105, "operate"};
Table<NewYearTemplateList> allTemplates::newYearTemplateList{132, "newYear"};
Table<GrowUpProjectTemplateList> allTemplates::growUpProjectTemplateList{106, "growUpProject"};

bool OperateActiveTemplateList::isCanShow() const {
  return std::ranges::any_of(getTemplates(), [](auto& row) { return row.periodOnServer().runs(); });
}

NumberLists NewYearTemplateInfo::awards() const {
  auto groups = changeStr1(award_list);
  if (groups.empty()) return {};
  NumberLists awards;
  for (auto& item : groups.front()) awards.push_back(numbersOf(item));
  return awards;
}

const NewYearTemplateInfo* NewYearTemplateList::getAwardByPercent(int score) const {
  return findBy(getTemplates(), score, &NewYearTemplateInfo::score);
}
