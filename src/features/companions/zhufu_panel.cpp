/*
 * Shows the wish value as a number, a bar and a countdown, either for information or as a warning
 * before the page closes. The constructor does all the filling; the chosen Use decides on the
 * layout, the buttons and whether hideFormClickContainer() closes the pop-up.
 */
#include "features/companions/zhufu_panel.h"

#include "core/global_manager.h"
#include "core/texts.h"
#include "core/words.h"
#include "data/model/system_date_info.h"
#include "data/static/companions/companion_template.h"
#include "engine/scene/label.h"
#include "ui/kit/controls/percent.h"
#include "ui/kit/windows/ui_panel_container.h"

float wishPercent(const Companion& companion) {
  auto* row = companion.getTemplate();
  // A wish of 30 with a top of 120 gives 25. Without a template row the bar is empty, and a wish
  // above the top still gives 100.
  return row ? std::clamp(percentOf(companion.wish, row->maxWishTop), 0.f, 100.f) : 0;
}

ZhufuPanel::ZhufuPanel(const Companion& companion, Use use)
    : PopUp(use == CloseWarning ? "xiaofeiClosePanel" : "xiaofeiZhufuPanel"), use_(use), countDown_(at<Label>("timeLabel")) {
  for (int line = 1; line <= 5; ++line) set(formatText("textLabel%s", line), texts(formatText("ZhufuPanel2.text%s", line)));
  set("zhufuLabel", companion.wish);
  showPercent("zhufuBar", wishPercent(companion));
  // Read once, so that the text and the countdown start from the same value.
  int64_t secondsLeft = companion.wishSecondsLeft();
  set("timeLabel", secondsLeft > 0 ? models::systemDateInfo->secondsToDateString8(secondsLeft) : texts("ZhufuPanel1.text1"));
  if (secondsLeft > 0) countDown_.start(static_cast<double>(secondsLeft));

  content().onTap([this] { dispose(); });
  // The information layout is complete here. In the warning, "ok_btn" closes just the pop-up and
  // the player stays on the page, while "cancel_btn" closes the page behind it.
  if (use != CloseWarning) return;
  set("ok_btn", texts("StageReturnPanel.text9"));
  set("cancel_btn", texts(Word::later));
  onTap("ok_btn", [this] { dispose(); });
  onClose("cancel_btn", [] { globalManager.uiPanelContainer->close(); });
}

void ZhufuPanel::hideFormClickContainer() {
  if (use_ == Information) dispose();
}
