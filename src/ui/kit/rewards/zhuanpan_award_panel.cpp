/*
 * Shows prizes in numbered slots. Rewards go through the shared cell filling, while skills get
 * cells of their own in the same slots.
 */
#include "ui/kit/rewards/zhuanpan_award_panel.h"

#include "core/texts.h"
#include "core/words.h"
#include "data/static/hero/skill_template.h"
#include "ui/kit/cells/skill_info_grid.h"
#include "ui/kit/rewards/claim.h"

ZhuanpanAwardPanel::ZhuanpanAwardPanel() : PopUp("zhuanAwardPanel", "quitBtn_Copy0") { set("quitBtn_Copy0", texts(Synonym::ok)); }

void ZhuanpanAwardPanel::show(const Rewards& rewards) { fillCells(*this, "item", SLOT_COUNT, rewards); }

void ZhuanpanAwardPanel::showSkill(const std::vector<Skill>& skills) {
  // Filling with no rewards hides and clears every slot, so nothing from an earlier prize remains;
  // used slots are shown again below.
  fillCells(*this, "item", SLOT_COUNT, {});
  int number = 0;
  for (auto& skill : skills) {
    // An entry without info uses up no slot, so the next skill moves forward. Skills beyond the
    // tenth are dropped.
    if (!skill.info || number == SLOT_COUNT) continue;
    ++number;
    std::string holder = formatText("item%s", number);
    show(holder, true);
    auto& cell = put<SkillInfoGrid>(holder);
    cell.setGoodsTempInfo(skill.info);
    cell.setLevel(1);
    cell.setSkillType(skill.info->skillType);
    cell.setClickHandler(skill.tapped);
  }
}
