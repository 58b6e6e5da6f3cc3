#pragma once
#include <algorithm>

#include "data/static/table/template_list.h"

struct ExperienceTemplateInfo {
  int level = 0;
  int64_t exp = 0;       // of the step that ends at this level
  int64_t totalExp = 0;  // with which the level is reached

  void fields(auto& io) { io.int32(level).number(exp).number(totalExp); }
};

class ExperienceTemplateList : public TemplateList<ExperienceTemplateInfo, &ExperienceTemplateInfo::level> {
 public:
  int maxLevel() const { return getTemplates().empty() ? 0 : std::ranges::max(getTemplates(), {}, &ExperienceTemplateInfo::level).level; }
};

namespace allTemplates {
extern Table<ExperienceTemplateList> experienceTemplateList;
}
