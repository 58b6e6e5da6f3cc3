#pragma once
// The skills of a career that is not awakened, in one column.

#include "features/skills/base_skill_panel.h"

class SkillPanel : public BaseSkillPanel {
 public:
  SkillPanel();
};
