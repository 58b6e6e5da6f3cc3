#pragma once
#include "data/static/table/template_list.h"

struct ExperienceTemplateInfo {
  int level = 0;
  int64_t exp = 0;       // experience from the previous level to this one
  int64_t totalExp = 0;  // total experience at which the level is reached

  void fields(auto& io) { io.int32(level).number(exp).number(totalExp); }
};

class ExperienceTemplateList : public TemplateList<ExperienceTemplateInfo, &ExperienceTemplateInfo::level> {
 public:
  int64_t totalExpAt(int level) const {  // 0 if there is no such level
    auto* row = getTemplate(level);
    return row ? row->totalExp : 0;
  }
  int64_t expToNextLevel(int level) const {  // experience from this level to the next; 0 at the highest level
    auto* next = getTemplate(level + 1);
    return next ? next->exp : 0;
  }
  int maxLevel() const { return highestKey(); }
};

namespace allTemplates {
extern Table<ExperienceTemplateList> experienceTemplateList;
}
