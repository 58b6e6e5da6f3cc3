/*
 * Opens the support page that fits the edition and handles the server's answer to a report. The
 * answer handler belongs to the installation and not to the page, so a report is finished even
 * when its page is closed.
 */
#include "features/support/install.h"

#include "core/events/global.h"
#include "core/events/modules.h"
#include "core/game.h"
#include "core/global_data.h"
#include "core/notice.h"
#include "core/texts.h"
#include "data/model/hero/gm_info.h"
#include "features/support/gm_panel.h"
#include "features/support/help_panel.h"
#include "protocol/hero.h"
#include "ui/kit/windows/container_manager.h"
#include "ui/kit/windows/panel_slot.h"

namespace {

// In one edition, customer service is a website. The other editions send reports to the game server.
class SupportOpener : public Owner {
 public:
  SupportOpener() { bus().addEventListener(ModuleType::gm, &SupportOpener::open, this); }

 private:
  void open() {
    if (globalData.sources == "pq") helpPanel_.open();
    else reportPanel_.open();
  }

  PanelSlot<GMPanel> reportPanel_{onLayer(&ContainerManager::panelContainer)};
  PanelSlot<SetUpHelpPanel> helpPanel_{onLayer(&ContainerManager::panelContainer)};
};

void onGmReportResult(GmReportResult& answer) {
  notice().showTip(texts(answer.isTaken ? "GMMessageHandler.text1" : "GMMessageHandler.text2"));
  auto& gm = *models::gmInfo;
  // Compares the draft with the reported text, so a draft that was changed after the sending
  // stays.
  if (answer.isTaken && gm.drafts["input"] == gm.reported) gm.drafts.erase("input");
  // An open report page unlocks on this event and clears its own input.
  bus().dispatch(GlobalEventType::global_gm, answer.isTaken);
}

}  // namespace

void installSupport(Game& game) {
  game.install<SupportOpener>();
  serverSocket().on(MessageType::GM_MESSAGE, onGmReportResult);
}
