/*
 * Connects the contest's server messages to two models and registers its lobby, follow panel and
 * result screen. Each handler stores the message in a model first and then dispatches an event,
 * because the listening panels read the model and receive no data with the event.
 */
#include "features/arena/contest.h"

#include "core/events/arena.h"
#include "core/game.h"
#include "data/model/copies/copy_info.h"
#include "data/static/copies/copy_id.h"
#include "features/arena/contest_follow_panel.h"
#include "features/arena/contest_panel.h"
#include "hud/copies/copy_panels.h"
#include "ui/panel_tab.h"

Model<StarcraftInfo> models::starcraftInfo;
Model<StarcraftCopyInfo> models::starcraftCopyInfo;

// Two or more players replace the whole list, while a single player only updates the row with the
// same userId. A single player who isn't listed is ignored, and an empty message keeps the list
// and just sets the time.
void StarcraftCopyInfo::setInfo(const StarcraftInfoRecord& message) {
  time = message.seconds;
  if (message.players.size() > 1) infoList = message.players;
  for (auto& player : infoList)
    if (message.players.size() == 1 && player.userId == message.players[0].userId) player = message.players[0];
  // Sorts by score, then by revivals left, both descending: (30, 1) comes before (30, 0), which
  // comes before (20, 5). Full ties keep their previous order, so rows don't swap places without a
  // reason.
  std::ranges::stable_sort(infoList, std::greater(), [](auto& player) { return std::pair(player.score, player.revival); });
  dispatch(GlobalEventType::starcraftCopyInfo_update);
}

namespace {

void registerContestMessages(PanelSlot<StarcraftPanel>& lobby) {
  using namespace GlobalEventType;
  auto& server = serverSocket();
  server.on(MessageType::STARCRAFT_RANK_INFO, [](auto& message) {
    models::starcraftInfo->page = message;
    models::starcraftInfo->dispatch(starcraftInfo_update);
  });
  // The handler holds a reference to the slot, not to the panel, so it sees whether the lobby is
  // open when the answer arrives. The slot must therefore live as long as the handler.
  server.on(MessageType::STARCRAFT_MATCHING, [&lobby](auto& message) {
    // Cancels the search for a fight if the player has already left the lobby.
    if (message.state == StarcraftMatching::searching && !lobby) return CommonMessageAdder::sendQuitMatch();
    models::starcraftInfo->matching = message;
    models::starcraftInfo->dispatch(starcraftState_update);
  });
  server.on(MessageType::STARCRAFT_READYZONE_TIME, [](auto& message) {
    models::starcraftCopyInfo->timeDown = message.seconds;
    models::starcraftCopyInfo->dispatch(starcraftReadZoneTime_update);
  });
  server.on(MessageType::STARCRAFT_INFO, [](auto& message) { models::starcraftCopyInfo->setInfo(message); });
}

}  // namespace

void addContest(Game& game) {
  auto& lobby = game.install<PanelSlot<StarcraftPanel>>(GlobalEventType::scene_showStarcraftPanel, inTab(PanelTab::starcraft));
  models::copyInfo->add(CopyId::STARCRAFT, *models::starcraftCopyInfo);
  copyPanels().add<StarcraftFollowPanel>(CopyId::STARCRAFT);
  copyPanels().onResult(CopyId::STARCRAFT, [](const CopyInfoBase& copy) {
    auto result = CopyResult::ofAward(copy);
    result.captions = CONTEST_CAPTIONS;
    return result;
  });
  registerContestMessages(lobby);
}
