/*
 * Hooks the purgatory tower into the game when installTowers() runs: its page among the dungeon
 * pages, follow panels for three dungeons, and red dots for resets left and chests to claim. The
 * dots take their numbers from models::copyInfo through the two count functions, and the events
 * listed with each row are the ones that can change them.
 */
#include "features/towers/install.h"

#include "data/model/copies/copy_info.h"
#include "data/static/copies/copy_id.h"
#include "data/static/hero/new_module_level_config.h"
#include "features/towers/purgatory_follow_panel.h"
#include "features/towers/purgatory_page.h"
#include "features/towers/tribulation_panels.h"
#include "guide/red_dots/player_info_tester.h"
#include "hud/copies/copy_pages.h"
#include "hud/copies/copy_panels.h"

namespace {
int purgatoryResets() { return models::copyInfo->copyLYInfo.restNum; }

// Answers 1 however many of the shown chests wait: with 2 resets left and three chests waiting,
// the copy4 dot counts 3.
int purgatoryChestWaits() {
  auto climb = PurgatoryClimb::current();
  int first = models::copyInfo->copyLYInfo.getAwardLevel();
  for (int chest = first; chest < first + SceneTryCopyLYPanel::SHOWN_CHEST_COUNT; ++chest)
    if (climb.isChestClaimable(chest)) return 1;
  return 0;
}

void addPurgatoryDots() {
  auto add = [](RedDotRow row) {
    row.level = NewModuleLevelConfig::lianyuLevel;
    playerInfoTester().add(row).on(*models::copyInfo, GlobalEventType::playerInfo_copyDataUpdate,
                                   GlobalEventType::playerInfo_copyMissionAward);
  };
  add({.type = PopType::copy4, .count = [] { return purgatoryResets() + purgatoryChestWaits(); }});
  add({.type = PopType::ly, .count = purgatoryResets});
  add({.reminder = Reminder::lyGift, .count = purgatoryChestWaits});
  // The page sends the same request when it opens. Sending it here as well lets the chest dots
  // count without a visit to the page.
  playerInfoTester().at(
      Moment::longAfterLogin, [] { CommonMessageAdder::sendCopyMissionAwardList(CopyId::LIANYU); }, NewModuleLevelConfig::lianyuLevel);
}
}  // namespace

// The pages of the tribulation and the secret realm are not added, because the window of the daily dungeons has no tabs for them. Inside,
// both dungeons show the same panel.
void installTowers(Game&) {
  copyPages().add<SceneTryCopyLYPanel>(CopyPage::purgatory, {"SceneTryCopyPanel.text3", NewModuleLevelConfig::lianyuLevel, PopType::copy4});
  copyPanels().add<CopyLYFollowPanel>(CopyId::LIANYU);
  copyPanels().add<CopyDJFollowPanel>(CopyId::DUJIE);
  copyPanels().add<CopyDJFollowPanel>(CopyId::MIJING);
  addPurgatoryDots();
}
