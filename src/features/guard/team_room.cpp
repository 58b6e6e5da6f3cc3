#include "features/guard/team_room.h"

#include "core/events/copy.h"
#include "core/global_data.h"
#include "core/notice.h"
#include "core/paths.h"
#include "core/texts.h"
#include "core/ticks.h"
#include "data/model/people/friend_list.h"
#include "data/static/copies/copy_id.h"
#include "data/static/hero/new_module_level_config.h"
#include "engine/app/app.h"
#include "protocol/guard_team.h"
#include "ui/kit/windows/alert.h"

static bool inGuardCopy() { return globalData.currentCopyId == CopyId::DEFENED; }

static bool inviteToGuard(const FriendInfo& whom, int seat) {
  constexpr int LEVEL = NewModuleLevelConfig::defenedLevel;
  if (whom.info->level < LEVEL)
    return notice().tip(texts("MarryReceiver.text6") + std::to_string(LEVEL) + texts("common.btnlabel48")), false;
  SceneMessageSender::sendSHInvite(whom.info->userId, seat);
  return true;
}

SceneTryCopySHTeamPanel::SceneTryCopySHTeamPanel(Type type) : PopUp("SHInvitePanel") {
  picture("bg", paths::getUISource("outPic/chaos_bg.png"));
  set("MatchingBtn", texts("SceneTryCopySHTeamPanel.text1"));
  set("label1_Copy0", texts("SceneTryCopySHTeamPanel.text2"));
  seats_.emplace(*this, TeamSeats::Requests{inviteToGuard, SceneMessageSender::sendSHKick, [this] { dispose(); }});
  onTap("MatchingBtn", SceneMessageSender::sendSHEnterCopy);
  onTap("closeBtn", [this] { tapClose(); });
  closeWithScene();
  if (type == create) SceneMessageSender::sendCreateSHTeam();
  SceneMessageSender::sendGetSHTeamInfo();
}

void SceneTryCopySHTeamPanel::dispose() {
  bool keepsSeat = app().quitting();  // the server keeps the seat for a minute, as after a lost connection
  if (seats_ && !isKick_ && !inGuardCopy() && !keepsSeat) SceneMessageSender::sendSHQuitTeam();
  seats_.reset();
  PopUp::dispose();
}

void SceneTryCopySHTeamPanel::updatePlayerInfo(const std::vector<SeatedPlayer>& members) {
  seats_->updatePlayerInfo(members);
  show("MatchingBtn", seats_->isCaptain());
}

void SceneTryCopySHTeamPanel::kickMenber(int seat) {
  if (seat != seats_->myPos()) return seats_->quitTeam(seat);
  isKick_ = true;
  dispose();
  notice().tip(texts("ChaosPanel.text16"));
}

void SceneTryCopySHTeamPanel::tapClose() {
  TeamSeats::askToLeave([this] { dispose(); });
}

SceneTryCopyTeamMatchPanel::SceneTryCopyTeamMatchPanel() : PopUp("DefencedHeroMarchingPanel", "canelBtn") {
  set("timeLabel", texts("ChaosMatchingPanel.text1"));
  set("canelBtn", texts("common.btnlabel2"));
  set("singlerEnter", texts("SceneTryCopyTeamMatchPanel.text1"));
  onTap("canelBtn", [this] { cancel(); }, Click::Silent);
  onTap(
      "singlerEnter", [this] { Alert::ask(*this, {.text = texts("SceneTryCopySHPanel.text4"), .onOk = [this] { goAlone(); }}); },
      Click::Silent);
  bus().addEventListener(GlobalEventType::copy_teamMatchFailed, &SceneTryCopyTeamMatchPanel::dispose, this);
  ticks().addTick(&SceneTryCopyTeamMatchPanel::tick, this);
}

void SceneTryCopyTeamMatchPanel::cancel() {
  if (!inGuardCopy()) SceneMessageSender::sendTeamQuit();
  dispose();
}

void SceneTryCopyTeamMatchPanel::goAlone() {
  cancel();
  bus().dispatch(GlobalEventType::playerInfo_enterCopy, {CopyId::DEFENED, 1});
}

// Counts down from 59 seconds, and starts again every minute.
void SceneTryCopyTeamMatchPanel::tick() {
  frames_ = (frames_ + 1) % 3600;
  if (frames_ % 60 == 0) set("timeLabel", 59 - frames_ / 60, texts("common.btnlabel64"));
}
