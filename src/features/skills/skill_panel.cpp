/*
 * Builds a card for each skill of the career, puts it in a list and lets a tap select it.
 */
#include "features/skills/skill_panel.h"

#include "core/words.h"
#include "data/model/hero/self_player_info.h"
#include "data/static/hero/career_type.h"
#include "engine/scene/scroll.h"
#include "features/skills/skill_item_grid.h"

SkillPanel::SkillPanel() : BaseSkillPanel("SkillPanel", Word::atTopLevel) {
  if (int career = selfInfo().career; career >= CareerType::career1 && career <= CareerType::career6)
    showArt("portrait", formatText("outPic/careerBg%s.png", career));
  for (auto* skill : careerSkills()) {
    auto cell = make<SkillItemGrid>();
    cell->setSkillTemplate(skill);
    cell->onTap("card", [this, card = cell.get()] { selectSkill(card); });
    at<ListView>("item_panel").push(*cell);
    gridList_.push_back(cell.get());
  }
  // Comes last because it chooses from gridList_ and reads the upgrade state that filling the
  // cards has set.
  selectASkill();
}
