/*
 * Lays out a companion's skill and equipment cells and updates them on request. The constructor
 * puts the cells into the layout and keeps pointers to them in skills_ and pieces_, which the
 * other methods use. Skills and slots are numbered from 1, the arrays from 0. stage_ starts at 0,
 * so call showStage() before a skill tooltip needs the stage.
 */
#include "ui/kit/companions/companion_gear_view.h"

#include "core/global_manager.h"
#include "core/texts.h"
#include "data/static/companions/refine_rules.h"
#include "data/static/hero/skill_template.h"
#include "engine/base/find.h"
#include "protocol/companion_gear.h"
#include "ui/kit/cells/five_equip_info_grid.h"
#include "ui/kit/cells/skill_info_grid.h"
#include "ui/tips/companion_skill_tip.h"
#include "ui/tips/tips_manager.h"

std::string gearSlotName(CompanionKind::Kind kind, int slotNumber) {
  constexpr int FIRST_TEXTS[] = {1, 5, 13, 9, 17, 21, 25};  // of "XiaofeiComparePanel.text1" to "text28", by CompanionKind
  // Kind 3 with slot 2 reads 13 + 2 - 1, which is "text14". The kind must be from 1 to 7, as it
  // selects the entry of the table.
  return texts(formatText("XiaofeiComparePanel.text%s", FIRST_TEXTS[companionFacts(kind).kind - 1] + slotNumber - 1));
}

CompanionGearView::CompanionGearView(CompanionKind::Kind kind, FiveEquipOwner owner) : View("companionGear"), facts_(companionFacts(kind)) {
  constexpr float SKILL_SIZE = 0.8f;
  for (auto [number, cell] : numbered(skills_)) {
    cell = &put<SkillInfoGrid>(formatText("skill_bg%s", number), kind);
    cell->scale(SKILL_SIZE);
    cell->setGoodsTempInfo(allTemplates::skillTemplateList->getTemplate(facts_.skillId(number)));
    // The number is copied into the handler, since the loop variable is gone when the tap comes.
    cell->setClickHandler([this, shown = number] { showSkillTip(shown); });
  }
  for (auto [slotNumber, cell] : numbered(pieces_)) cell = &put<FiveEquipInfoGrid>(formatText("animaEquip%s", slotNumber), owner);
  showRefinement(RefineInfo{});
}

void CompanionGearView::showStage(int stage) {
  stage_ = stage;
  for (int number = 1; number <= CompanionFacts::SKILLS; ++number) skill(number).setGray(stage < CompanionStage::toUnlockSkill(number));
}

void CompanionGearView::showPiece(int slotNumber, const Ref<FiveEquipInfo>& piece, std::string_view placeName) {
  // A slot number outside the array makes at() throw, before the label is changed.
  pieces_.at(slotNumber - 1)->setInfo(piece);
  set(formatText("placeLabel%s", slotNumber), placeName);
}

void CompanionGearView::showRefinement(const RefineInfo& refinement) {
  // Hidden first, so that a slot missing from the new data does not keep its earlier bar.
  for (int slotNumber = 1; slotNumber <= CompanionFacts::GEAR_SLOT_COUNT; ++slotNumber) show(formatText("barBg%s", slotNumber), false);
  for (auto& piece : refinement.pieces) {
    if (piece.position < 1) continue;
    // Positions may run past the slot count: with four slots, position 6 gives (6 - 1) % 4 + 1 =
    // 2.
    int slotNumber = (piece.position - 1) % CompanionFacts::GEAR_SLOT_COUNT + 1;
    show(formatText("barBg%s", slotNumber), true);
    showPercent(formatText("jingLian_bar%s", slotNumber), Refining::progressPercent(piece.level, piece.progress));
  }
}

void CompanionGearView::showSkillTip(int number) {
  // Stage and level are read at the tap, so the tooltip has the values set last.
  if (auto* row = allTemplates::skillTemplateList->getTemplate(facts_.skillId(number)))
    globalManager.tipsManager->open<XiaofeiSkillTipPanel>(*row, CompanionStage::toUnlockSkill(number), facts_.kind, stage_,
                                                          skill(number).getLevel());
}
