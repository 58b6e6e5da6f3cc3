#include "ui/kit/cells/five_equip_info_grid.h"

#include "core/global_manager.h"
#include "core/texts.h"
#include "data/static/companions/five_equip_template.h"
#include "ui/kit/palette.h"
#include "ui/tips/five_equip_tip.h"
#include "ui/tips/tips_manager.h"

// The glow depends on the strength level. Returns the item quality that has the same glow.
static int shineOfStrength(int level) { return level >= 16 ? 6 : level >= 13 ? 5 : level >= 10 ? 4 : level >= 0 ? 3 : 0; }

void FiveEquipInfoGrid::setInfo(const Ref<FiveEquipInfo>& piece, bool withMarks) {
  equipInfo_ = piece;
  setGoodsTempInfo(piece ? piece->getTemplate() : nullptr);
  bool marked = piece && withMarks;
  showStage(stageLabel_, marked ? piece->stage : 0);
  showText(strengthLabel_, marked && piece->strengthLevel > 0 ? "+" + std::to_string(piece->strengthLevel) : "", {1, -1}, palette::ivory);
  setQualityEffect(marked ? shineOfStrength(piece->strengthLevel) : 0);
}

void FiveEquipInfoGrid::singleClick() {
  if (!equipInfo_) return;
  if (hasClickHandler()) BaseGrid::singleClick();
  else if (equipInfo_->getTemplate()) globalManager.tipsManager->open<FiveEquipTip>(*equipInfo_, owner_);
}
