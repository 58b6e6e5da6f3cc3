#include "features/support/gm_panel.h"

#include "core/events/global.h"
#include "core/global_data.h"
#include "core/notice.h"
#include "core/texts.h"
#include "data/model/hero/gm_info.h"
#include "protocol/hero.h"
#include "ui/kit/text/captions.h"

GMPanel::GMPanel() : SupportPage("GMpanel", "close_btn"), kind_(*this, 4, 1) {
  set("titleLabel", texts("GMPanel.text1"), "GM");
  set("Label_243190_Copy0", texts("GMPanel.text2"), "：");
  set("Label_243190_Copy1", texts("GMPanel.text3"), "：");
  set("kind1", texts("GMPanel.text4"), "BUG");
  setCaptions(*this, {{"kind2", "GMPanel.text5"}, {"kind3", "GMPanel.text6"}, {"kind4", "GMPanel.text7"}, {"send_btn", "GMPanel.text8"}});
  set("tips_label", globalData.config.gmpanelTip);
  keepTyped({"input"});
  onTap("send_btn", [this] { send(); });
  bus().addEventListener(GlobalEventType::global_gm, &GMPanel::sendComplete, this);
}

void GMPanel::send() {
  constexpr int PATIENCE = 10;  // seconds without an answer after which the player can send again
  if (awaited_) return notice().tip(texts("GMPanel.sending"));
  bool justThanked = patience_.getLeftTime() > 0;
  if (typed("input").empty()) return justThanked ? void() : notice().tip(texts("GMPanel.empty"));
  awaited_ = true;
  models::gmInfo->reported = typed("input");
  patience_.start(PATIENCE, [](int) {}, [this] { awaited_ = false; });
  CommonMessageAdder::sendGMBug(kind_.chosen(), models::gmInfo->reported);
}

void GMPanel::sendComplete(int result) {
  if (result == GmReportResult::TAKEN && models::gmInfo->reported == typed("input")) taken();
  awaited_ = false;
  patience_.start(1, [](int) {});
}
