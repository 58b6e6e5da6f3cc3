/*
 * Fills a talent board for the pet or the mount and raises the selected talent. The constructor
 * adds the slots with their texts and items, shows the current levels, and then listens for the
 * companion event after which infoUpdate() draws them again. Levels are read from
 * companion_.talentList whenever they are needed, and costs and properties come from rules_.
 * upgrade() changes no level itself: it sends a request, and the board follows what the companion
 * holds at the next event.
 */
#include "features/companions/talent_panel.h"

#include "core/events/companions.h"
#include "core/global_manager.h"
#include "core/texts.h"
#include "core/words.h"
#include "data/model/goods/goods_info_list.h"
#include "data/model/hero/self_player_info.h"
#include "features/companions/companion_checks.h"
#include "protocol/companions.h"
#include "ui/kit/companions/companion_figure.h"
#include "ui/tips/tips_manager.h"

// The result is needed for the base class constructor, before this object exists, so the function
// is static and takes the kind as a parameter instead of calling isPet(). The tables are static
// because the board gets views and references into them.
const TalentBoard::Words& TalentPanel::boardWords(CompanionKind::Kind kind) {
  static constexpr std::string_view PET_COLUMNS[] = {"FabaoPanel.text7", "PetTalentPanel.text9",  "PetTalentPanel.text10",
                                                     "FabaoPanel.text9", "PetTalentPanel.text12", "PetTalentPanel.text13"};
  static constexpr std::string_view RIDER_COLUMNS[] = {"FabaoPanel.text6",        "FabaoPanel.text7",        "FabaoPanel.text8",
                                                       "RiderTalentPanel.text11", "RiderTalentPanel.text12", "RiderTalentPanel.text13"};
  static constexpr Words PET{.backgroundPath = "outPic/ui_petTanlentBg.png",
                             .titleKey = "PetTalentPanel.text16",
                             .upgradeKey = "PetTalentPanel.text20",
                             .backKey = "PetTalentPanel.text19",
                             .attributeKeys = PET_COLUMNS};
  static constexpr Words RIDER{.backgroundPath = "outPic/ui_tianFu_Bg.png",
                               .titleKey = "RiderTalentPanel.text16",
                               .upgradeKey = "RiderTalentPanel.text19",
                               .backKey = "RiderTalentPanel.text18",
                               .attributeKeys = RIDER_COLUMNS};
  return kind == CompanionKind::pet ? PET : RIDER;
}

TalentPanel::TalentPanel(CompanionKind::Kind kind) : TalentBoard(kind, boardWords(kind)), rules_(kind) {
  constexpr float FIGURE_SCALE = 0.8f;
  constexpr int DESCRIPTION_ID_OFFSET = 100000;  // from the id of the item
  // Slots count from 1 and the list from 0, see levelAt(). Slot 3 of the pet takes its name from
  // "PetTalentPanel.text3". The slots have to be added before infoUpdate() shows levels in them.
  for (int slotNumber = 1; slotNumber <= std::ssize(companion_.talentList); ++slotNumber)
    addSlot(slotNumber, texts(formatText("%sTalentPanel.text%s", isPet() ? "Pet" : "Rider", slotNumber)), rules_.itemId(slotNumber),
            DESCRIPTION_ID_OFFSET + rules_.itemId(slotNumber));
  put<CompanionFigure>("show_panel", kind, companion_.stage, selfInfo().career).scale(FIGURE_SCALE);
  infoUpdate();
  companion_.addEventListener(GlobalEventType::companion_talents, &TalentPanel::infoUpdate, this);
}

// Also called directly by the constructor, so the board is filled without waiting for an event.
void TalentPanel::infoUpdate() {
  auto& levels = companion_.talentList;
  for (int slotNumber = 1; slotNumber <= std::ssize(levels); ++slotNumber) showLevel(slotNumber, levelAt(slotNumber));
  showTotals(rules_.totalProperties(levels), TalentRules::fight(levels));
  onRaised();
}

int TalentPanel::slotToUpgrade() const {
  // 0 means that no talent can be paid for. The board then falls back to a fixed slot, which is 1
  // for the pet and 2 for the mount.
  int affordable = firstAffordableTalent(companion_);
  if (affordable != 0) return affordable;
  return isPet() ? 1 : 2;
}

TalentBoard::NextLevel TalentPanel::nextLevel(int slotNumber) const {
  int next = levelAt(slotNumber) + 1;
  // At the highest level there is no row to look up, so an empty NextLevel is returned. Below it,
  // a talent at level 3 gets the cost and the properties of level 4.
  if (next > TalentRules::MAX_LEVEL) return {};
  return {rules_.itemId(slotNumber), TalentRules::getNeedCounts(next), rules_.levelProperties(slotNumber, next)};
}

void TalentPanel::upgrade() {
  int level = levelAt(selectedNumber_);
  // All levels that the owned items pay for are requested in one message. A count of 0 has two
  // possible causes, so the level decides whether the player reads that materials are missing or
  // that the talent is complete.
  int count = TalentRules::affordableLevels(level, models::goodsInfoList->getGoodsCount(rules_.itemId(selectedNumber_)));
  if (count > 0) CommonMessageAdder::promtTalentLevel(companion_.kind, selectedNumber_, count);
  else if (level < TalentRules::MAX_LEVEL) notice().showTip(texts(Word::notEnoughMaterials));
  else notice().showTip(texts(isPet() ? "PetTalentPanel.text14" : "RiderTalentPanel.text14"));
}

void TalentPanel::showSetBonusTip() { globalManager.tipsManager->open<TalentTip>(companion_); }

TalentTip::TalentTip(const Companion& companion) {
  // Stage 3 stands for level 30 in the title, followed by the number of talents that count for
  // this stage out of 7.
  auto stageOf = [&](int stage) {
    return Stage{formatText("%s%s%s (%s/7) ", texts(companion.kind == CompanionKind::pet ? "TalentTip.text2" : "TalentTip.text1"),
                            stage * 10, texts(Word::level), slotsAtStage(companion.talentList, stage)),
                 TalentRules(companion.kind).suitProperties(stage), TalentRules::getSuitFight(stage)};
  };
  // With stage 2 reached, the arguments are stages 2 and 3. With none reached, stage 1 is passed
  // with the flag false, so that it can be shown as not yet active. At MAX_SUIT_STAGE there is no
  // next stage to describe.
  int reachedStage = suitStage(companion.talentList);
  showStages(stageOf(std::max(reachedStage, 1)), reachedStage > 0,
             reachedStage < TalentRules::MAX_SUIT_STAGE ? std::optional(stageOf(reachedStage + 1)) : std::nullopt);
}
