/*
 * Shows the gear of one companion: its skills, its pieces with the names of their places, and a
 * refinement bar for each place. The constructor fixes the kind and creates the cells, which the
 * other methods then fill independently of each other. showStage() also keeps the stage, because
 * the tip of a tapped skill needs it.
 */
#include "ui/kit/shared/companion_gear_view.h"

#include "core/global_manager.h"
#include "data/static/companions/refine_rules.h"
#include "data/static/hero/skill_template.h"
#include "ui/kit/cells/five_equip_info_grid.h"
#include "ui/kit/cells/skill_info_grid.h"
#include "ui/tips/companion_skill_tip.h"
#include "ui/tips/tips_manager.h"

CompanionGearView::CompanionGearView(int kind, FiveEquipOwner owner) : View("companionGear"), facts_(companionFacts(kind)) {
  constexpr float SKILL_SIZE = 0.8f;
  int number = 0;
  for (auto& cell : skills_) {
    cell = &put<SkillInfoGrid>(filled("skill_bg%s", ++number), kind);
    cell->scale(SKILL_SIZE);
    cell->setGoodsTempInfo(allTemplates::skillTemplateList->getTemplate(facts_.skillId(number)));
    // number is captured by value, so each cell keeps its own while the loop counts on.
    cell->setClickHandler([this, number] { showSkillTip(number); });
  }
  int place = 0;
  for (auto& cell : pieces_) cell = &put<FiveEquipInfoGrid>(filled("animaEquip%s", ++place), owner);
  showRefinement({});
}

void CompanionGearView::showStage(int stage) {
  stage_ = stage;
  for (int number = 1; number <= CompanionFacts::SKILLS; ++number) skill(number).setGray(stage < CompanionStage::ofSkill(number));
}

// place counts from 1, the array from 0; at() throws for a place outside it.
void CompanionGearView::showPiece(int place, const Ref<FiveEquipInfo>& piece, std::string_view placeName) {
  pieces_.at(static_cast<size_t>(place - 1))->setInfo(piece);
  set(filled("placeLabel%s", place), placeName);
}

void CompanionGearView::showRefinement(const std::vector<RefineEntry>& entries) {
  // Hiding all bars first clears the places that have no entry this time.
  for (int place = 1; place <= CompanionFacts::PLACES; ++place) show(filled("barBg%s", place), false);
  for (auto& entry : entries) {
    if (entry.place < 1) continue;
    // Higher place numbers are folded back onto the bars: with four places, 5 becomes 1 and 8
    // becomes 4.
    int place = (entry.place - 1) % CompanionFacts::PLACES + 1;
    show(filled("barBg%s", place), true);
    percent(filled("jingLian_bar%s", place), Refining::percent(entry.level, entry.progress));
  }
}

void CompanionGearView::showSkillTip(int number) {
  if (auto* row = allTemplates::skillTemplateList->getTemplate(facts_.skillId(number)))
    globalManager.tipsManager->open<XiaofeiSkillTipPanel>(*row, CompanionStage::ofSkill(number), facts_.kind, stage_,
                                                          skill(number).getLevel());
}
