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

// Text key of the question that tells the player what is lost by leaving early.
static const char* question(int copyId) {
  constexpr int NO_LIMIT = 999;
  if (copyId == CopyId::ZHANXIAN) return "ExitCopyBtn.text2";
  if (models::copyInfo->getCopyInfo(copyId).over) return "ExitCopyBtn.text1";
  auto* copy = allTemplates::copyTemplateList->getTemplate(copyId);
  bool counted = copy && copy->dayTimes < NO_LIMIT && CopyRules::checkCount(copyId);
  return counted ? "ExitCopyBtn.counted" : "ExitCopyBtn.text1";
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
  Alert::ask(*this, {.text = texts(question(globalData.currentCopyId)), .onOk = [] { SceneMessageSender::sendQuitCopy(); }});
}
