#include "features/skills/skill_panel.h"

#include "engine/scene/scroll.h"
#include "features/skills/skill_item_grid.h"

SkillPanel::SkillPanel() : BaseSkillPanel("SkillPanel", "SkillPanel.text4") {
  for (auto* skill : careerSkills()) {
    auto cell = make<SkillItemGrid>();
    cell->setSkillTemplate(skill);
    cell->onTap("card", [this, chosen = cell.get()] { selectSkill(chosen); });
    at<ListView>("item_panel").push(*cell);
    gridList_.push_back(cell.get());
  }
  selectASkill();
}
