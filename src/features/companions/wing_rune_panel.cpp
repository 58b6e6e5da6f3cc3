/*
 * Fills a talent board with the runes of the wing and raises the selected one. The constructor
 * adds the slots, shows the levels and listens for changes of the companion; infoUpdate() then
 * redraws levels and totals together. The methods that need levels or costs call ownRunes()
 * afresh, so no rune state is stored in this class.
 */
#include "features/companions/wing_rune_panel.h"

#include "core/events/companions.h"
#include "core/global_manager.h"
#include "core/texts.h"
#include "data/model/goods/goods_info_list.h"
#include "data/static/companions/wing_rune_template.h"
#include "features/companions/companion_checks.h"
#include "protocol/companions.h"
#include "ui/tips/template_tips.h"
#include "ui/tips/tips_manager.h"

namespace {
constexpr int SIDE_RUNES = WingRuneTemplateInfo::SIDE_RUNES;
constexpr int FIRST_DESCRIPTION_ID = 260672;  // id of the main rune's description; the other runes have the next ids
}  // namespace

// The items for the slots come from a Runes{} without the player's levels; nextLevel() asks again
// with the real ones. Side rune 3 is described by id 260675, which is FIRST_DESCRIPTION_ID + 3.
WingRunePanel::WingRunePanel()
    : TalentBoard(CompanionKind::wing,
                  {"outPic/ui_fuwenBg.png", "XiaofeiPanel.text53", "RiderTalentPanel.text19", "RiderTalentPanel.text18"}) {
  // "WingRunePanel.text1" to "text7" are the side runes, "text8" is the main one.
  for (int slotNumber = Runes::MAIN; slotNumber <= SIDE_RUNES; ++slotNumber)
    addSlot(slotNumber, texts(formatText("WingRunePanel.text%s", slotNumber == Runes::MAIN ? SIDE_RUNES + 1 : slotNumber)),
            Runes{}.itemForNextLevel(slotNumber), FIRST_DESCRIPTION_ID + slotNumber);
  infoUpdate();
  companion_.addEventListener(GlobalEventType::companion_info, &WingRunePanel::infoUpdate, this);
}

void WingRunePanel::infoUpdate() {
  Runes runes = ownRunes();
  for (int slotNumber = Runes::MAIN; slotNumber <= SIDE_RUNES; ++slotNumber) showLevel(slotNumber, runes.level(slotNumber));
  auto total = runes.totalProperties();
  // The combat power is computed from the summed properties, not added up rune by rune. The cast
  // cuts off a fraction.
  showTotals(total, static_cast<int64_t>(combatPowerOf(total)));
  onRaised();
}

int WingRunePanel::slotToUpgrade() const {
  // Keeps the player's selection as long as that rune can still be raised, so that repeated
  // upgrades stay on one rune. The comparison keeps a number below the first slot away from
  // canRaiseRune().
  if (selectedNumber_ >= Runes::MAIN && canRaiseRune(selectedNumber_)) return selectedNumber_;
  for (int slotNumber = 1; slotNumber <= SIDE_RUNES; ++slotNumber)
    if (canRaiseRune(slotNumber)) return slotNumber;
  // No side rune can be raised. The main rune is the fallback even if it cannot be raised either.
  return Runes::MAIN;
}

TalentBoard::NextLevel WingRunePanel::nextLevel(int slotNumber) const {
  Runes runes = ownRunes();
  return {runes.itemForNextLevel(slotNumber), runes.itemsForLevels(slotNumber, 1), runes.nextLevelProperties(slotNumber)};
}

void WingRunePanel::upgrade() {
  Runes runes = ownRunes();
  // Without an affordable level, the messages are tested in this order: there is no next row, the
  // main rune is too low, or items are missing. The last one is right only because the other two
  // were ruled out before.
  int count = runes.affordableLevels(selectedNumber_, models::goodsInfoList->getGoodsCount(runes.itemForNextLevel(selectedNumber_)));
  if (count > 0) CommonMessageAdder::wingRuneLevle(selectedNumber_, count);
  else if (!runes.nextRow(selectedNumber_)) notice().showTip(texts("WingRunePanel.text10"));
  else notice().showTip(texts(runes.needsHigherMainRune(selectedNumber_) ? "WingRunePanel.text12" : "WingRunePanel.text11"));
}

void WingRunePanel::showSetBonusTip() {
  int stage = suitStage(companion_.runeList);
  // Before stage 1 is reached, the tip gets stage 1 with the flag false, so it has a stage to
  // describe.
  globalManager.tipsManager->open<WingRuneTip>(std::max(stage, 1), stage > 0, companion_.runeList);
}
