/*
 * Connects the treasure hunt to the rest of the game: its panel, its server messages, the panels
 * inside its copy and its red dot. Messages about the hunt go into the shared model, and the board
 * and red dot follow the model's events instead of the socket. The result of a finished copy gets
 * the hunt's own captions and a way back to the board.
 */
#include "features/treasure_hunt/install.h"

#include "core/events/treasure_hunt.h"
#include "core/game.h"
#include "core/global_data.h"
#include "data/model/copies/find_treasure_info.h"
#include "data/static/copies/copy_id.h"
#include "data/static/hero/new_module_level_config.h"
#include "data/static/world/map_template.h"
#include "features/treasure_hunt/find_treasure_panel.h"
#include "guide/red_dots/player_info_tester.h"
#include "hud/copies/copy_kills_panel.h"
#include "hud/copies/copy_panels.h"
#include "ui/kit/windows/panel_slot.h"
#include "ui/kit/windows/ui_panel_container.h"
#include "ui/panel_tab.h"

namespace {
struct FindTreasureFollowPanel : CopyKillsPanel {
  FindTreasureFollowPanel()
      : CopyKillsPanel({.kills = hasChests() ? "FindTreasureFollowPanel.text3" : "FindTreasureFollowPanel.text4",
                        .clock = "FindTreasureFollowPanel.text2",
                        .leaveDelayFrames = 180}) {}
  // Read while the follow panel is being built, so the current map must already be set by then.
  // The caption does not change afterwards.
  static bool hasChests() { return MapTemplateList::isTreasureMap(globalData.currentMapId) == MapTemplateList::TreasureMap::withChests; }
};

CopyResult treasureResult(const CopyInfoBase& copy) {
  auto result = CopyResult::ofAward(copy);
  result.captions = {.heading = "FindTreasureComletePanel.text1",
                     .copper = "FindTreasureComletePanel.text2",
                     .exp = "FindTreasureComletePanel.text3",
                     .button = "FindTreasureComletePanel.text4"};
  // Closes the loop of the hunt: from the result of one card the player returns to the board to
  // choose the next.
  result.openNextPage = [] { openPage(PanelTab::findTreasure); };
  return result;
}

bool isTreasureHuntUnfinished() {
  // Any layer before the last counts as unfinished, even with openCardNum at 0, because the next
  // layer can still be asked for. On the last layer only openCardNum decides.
  return models::findTreasureInfo->openCardNum > 0 || models::findTreasureInfo->layer < FindTreasureInfo::LAYER_COUNT;
}
}  // namespace

void installTreasureHunt(Game& game) {
  using NewModuleLevelConfig::findTreasureLevel;
  game.install<PanelSlot<FindTreasurePanel>>(GlobalEventType::playerInfo_showTreasurePanel, inTab(PanelTab::findTreasure));
  auto& server = serverSocket();
  server.on(MessageType::COPY_FINDTREASURE_INFO, [](auto& message) { models::findTreasureInfo->setTreasures(message); });
  server.on(MessageType::COPY_FINDTREASURE_OPENCARD, [](auto& message) { models::findTreasureInfo->setOpenCards(message); });
  // Unlike the two messages above, this one stores nothing: the goods are passed straight on to
  // the listeners, which is how the board gets them for its pop-up.
  server.on(MessageType::COPY_FINDTREASURE_SAODAND,
            [](auto& message) { models::findTreasureInfo->dispatch(GlobalEventType::findTreasureSD_award, message.goods); });
  copyPanels().add<FindTreasureFollowPanel>(CopyId::TREASURE);
  copyPanels().onResult(CopyId::TREASURE, treasureResult);
  // The dot is tested after login and again whenever findTreasureOpenCard_update is dispatched;
  // findTreasureInfo_update alone is not registered here.
  playerInfoTester()
      .add({.type = PopType::findTreasure, .level = findTreasureLevel, .count = isTreasureHuntUnfinished})
      .on(*models::findTreasureInfo, GlobalEventType::findTreasureOpenCard_update)
      .at(Moment::afterLogin);
  // Requests the hunt's state without waiting for the board to be opened, limited by the same
  // level as the red dot.
  playerInfoTester().at(Moment::longAfterLogin, CommonMessageAdder::findTreasureInfo, findTreasureLevel);
}
