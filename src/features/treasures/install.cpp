/*
 * Connects the treasures to the game: their panel gets a tab, lists from the server go into the
 * shared treasure model, and a red dot is tested at the bag's moment. That test reads the levels
 * which the lists supply.
 */
#include "features/treasures/install.h"

#include "core/events/modules.h"
#include "core/game.h"
#include "data/model/goods/fabao_info.h"
#include "data/static/hero/new_module_level_config.h"
#include "features/treasures/fabao_panel.h"
#include "features/treasures/treasure_rules.h"
#include "guide/red_dots/player_info_tester.h"
#include "protocol/treasures.h"
#include "ui/kit/windows/panel_slot.h"
#include "ui/panel_tab.h"

void installTreasures(Game& game) {
  game.install<PanelSlot<FabaoPanel>>(ModuleType::fabao, inTab(PanelTab::fabao));
  serverSocket().on(MessageType::FABAO_INFO, [](auto& list) { models::fabaoInfo->initData(list); });
  playerInfoTester()
      .add({.type = PopType::fabao, .level = NewModuleLevelConfig::fabaoLevel, .reminder = Reminder::fabao, .count = hasAffordableUpgrade})
      .at(Moment::bag);
}
