/*
 * Puts the leader in row 1 and the members in the rows below, then turns button taps, the end of
 * the countdown and team events into answers for the server. Answers that come in over the bus
 * pass through agree(), which repaints a single row or, when the leader withdraws, closes the
 * window. refuse() both sends the refusal and closes the window, so it serves directly as the
 * handler for a new leader.
 */
#include "features/copies/scene_enter_copy_panel.h"

#include "core/events/copies.h"
#include "core/events/team.h"
#include "core/global_data.h"
#include "core/texts.h"
#include "core/words.h"
#include "data/model/people/team_data.h"
#include "data/static/copies/copy_template.h"
#include "engine/base/find.h"
#include "engine/scene/label.h"
#include "engine/scene/sprite.h"
#include "hud/copies/team_seats.h"
#include "ui/kit/controls/place.h"

SceneEnterCopyPanel::SceneEnterCopyPanel(CopyEnterApply vote)
    : PopUp("enterCopyPanel", "btnCancel"), vote_(std::move(vote)), countDown_(at<Label>("txtCount"), CountDownLabel::Seconds) {
  constexpr int VOTE_SECONDS = CopyEnterApply::ANSWER_SECONDS;
  if (auto* copy = allTemplates::copyTemplateList->getTemplate(vote_.copyId)) set("copyLabel", copy->name);
  showRow(1, vote_.leaderNick, CopyVote::agrees);
  // Members are numbered from 1 and row 1 belongs to the leader, so the first member goes to row
  // 2.
  for (auto [number, member] : numbered(vote_.members)) showRow(number + 1, member.nick, CopyVote::waiting);
  set("txtCount", VOTE_SECONDS);
  countDown_.pauseWhileCovered(at<Button>("btnCancel"));
  countDown_.start(VOTE_SECONDS, [this] { refuse(); });

  // Captures the two ids by value and not the panel, so the callback handed to TeamSeats stays
  // valid even if it runs after this window is gone.
  auto agree = [copyId = vote_.copyId, stage = vote_.stage] { SceneMessageSender::sendEnterCopyAgree(CopyVote::agrees, copyId, stage); };
  onTap("btnOk", [agree] { TeamSeats::askToLeave(agree); });
  onTap("btnCancel", [this] { refuse(); });
  if (models::teamData->isLeader()) {  // the leader has agreed by starting the vote
    show("btnOk", false);
    set("btnCancel", texts(Word::cancel));
    set("countHint", texts("SceneEnterCopyPanel.callsOff"));
    lineUp(at<Widget>("answers"), 0, Align::Centre);
  }
  bus().addEventListener(GlobalEventType::copy_voteAnswer, &SceneEnterCopyPanel::agree, this);
  bus().addEventListener(GlobalEventType::playerInfo_hideEnterPanel, &SceneEnterCopyPanel::onCopyEntered, this);
  models::teamData->addEventListener(GlobalEventType::team_changeLeader, &SceneEnterCopyPanel::refuse, this);
}

static Colour voteColour(int state) {
  if (state == CopyVote::waiting) return palette::clay;
  return state == CopyVote::agrees ? palette::jade : palette::vermilion;
}

// Rows past the third are dropped without a message, both here at the start and when an answer
// arrives. Text keys are numbered one above the states, and a state outside the known range gets
// an empty label.
void SceneEnterCopyPanel::showRow(int row, const std::string& nick, int state) {
  constexpr int MAX_ROWS = 3;
  if (row > MAX_ROWS) return;
  bool isKnown = state >= CopyVote::waiting && state <= CopyVote::busy;  // "SceneEnterCopyPanel.text1" to "text6"
  std::string stateLabel = formatText("txtState%s", row);
  set(formatText("txtName%s", row), nick);
  set(stateLabel, isKnown ? texts(formatText("SceneEnterCopyPanel.text%s", state + 1)) : "");
  showColour(stateLabel, voteColour(state));
}

// A member is matched by nick and server together, since nicks may repeat across servers. Even a
// refusal by a member leaves the window open; only an answer that matches no member is tested for
// the leader's withdrawal.
void SceneEnterCopyPanel::agree(const CopyEnterAgree& answer) {
  for (auto [number, member] : numbered(vote_.members))
    if (member.nick == answer.member.nick && member.serverId == answer.member.serverId)
      return showRow(number + 1, member.nick, answer.state);
  if (answer.member.nick == vote_.leaderNick && answer.state != CopyVote::agrees) dispose();
}

// Entering the dungeon of the vote needs no further answer. This relies on currentCopyId being set
// before the event is dispatched.
void SceneEnterCopyPanel::onCopyEntered() {
  if (globalData.currentCopyId == vote_.copyId) dispose();
  else refuse();
}

void SceneEnterCopyPanel::refuse() {
  SceneMessageSender::sendEnterCopyAgree(CopyVote::refuses, vote_.copyId, vote_.stage);
  dispose();
}
