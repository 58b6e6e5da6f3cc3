#include "features/treasures/install.h"

#include "core/module_type.h"
#include "core/modules.h"
#include "data/model/goods/fabao_info.h"
#include "data/static/hero/new_module_level_config.h"
#include "features/treasures/fabao_panel.h"
#include "features/treasures/treasure_rules.h"
#include "guide/red_dots/player_info_tester.h"
#include "protocol/treasures.h"
#include "ui/kit/windows/panel_slot.h"
#include "ui/panel_tab.h"

namespace {
class FabaoModule : public Module<> {
  void configure() override { panel_.open(); }
  PanelSlot<FabaoPanel> panel_{inTab(PanelTab::fabao)};
};
}  // namespace

void installTreasures(Game&) {
  modules().add<FabaoModule>(ModuleType::fabao);
  serverSocket().on<FabaoList>(MessageType::FABAO_INFO, [](auto& list) { models::fabaoInfo->initData(list); });
  playerInfoTester()
      .add({.type = PopType::fabao, .level = NewModuleLevelConfig::fabaoLevel, .reminder = Reminder::fabao, .count = remindsOfATreasure})
      .at(Moment::bag);
}
