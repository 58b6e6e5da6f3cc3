/*
 * Connects the spirit vein to the game: its panel, the server's vein record and the red dot. The
 * record is written to the shared model, which the dot's check reads.
 */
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

void onVeinRecord(LingMaiRecord& vein) {
  // Read the old luck before setCurrentLevel replaces it. A rise from 20 to 30 shows the tip, but
  // one from a stored 0 does not.
  int luck = models::lingMaiInfo->luckyNum;
  if (luck != 0 && vein.luck > luck) notice().showTip(texts("LingMaiInfoMessageHandler.text1"));
  models::lingMaiInfo->setCurrentLevel(vein.level, vein.tries, vein.luck);
}

bool hasFreeAttempt() {
  auto* layer = allTemplates::lingmaiTemplateList->nextLayer(models::lingMaiInfo->currentLevel);
  // The required level of the next layer is part of the check, which is why the dot is also
  // registered for level-ups.
  return layer && layer->level <= selfInfo().level && models::lingMaiInfo->number < LingMaiInfo::FREE_TRIES;
}

}  // namespace

void installVeins(Game& game) {
  game.install<PanelSlot<LingMaiPanel>>(ModuleType::lingmai, inTab(PanelTab::lingmai));
  serverSocket().on(MessageType::LINGMAI_INFO, onVeinRecord);
  playerInfoTester()
      .add({.type = PopType::lingmai, .level = NewModuleLevelConfig::lingmaiLevel, .reminder = Reminder::lingmai, .count = hasFreeAttempt})
      .on(*models::lingMaiInfo, GlobalEventType::playerInfo_lingMai)
      .at(Moment::levelUp);
}
