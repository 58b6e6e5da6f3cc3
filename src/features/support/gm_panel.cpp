/*
 * Sends the typed report with the ticked kind and waits for its answer before taking another.
 * sendReport() remembers the text and locks the page; the answer arrives as a global event in
 * sendComplete(), which unlocks it. Without an answer the countdown unlocks it after 10 seconds.
 */
#include "features/support/gm_panel.h"

#include "core/events/global.h"
#include "core/global_data.h"
#include "core/notice.h"
#include "core/texts.h"
#include "data/model/hero/gm_info.h"
#include "engine/app/touches.h"
#include "protocol/hero.h"
#include "ui/kit/text/captions.h"

GMPanel::GMPanel() : SupportPage("GMpanel", "close_btn"), kind_(*this, 4, 1) {
  set("titleLabel", texts("GMPanel.text1"), "GM");
  set("Label_243190_Copy0", texts("GMPanel.text2"), "：");
  set("Label_243190_Copy1", texts("GMPanel.text3"), "：");
  set("kind1", texts("GMPanel.text4"), "BUG");
  setCaptions(*this, {{"kind2", "GMPanel.text5"}, {"kind3", "GMPanel.text6"}, {"kind4", "GMPanel.text7"}, {"send_btn", "GMPanel.text8"}});
  set("tips_label", globalData.config.gmpanelTip);
  keepDrafts({"input"});
  onTap("send_btn", [this] { sendReport(); });
  bus().addEventListener(GlobalEventType::global_gm, &GMPanel::sendComplete, this);
}

void GMPanel::sendReport() {
  constexpr int ANSWER_TIMEOUT_SECONDS = 10;
  if (isAwaitingAnswer_) return notice().showTip(texts("GMPanel.sending"));
  if (!touches().acceptTap("report")) return;  // the answer to the first tap has already emptied the text
  isAwaitingAnswer_ = true;
  models::gmInfo->reported = inputText("input");
  answerTimeout_.start(ANSWER_TIMEOUT_SECONDS, [](int) {}, [this] { isAwaitingAnswer_ = false; });
  // Box 1 is ticked from the start, so the kind is a number from 1 to 4.
  CommonMessageAdder::sendGMBug(GmReportRequest::Kind{kind_.selectedBox()}, models::gmInfo->reported);
}

void GMPanel::sendComplete(bool isTaken) {
  // If the player has typed on while waiting, the text differs from the reported one and stays.
  if (isTaken && models::gmInfo->reported == inputText("input")) clearInputs();
  isAwaitingAnswer_ = false;
  // Otherwise the old countdown could unlock the page in the middle of the next report.
  answerTimeout_.stop();
}
