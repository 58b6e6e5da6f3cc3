#include "features/veins/install.h"

#include "core/events/goods.h"
#include "core/events/modules.h"
#include "core/game.h"
#include "core/notice.h"
#include "core/texts.h"
#include "data/model/hero/ling_mai_info.h"
#include "data/model/hero/self_player_info.h"
#include "data/static/hero/lingmai_template.h"
#include "data/static/hero/new_module_level_config.h"
#include "features/veins/ling_mai_panel.h"
#include "guide/red_dots/player_info_tester.h"
#include "protocol/hero.h"
#include "ui/kit/windows/panel_slot.h"
#include "ui/panel_tab.h"

namespace {

void hearVein(LingMaiRecord& vein) {
  int luck = models::lingMaiInfo->luckyNum;
  if (luck != 0 && vein.luck > luck) notice().tip(texts("LingMaiInfoMessageHandler.text1"));
  models::lingMaiInfo->setCurrentLevel(vein.level, vein.tries, vein.luck);
}

bool hasFreeTry() {
  auto* ring = allTemplates::lingmaiTemplateList->ringOfNextPoint(models::lingMaiInfo->currentLevel);
  return ring && ring->level <= selfInfo().level && models::lingMaiInfo->number < LingMaiInfo::FREE_TRIES;
}

}  // namespace

void installVeins(Game& game) {
  game.keep<PanelSlot<LingMaiPanel>>(ModuleType::lingmai, inTab(PanelTab::lingmai));
  serverSocket().on<LingMaiRecord>(MessageType::LINGMAI_INFO, hearVein);
  playerInfoTester()
      .add({.type = PopType::lingmai, .level = NewModuleLevelConfig::lingmaiLevel, .reminder = Reminder::lingmai, .count = hasFreeTry})
      .on(*models::lingMaiInfo, GlobalEventType::playerInfo_lingMai)
      .at(Moment::levelUp);
}
