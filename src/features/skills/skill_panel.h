#pragma once
// Shows the skills in one column, for heroes whose career does not have its second form yet.

#include "features/skills/base_skill_panel.h"

class SkillPanel : public BaseSkillPanel {
 public:
  SkillPanel();
};
