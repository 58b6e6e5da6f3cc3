#include "features/support/install.h"

#include "core/events/global.h"
#include "core/global_data.h"
#include "core/module_type.h"
#include "core/modules.h"
#include "core/notice.h"
#include "core/texts.h"
#include "features/support/gm_panel.h"
#include "features/support/help_panel.h"
#include "protocol/hero.h"
#include "ui/kit/windows/container_manager.h"
#include "ui/kit/windows/panel_slot.h"

namespace {

// One edition has its customer service on the web; all others send reports to the game's server.
class GMModule : public Module<> {
  void configure() override {
    if (globalData.sources == "pq") help_.open();
    else form_.open();
  }

  PanelSlot<GMPanel> form_{onLayer(&ContainerManager::panelContainer)};
  PanelSlot<SetUpHelpPanel> help_{onLayer(&ContainerManager::panelContainer)};
};

void hearReportResult(GmReportResult& answer) {
  notice().tip(texts(answer.result == GmReportResult::TAKEN ? "GMMessageHandler.text1" : "GMMessageHandler.text2"));
  bus().dispatch(GlobalEventType::global_gm, answer.result);
}

}  // namespace

void installSupport(Game&) {
  modules().add<GMModule>(ModuleType::gm);
  serverSocket().on<GmReportResult>(MessageType::GM_MESSAGE, hearReportResult);
}
