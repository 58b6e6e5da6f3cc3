/*
 * Shows the time left in a dungeon and handles the tap on the button: in a dungeon it asks before
 * quitting, elsewhere it requests the return to town without a question. The question is chosen at
 * the moment of the tap, from the rules and state of the current copy.
 */
#include "hud/exit_copy_btn.h"

#include <cmath>

#include "core/events/trigger.h"
#include "core/global_data.h"
#include "core/sounds.h"
#include "core/texts.h"
#include "data/model/copies/copy_info.h"
#include "data/static/copies/copy_rules.h"
#include "data/static/copies/copy_template.h"
#include "data/static/world/map_template.h"
#include "engine/scene/label.h"
#include "protocol/copies.h"
#include "ui/kit/palette.h"
#include "ui/kit/windows/alert.h"

constexpr int RED_FROM_SECONDS = 30;

// The question tells the player what is lost by leaving early.
static const char* leavingQuestionKey(int copyId) {
  constexpr int UNLIMITED_ENTRIES = 999;
  // Tested first, so this warning is given even if the copy is already over.
  if (CopyRules::has(copyId, CopyRules::LeavingIsDefeat)) return "ExitCopyBtn.text2";
  if (models::copyInfo->getCopyInfo(copyId).over) return "ExitCopyBtn.text1";
  auto* copy = allTemplates::copyTemplateList->getTemplate(copyId);
  // An entry is at stake only if all three hold: a copy with 2 entries a day that the rules count
  // gets the warning, one with 999 does not.
  bool usesEntry = copy && copy->dayTimes < UNLIMITED_ENTRIES && CopyRules::checkCount(copyId);
  return usesEntry ? "ExitCopyBtn.counted" : "ExitCopyBtn.text1";
}

// The countdown takes a reference to the label, so timeLabel_ must stay declared before
// countDown_.
ExitCopyBtn::ExitCopyBtn() : timeLabel_(make<RimLabel>()), countDown_(*timeLabel_, CountDownLabel::Clock, RED_FROM_SECONDS) {
  name("exitBtn");
  timeLabel_->name("time");
  frame("icon/ui_exit_icon.png");
  touchable(true);
  onTap([this] { askToLeave(); });
  timeLabel_->fontSize(16);
  timeLabel_->y(-38);
  add(*timeLabel_);
}

void ExitCopyBtn::setTime(double seconds) {
  timeLabel_->tint(palette::brightLeaf);
  // Rounded up, so that 0.4 seconds starts at 1 and a positive time never starts at 0.
  if (seconds > 0)
    return countDown_.showAndStart(static_cast<int64_t>(std::ceil(seconds)), [this] { timeLabel_->text(texts("ExitCopyBtn.text3")); });
  // Stopped before the text is cleared, otherwise the countdown would write over it again.
  countDown_.stop();
  timeLabel_->text("");
}

void ExitCopyBtn::askToLeave() {
  sounds::playSound(sounds::BTN);
  if (!isInCopy()) return bus().dispatch(GlobalEventType::trigger_backCity);
  Alert::ask(*this, {.text = texts(leavingQuestionKey(globalData.currentCopyId)), .onOk = [] { SceneMessageSender::sendQuitCopy(); }});
}
