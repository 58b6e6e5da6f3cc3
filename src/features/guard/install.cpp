/*
 * Connects the guard dungeon to the rest of the game: its server messages, its page, the panel
 * inside the dungeon, the result screen and the count for its red dot. Message handlers only pass
 * data to the model or show a tip, and the panels redraw from the model's events. installGuard()
 * is the single entry point and creates the lobby that the page works with.
 */
#include "features/guard/install.h"

#include "core/events/copies.h"
#include "core/events/global.h"
#include "core/events/guard.h"
#include "core/game.h"
#include "core/notice.h"
#include "core/texts.h"
#include "core/words.h"
#include "data/model/copies/copy_info.h"
#include "data/static/copies/copy_id.h"
#include "data/static/hero/new_module_level_config.h"
#include "features/guard/guard_follow_panel.h"
#include "features/guard/guard_lobby.h"
#include "features/guard/guard_page.h"
#include "guide/red_dots/player_info_tester.h"
#include "hud/copies/copy_pages.h"
#include "hud/copies/copy_panels.h"
#include "ui/kit/windows/ui_panel_container.h"

// Fills the general result screen with this dungeon's captions and rewards. The value reached is a
// wave, and going on from the screen leads back to the guard page.
static CopyResult guardResult(const CopyInfoBase& copy) {
  return {.captions = {.heading = "CopyDefenedCompletePanel.text2",
                       .copper = "CopyDefenedCompletePanel.text3",
                       .exp = Word::gainedExp,
                       .title = "CopyDefenedCompletePanel.text1"},
          .exp = copy.awardExp,
          .copper = copy.awardCopper,
          .reached = copy.awardWave,
          .openNextPage = [] { openPage(CopyPage::guard); }};
}

// Only two results are handled: waiting shows a tip, and failed shows a tip and also dispatches an
// event, so that listeners can react without knowing the message. Any other result passes
// silently.
static void onTeamMatch(CopyTeamMatch& message) {
  if (message.result == CopyTeamMatch::waiting) notice().showTip(texts("CopyInfoMessageHandler.text2"));
  if (message.result != CopyTeamMatch::failed) return;
  notice().showTip(texts(Word::matchingFailed));
  bus().dispatch(GlobalEventType::copy_teamMatchFailed);
}

static void registerGuardMessages() {
  auto& server = serverSocket();
  server.on(MessageType::COPY_NPCHPUPDATE, [](auto& message) { models::copyInfo->defenesCopyInfo.updateTeamInfo(message); });
  server.on(MessageType::COPY_NPCCALLLIST, [](auto& message) { models::copyInfo->defenesCopyInfo.updateCallList(message); });
  server.on(MessageType::COPY_NPCCALLEDLIST, [](auto& message) { models::copyInfo->defenesCopyInfo.updateCalledList(message); });
  server.on(MessageType::COPY_TEAM_MATCH, onTeamMatch);
}

void installGuard(Game& game) {
  registerGuardMessages();
  // The lobby is created here, not by the page, so invitations are handled even if the player
  // never opens the page. The page's constructor receives its address.
  copyPages().add<SceneTryCopySHPanel>(CopyPage::guard, {"SceneTryCopyPanel.text5", NewModuleLevelConfig::defenedLevel, PopType::copy5},
                                       &game.install<GuardLobby>());
  copyPanels().add<CopySHFollowPanel>(CopyId::DEFENED);
  copyPanels().onResult(CopyId::DEFENED, guardResult);
  // The count is 0 while the dungeon is closed, even if entries are left. The hourly event also
  // clears it at closing time: at 1:00:00 the look ahead gives second 3601, which is past the
  // limit of 3600. Changes to the entries trigger a new count in between.
  playerInfoTester()
      .add({.type = PopType::copy5,
            .level = NewModuleLevelConfig::defenedLevel,
            // Looks one second ahead, because this runs on the hour and the dungeon opens one second later.
            .count = [] { return isGuardOpen(1) ? guardEntriesLeft() : 0; }})
      .on(*models::copyInfo, GlobalEventType::playerInfo_copyDataUpdate, GlobalEventType::playerInfo_copyCount)
      .on(bus(), GlobalEventType::global_systemHour)
      .at(Moment::afterLogin);  // counts again, because the number of attempts may arrive before the server's time
}
