/*
 * Shows one task with its text, its rewards and a button that fits its state: accept, hand in, or
 * just close while it is unfinished. The constructor decides this once, and the page is not
 * redrawn afterwards. Accepting and handing in send a request and then wait in awaitAnswer(). The
 * next update of the task list closes the dialogue, or the timeout does if that comes first.
 */
#include "ui/npc/npc_task_view.h"

#include "core/events/tasks.h"
#include "core/global_manager.h"
#include "core/texts.h"
#include "data/model/hero/self_player_info.h"
#include "data/model/tasks/task_item_list.h"
#include "data/model/tasks/tutorial_info.h"
#include "data/static/goods/goods_template.h"
#include "data/static/tasks/task_static_info.h"
#include "data/static/tasks/task_template.h"
#include "engine/base/find.h"
#include "protocol/tasks.h"
#include "ui/kit/cells/goods_info_grid.h"
#include "ui/kit/effects/effect_creator.h"
#include "ui/menus/close_main_menu.h"

namespace {
constexpr int FINGER_EFFECT_ID = 104, MAX_BEGINNER_LEVEL = 50;
constexpr int MAX_QUALITY = 6;
}  // namespace

Ref<Effect> pointAtForBeginners(Widget& widget, Point offset) {
  // Level 50 itself still gets the finger. Callers must also expect nullptr if the effect cannot
  // be created.
  if (selfInfo().level > MAX_BEGINNER_LEVEL) return {};
  auto finger = globalManager.effectCreator->create(FINGER_EFFECT_ID);
  if (!finger) return {};
  widget.add(*finger);
  finger->move(offset.x, offset.y);
  finger->play();
  return finger;
}

NpcPanelTaskView::NpcPanelTaskView(int taskId, std::function<void()> close)
    : View("npcTaskPanel"), taskId_(taskId), task_(models::taskItemList->getTask(taskId)), close_(std::move(close)) {
  auto* row = allTemplates::taskTemplateList->getTemplate(taskId);
  // findNth() counts from 1. A task that has not been accepted shows its first mission, an
  // accepted one its current mission.
  auto* firstMission = row ? findNth(row->taskMissions, 1) : nullptr;
  auto* mission = task_ ? task_->getCurrentMission() : firstMission;
  // Without a template or a mission the page gets no text, no listener and no action for its
  // button.
  if (!row || !mission) return;
  set("title_field", "[", getTaskTypeString(*row), "]", row->title);
  // False for a task not yet accepted as well. That leaves three texts: the target of an
  // unfinished task, the closing words of a finished one, and the offer of a new one.
  bool isUnfinished = task_ && task_->state != TaskStaticInfo::finishNotSubmit;
  showRichText("content_field", isUnfinished ? texts("NpcPanelTaskView.text6", mission->finishTarget)
                                             : descriptions(task_ ? mission->finishContentId : row->acceptContentId));
  showRewards(*mission);
  models::taskItemList->addEventListener(GlobalEventType::playerInfo_taskList, &NpcPanelTaskView::onTasksUpdated, this);
  if (!task_) {
    offerAction("NpcPanelTaskView.text1", [=, this] {
      CommonMessageAdder::sendAcceptTask(taskId);
      awaitAnswer();
    });
  } else if (!isUnfinished) {
    offerAction("NpcPanelTaskView.text2", [=, this] {
      // Recorded before the request goes out, so it is already in place when the answer arrives.
      models::tutorialInfo->rememberSubmission(taskId);
      CommonMessageAdder::sendSubmitTask(taskId);
      awaitAnswer();
    });
  } else {
    setAction("NpcPanelTaskView.text5", [this] {
      closeMainMenu();
      close_();
    });
    // Only the button is marked unusable. click_panel keeps its action and still closes the
    // dialogue.
    showUsable("btn", false);
  }
}

// Keeps the dialogue open for a moment, because the server's answer may open the next one. Otherwise the whole screen would flash in
// between.
void NpcPanelTaskView::awaitAnswer() {
  constexpr float ANSWER_TIMEOUT_SECONDS = 0.5f;
  closeMainMenu();
  isAwaitingAnswer_ = true;
  // Removes both actions that setAction() has set, so a second tap cannot send the request again.
  for (const char* button : {"btn", "click_panel"}) at<Widget>(button).onTap({});
  run(sequence(delay(ANSWER_TIMEOUT_SECONDS), call([this] { close_(); })));
}

// A dialogue that the player opens again before the server has answered shows the old offer, so it closes when the answer arrives.
void NpcPanelTaskView::onTasksUpdated() {
  // Compares the task as it was when the page opened with the current one. After an acceptance,
  // for example, task_ is still nullptr while the list already returns an item.
  if (isAwaitingAnswer_ || models::taskItemList->getTask(taskId_) != task_) close_();
}

void NpcPanelTaskView::setAction(std::string_view key, const std::function<void()>& tapped) {
  set("btn", texts(key));
  onTap("btn", tapped);
  onTap("click_panel", tapped);
}

void NpcPanelTaskView::offerAction(std::string_view key, const std::function<void()>& tapped) {
  setAction(key, tapped);
  pointAtForBeginners(at<Widget>("btn"), {36, 8});  // beside the caption
}

void NpcPanelTaskView::showRewards(const TaskMissionTemplateInfo& mission) {
  set("reward_field", texts("NpcPanelTaskView.text3"));
  set("exp_field", mission.awardExp);
  // Copper is hidden when there is none, whereas experience is shown even if it is 0.
  show("copperIcon", mission.awardCopper > 0);
  set("copper_field", mission.awardCopper > 0 ? std::to_string(mission.awardCopper) : "");
  auto awards = getAwardList(mission);
  // The page has two cells: a single award hides the second, and of three awards only the first
  // two appear.
  for (size_t i = 0; i < 2; ++i) {
    std::string cellName = "cell_bg" + std::to_string(i + 1);
    show(cellName, i < awards.size());
    if (i >= awards.size()) continue;
    auto& cell = put<GoodsInfoGrid>(cellName);
    cell.setGoodsTempInfo(allTemplates::goodsTemplateList->getTemplate(awards[i]->templateId));
    cell.setCount(awards[i]->count);
    cell.setQualityEffect(MAX_QUALITY);
  }
}
