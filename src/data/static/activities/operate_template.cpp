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

std::vector<std::vector<int64_t>> NewYearTemplateInfo::awards() const {
  auto groups = changeStr1(award_list);
  if (groups.empty()) return {};
  std::vector<std::vector<int64_t>> awards;
  for (auto& item : groups.front()) awards.push_back(numbersOf(item));
  return awards;
}

const NewYearTemplateInfo* NewYearTemplateList::getAwardByPercent(int score) const {
  auto found = std::ranges::find(getTemplates(), score, &NewYearTemplateInfo::score);
  return found == getTemplates().end() ? nullptr : &*found;
}
