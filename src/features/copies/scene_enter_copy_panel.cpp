#include "features/copies/scene_enter_copy_panel.h"

#include "core/events/copy.h"
#include "core/events/team.h"
#include "core/global_data.h"
#include "core/texts.h"
#include "data/model/people/team_data.h"
#include "data/static/copies/copy_template.h"
#include "engine/scene/label.h"
#include "engine/scene/sprite.h"
#include "hud/copies/team_seats.h"
#include "ui/kit/controls/place.h"

SceneEnterCopyPanel::SceneEnterCopyPanel(CopyEnterApply vote)
    : PopUp("enterCopyPanel", "btnCancel"), vote_(std::move(vote)), count_(at<Label>("txtCount"), CountDownLabel::Seconds) {
  constexpr int SECONDS = 30;
  if (auto* copy = allTemplates::copyTemplateList->getTemplate(vote_.copyId)) set("copyLabel", copy->name);
  showRow(1, vote_.leaderNick, CopyVote::agrees);
  for (size_t row = 2; auto& member : vote_.members) showRow(row++, member.nick, CopyVote::waiting);
  set("txtCount", SECONDS);
  count_.restWithout(at<Button>("btnCancel"));
  count_.start(SECONDS, [this] { refuse(); });

  auto agree = [copyId = vote_.copyId, stage = vote_.stage] { SceneMessageSender::sendEnterCopyAgree(CopyVote::agrees, copyId, stage); };
  onTap("btnOk", [agree] { TeamSeats::askToLeave(agree); });
  onTap("btnCancel", [this] { refuse(); });
  if (models::teamData->isLeader()) {  // the leader has agreed by starting the vote
    show("btnOk", false);
    set("btnCancel", texts("common.btnlabel2"));
    set("countHint", texts("SceneEnterCopyPanel.callsOff"));
    lineUp(at<Widget>("answers"), 0, Align::Centre);
  }
  bus().addEventListener(GlobalEventType::copy_voteAnswer, &SceneEnterCopyPanel::agree, this);
  bus().addEventListener(GlobalEventType::playerInfo_hideEnterPanel, &SceneEnterCopyPanel::entered, this);
  models::teamData->addEventListener(GlobalEventType::team_changeLeader, &SceneEnterCopyPanel::refuse, this);
}

void SceneEnterCopyPanel::showRow(size_t row, const std::string& nick, int state) {
  constexpr size_t ROWS = 3;
  if (row > ROWS) return;
  bool known = state >= CopyVote::waiting && state <= CopyVote::busy;
  std::string stateLabel = filled("txtState%s", row);
  set(filled("txtName%s", row), nick);
  set(stateLabel, known ? texts("SceneEnterCopyPanel.text" + std::to_string(state + 1)) : "");
  at<Label>(stateLabel).tint(state == CopyVote::waiting ? palette::clay : state == CopyVote::agrees ? palette::jade : palette::vermilion);
}

void SceneEnterCopyPanel::agree(const CopyEnterAgree& answer) {
  for (size_t row = 2; auto& member : vote_.members) {
    if (member.nick == answer.member.nick && member.serverId == answer.member.serverId) return showRow(row, member.nick, answer.state);
    ++row;
  }
  if (answer.member.nick == vote_.leaderNick && answer.state != CopyVote::agrees) dispose();
}

void SceneEnterCopyPanel::entered() {
  if (globalData.currentCopyId == vote_.copyId) dispose();
  else refuse();
}

void SceneEnterCopyPanel::refuse() {
  SceneMessageSender::sendEnterCopyAgree(CopyVote::refuses, vote_.copyId, vote_.stage);
  dispose();
}
