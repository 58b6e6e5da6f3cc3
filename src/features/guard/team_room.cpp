/*
 * Runs the two windows in which a player gets a team for the guard dungeon. The room window leaves
 * the seats to TeamSeats and hands it the requests to send for inviting, kicking and leaving;
 * server news comes back through updatePlayerInfo() and kickMenber(). The matching window only
 * counts seconds until it is cancelled, the match fails or the player goes in alone. Both check
 * whether the player is already in the dungeon before they tell the server that the player leaves.
 */
#include "features/guard/team_room.h"

#include "core/events/copies.h"
#include "core/events/guard.h"
#include "core/global_data.h"
#include "core/notice.h"
#include "core/texts.h"
#include "core/ticks.h"
#include "core/words.h"
#include "data/model/people/friend_list.h"
#include "data/static/copies/copy_id.h"
#include "data/static/hero/new_module_level_config.h"
#include "engine/app/app.h"
#include "protocol/guard.h"
#include "ui/kit/text/captions.h"
#include "ui/kit/windows/alert.h"

static bool isInGuardCopy() { return globalData.currentCopyId == CopyId::DEFENED; }

// Returns true only if the request was sent. A friend below the minimum level gets no request, and
// the player sees a tip with that level instead.
static bool inviteToGuard(const FriendInfo& invited, int seat) {
  constexpr int MIN_LEVEL = NewModuleLevelConfig::defenedLevel;
  if (invited.info->level < MIN_LEVEL) {
    notice().showTip(texts("MarryReceiver.text6") + std::to_string(MIN_LEVEL) + texts(Word::level));
    return false;
  }
  SceneMessageSender::requestSHInvitation(invited.info->userId, seat);
  return true;
}

SceneTryCopySHTeamPanel::SceneTryCopySHTeamPanel(Type type) : PopUp("SHInvitePanel") {
  showArt("bg", "outPic/chaos_bg.png");
  set("MatchingBtn", texts("SceneTryCopySHTeamPanel.text1"));
  set("label1_Copy0", texts("SceneTryCopySHTeamPanel.text2"));
  seats_.emplace(*this, TeamSeats::Requests{inviteToGuard, SceneMessageSender::requestSHKick, [this] { dispose(); }});
  onTap("MatchingBtn", SceneMessageSender::sendSHEnterCopy);
  onTap("closeBtn", [this] { askToLeaveRoom(); });
  closeOnMapChange();
  // A new team has to be requested before its info is. A player who joins has a team already and
  // only needs the info.
  if (type == create) SceneMessageSender::requestSHTeam();
  SceneMessageSender::sendGetSHTeamInfo();
}

void SceneTryCopySHTeamPanel::dispose() {
  bool willKeepSeat = app().isQuitting();  // the server keeps the seat for a minute, as after a lost connection
  // The check of seats_ keeps a second dispose() from sending the quit message again, since the
  // first one empties it.
  if (seats_ && !isKick_ && !isInGuardCopy() && !willKeepSeat) SceneMessageSender::sendSHQuitTeam();
  seats_.reset();
  PopUp::dispose();
}

void SceneTryCopySHTeamPanel::updatePlayerInfo(const std::vector<SeatedPlayer>& members) {
  seats_->updatePlayerInfo(members);
  show("MatchingBtn", seats_->isCaptain());
}

// Needs an open room, as seats_ is empty after dispose().
void SceneTryCopySHTeamPanel::kickMenber(int seat) {
  if (seat != seats_->myPos()) return seats_->quitTeam(seat);
  // Must be set before dispose(), which would otherwise tell the server to quit a team the player
  // was just removed from.
  isKick_ = true;
  dispose();
  notice().showTip(texts(Word::dismissedFromTeam));
}

void SceneTryCopySHTeamPanel::askToLeaveRoom() {
  TeamSeats::askToLeave([this] { dispose(); });
}

SceneTryCopyTeamMatchPanel::SceneTryCopyTeamMatchPanel() : PopUp("DefencedHeroMarchingPanel", "canelBtn") {
  constexpr int FRAMES_PER_SECOND = 60;
  setCaptions(*this, {{"timeLabel", Word::matching}, {"canelBtn", Word::cancel}, {"singlerEnter", "SceneTryCopyTeamMatchPanel.text1"}});
  onTap("canelBtn", [this] { cancel(); }, Click::Silent);
  onTap(
      "singlerEnter", [this] { Alert::ask(*this, {.text = texts("SceneTryCopySHPanel.text4"), .onOk = [this] { goAlone(); }}); },
      Click::Silent);
  bus().addEventListener(GlobalEventType::copy_teamMatchFailed, &SceneTryCopyTeamMatchPanel::dispose, this);
  ticks().callEvery(FRAMES_PER_SECOND, &SceneTryCopyTeamMatchPanel::countDown, this);
}

void SceneTryCopyTeamMatchPanel::cancel() {
  if (!isInGuardCopy()) SceneMessageSender::sendTeamQuit();
  dispose();
}

void SceneTryCopyTeamMatchPanel::goAlone() {
  // Leaves the queue first, so that the player isn't still waiting for a team while entering
  // alone.
  cancel();
  bus().dispatch(GlobalEventType::playerInfo_enterCopy, {CopyId::DEFENED, 1});
}

void SceneTryCopyTeamMatchPanel::countDown() {
  // Starts from 59, so the first call shows 58. After 0 comes 59 again.
  shownSeconds_ = shownSeconds_ > 0 ? shownSeconds_ - 1 : 59;
  set("timeLabel", shownSeconds_, texts(Word::seconds));
}
