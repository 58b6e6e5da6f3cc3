#include "hud/exit_copy_btn.h"

#include <cmath>

#include "core/events/trigger.h"
#include "core/global_data.h"
#include "core/sounds.h"
#include "core/texts.h"
#include "data/model/copies/copy_info.h"
#include "data/static/copies/copy_rules.h"
#include "data/static/copies/copy_template.h"
#include "engine/scene/label.h"
#include "protocol/copies.h"
#include "ui/kit/palette.h"
#include "ui/kit/windows/alert.h"

constexpr int RED_FROM = 30;

// Who leaves now has spent one of today's entries for nothing.
static bool losesAnEntry(int copyId) {
  constexpr int NO_LIMIT = 999;
  auto* copy = allTemplates::copyTemplateList->getTemplate(copyId);
  return copy && copy->dayTimes < NO_LIMIT && CopyRules::checkCount(copyId) && !models::copyInfo->getCopyInfo(copyId).over;
}

ExitCopyBtn::ExitCopyBtn() : timeLabel_(make<RimLabel>()), count_(*timeLabel_, CountDownLabel::Clock, RED_FROM) {
  name("exitBtn");
  timeLabel_->name("time");
  frame("icon/ui_exit_icon.png");
  touchable(true);
  onTap([this] { goOut(); });
  timeLabel_->fontSize(16);
  timeLabel_->y(-38);
  add(*timeLabel_);
}

void ExitCopyBtn::setTime(double seconds) {
  timeLabel_->tint(palette::brightLeaf);
  if (seconds > 0)
    return count_.startShown(static_cast<int64_t>(std::ceil(seconds)), [this] { timeLabel_->text(texts("ExitCopyBtn.text3")); });
  count_.stop();
  timeLabel_->text("");
}

void ExitCopyBtn::goOut() {
  sounds::playSound(sounds::BTN);
  if (globalData.currentCopyId <= 0) return bus().dispatch(GlobalEventType::trigger_backCity);
  bool duel = globalData.currentCopyId == CopyId::ZHANXIAN;
  auto question = duel ? "ExitCopyBtn.text2" : losesAnEntry(globalData.currentCopyId) ? "ExitCopyBtn.counted" : "ExitCopyBtn.text1";
  Alert::ask(*this, {.text = texts(question), .onOk = [] { SceneMessageSender::sendQuitCopy(); }});
}
