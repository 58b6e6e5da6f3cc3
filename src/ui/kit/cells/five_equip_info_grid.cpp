/*
 * Shows a piece of companion equipment with the stage, strength and glow read from it. setInfo()
 * keeps the piece, passes its template to the base cell and then sets the marks again, so the same
 * call fills, changes or empties a cell.
 */
#include "ui/kit/cells/five_equip_info_grid.h"

#include "core/global_manager.h"
#include "core/texts.h"
#include "data/static/companions/five_equip_template.h"
#include "ui/kit/palette.h"
#include "ui/tips/five_equip_tip.h"
#include "ui/tips/tips_manager.h"

// The item quality that has the same glow as this strength level.
static int qualityWithSameGlow(int strengthLevel) {
  if (strengthLevel >= 16) return 6;
  if (strengthLevel >= 13) return 5;
  if (strengthLevel >= 10) return 4;
  return strengthLevel >= 0 ? 3 : 0;
}

void FiveEquipInfoGrid::setInfo(const Ref<FiveEquipInfo>& piece, bool withMarks) {
  equipInfo_ = piece;
  setGoodsTempInfo(piece ? piece->getTemplate() : nullptr);
  bool hasMarks = piece && withMarks;
  int strengthLevel = hasMarks ? piece->strengthLevel : 0;
  showStage(stageLabel_, hasMarks ? piece->stage : 0);
  showText(strengthLabel_, strengthLevel > 0 ? "+" + std::to_string(strengthLevel) : "", {1, -1}, palette::ivory);
  // A piece with strength 0 still glows like quality 3; no glow needs a missing piece or withMarks
  // = false.
  setQualityEffect(hasMarks ? qualityWithSameGlow(strengthLevel) : 0);
}

void FiveEquipInfoGrid::singleClick() {
  // An empty cell ignores single taps, even if a click handler is set.
  if (!equipInfo_) return;
  if (hasClickHandler()) BaseGrid::singleClick();
  else if (equipInfo_->getTemplate()) globalManager.tipsManager->open<FiveEquipTip>(*equipInfo_, owner_);
}
