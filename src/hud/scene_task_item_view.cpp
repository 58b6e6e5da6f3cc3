/*
 * Shows one task as a row with its target and status, and carries out its next step on demand.
 * fill binds the row to a template and, if the task was accepted, to its live state, whose events
 * run infoUpdate. For the main task, setMain starts a tick that alternates between a pointing
 * finger and growing pauses. It must follow fill, which stops the tick and removes the finger.
 */
#include "hud/scene_task_item_view.h"

#include <algorithm>
#include <utility>

#include "core/events/tasks.h"
#include "core/events/trigger.h"
#include "core/global_manager.h"
#include "core/texts.h"
#include "core/ticks.h"
#include "core/trigger_type.h"
#include "data/model/hero/self_player_info.h"
#include "data/model/tasks/task_item_list.h"
#include "data/static/tasks/task_static_info.h"
#include "data/static/tasks/task_template.h"
#include "data/static/world/effect_template.h"
#include "ui/kit/effects/effect_creator.h"
#include "ui/kit/palette.h"
#include "ui/kit/windows/container_manager.h"
#include "ui/kit/windows/ui_panel_container.h"
#include "ui/panel_tab.h"
#include "ui/window_pages.h"
#include "world/objects/scene_info.h"

namespace {
constexpr int FINGER_FRAMES = 300;
// Until the finger appears again. The pause grows each time that the player ignores the finger.
constexpr int MAX_PAUSE_FRAMES = 6 * FINGER_FRAMES;
// A finger points at the main task until the hero has passed MAX_FINGER_LEVEL. Below MIN_FINGER_LEVEL it appears only when the player is
// idle.
constexpr int MIN_FINGER_LEVEL = 2, MAX_FINGER_LEVEL = 30;
constexpr Point FINGERTIP{125, -12};  // position of the fingertip on the row, y downward; leaves the counts at the right visible

int level() { return selfInfo().level; }
std::string descriptionOf(const std::vector<TriggerInfo>& actions) { return actions.empty() ? "" : actions.front().describe; }
}  // namespace

SceneTaskItemView::SceneTaskItemView(std::function<void(SceneTaskItemView&)> touched) : View("taskItem") {
  name("taskItem");
  onTap("bg", [this, touched = std::move(touched)] { touched(*this); });
}

void SceneTaskItemView::fill(const TaskTemplateInfo& row) {
  using namespace GlobalEventType;
  // The selection survives when the same task is filled in again, but not when the row is reused
  // for another.
  if (row_ != &row) show("selectLight", false);
  row_ = &row;
  set("nameLabel", "[", getTaskTypeString(row), "]", row.title);
  if (finger_) finger_->dispose();
  ticks().removeTick(&SceneTaskItemView::tick, this);
  phaseFrames_ = ignoredCount_ = 0;
  auto task = models::taskItemList->getTask(row.taskId);
  // Listeners move only when the task object changes, so repeated filling does not register them
  // twice. Either side may be null, for a task not yet accepted.
  if (task_ != task)
    for (auto event : {playerInfo_countUpdate, playerInfo_stateUpdate}) {
      if (task_) task_->removeEventListener(event, &SceneTaskItemView::infoUpdate, this);
      if (task) task->addEventListener(event, &SceneTaskItemView::infoUpdate, this);
    }
  task_ = task;
  infoUpdate();
}

void SceneTaskItemView::infoUpdate() {
  if (!task_) return showOffer();
  auto* mission = task_->getCurrentMission();
  // Checked first, because a finished task may still have a mission, whose count should no longer
  // appear.
  if (task_->state == TaskStaticInfo::finishNotSubmit)
    return showState(mission ? descriptionOf(mission->finish1Trigger) : "", texts("SceneTaskItemView.text1"), palette::brightLeaf);
  if (mission) return showProgress(*mission);
  showState("", "", palette::brightLeaf);
}

void SceneTaskItemView::showOffer() {
  // The minimum level itself is enough: with minLv 20, a hero of level 19 is locked out and one of
  // level 20 is not.
  bool isLocked = row_->minLv > level();
  std::string status = isLocked ? texts("SceneTaskItemView.text3", row_->minLv) : texts("SceneTaskItemView.text4");
  showState(descriptionOf(row_->acceptTarget), status, isLocked ? palette::brightVermilion : palette::brightLeaf);
}

void SceneTaskItemView::showProgress(const TaskMissionTemplateInfo& mission) {
  int64_t required = mission.requiredCount();
  // The task stores what is still missing, so the status is a difference: 10 required and 3
  // missing give 7/10.
  int64_t missing = numberAt(task_->getNeedCounts(), 0);
  std::string status;
  if (TaskStaticInfo::getShowRequireCount(mission.condition)) status = formatText("%s/%s", required - missing, required);
  // Replaces the count, so this must come after it.
  if (task_->state != TaskStaticInfo::acceptNotFinish) status = texts("SceneTaskItemView.text2");
  showState(mission.finishTarget, status, palette::ivory);
}

void SceneTaskItemView::showState(const std::string& target, const std::string& status, Colour colour) {
  set("targetLabel", target);
  set("styleLabel", status);
  showColour("styleLabel", colour);
}

// Returns false if the task is still locked by level, in which case the quests page opens instead.
bool SceneTaskItemView::leadToNextStep() {
  if (finger_) finger_->dispose();
  // The player has reacted, so the next pause is the shortest again.
  phaseFrames_ = ignoredCount_ = 0;
  if (!task_ && row_->minLv > level()) {
    openPage(DailyPage::quests);
    return false;
  }
  auto actions = nextActions();
  // The listed actions take precedence. Walking to the NPC that offers the task is the fallback
  // for an offer without any.
  if (!actions.empty()) triggers().handlerList(actions);
  else if (!task_ && row_->acceptNpc > 0) bus().dispatch(GlobalEventType::trigger_walkToNpc, row_->acceptNpc);
  return true;
}

std::vector<TriggerInfo> SceneTaskItemView::nextActions() const {
  if (!task_) return row_->acceptTarget;
  auto* mission = task_->getCurrentMission();
  if (!mission) return {};
  if (task_->state == TaskStaticInfo::acceptNotFinish)
    return mission->notFinishTrigger.empty() ? row_->acceptTriggers : mission->notFinishTrigger;
  if (task_->state != TaskStaticInfo::finishNotSubmit) return {};
  // This is a copy, so the change below does not reach the shared template.
  auto actions = mission->finish1Trigger;
  if (!actions.empty() && actions.front().actionType == TriggerEventType::outCopyWalkToNpc)
    actions.front().actionType = TriggerEventType::walkToNpc;
  return actions;
}

void SceneTaskItemView::setMain() {
  if (level() > MAX_FINGER_LEVEL) return;
  // Registered even below MIN_FINGER_LEVEL, where the finger has to wait for the first idle pause.
  ticks().addTick(&SceneTaskItemView::tick, this);
  if (level() >= MIN_FINGER_LEVEL) showFinger();
}

void SceneTaskItemView::showFinger() {
  // Reset before the finger is made, so that after a failure the tick waits a whole pause before
  // it tries again.
  phaseFrames_ = 0;
  auto finger = onScene() ? globalManager.effectCreator->create(EffectTemplateList::finger) : nullptr;
  if (!finger) return;
  finger->move(FINGERTIP.x, FINGERTIP.y);
  add(*finger, 100);
  finger->play();
  finger_ = finger;
}

// Shows the finger again when the player is idle, because a tap on the ground may have stopped the hero on the way to the task.
void SceneTaskItemView::tick() {
  auto& self = selfOnMap();
  bool isIdle = self && onScene() && !self->isOccupied() && !layers().hasWindow() && layers().mayInterrupt();
  // Any activity ends the series of ignored fingers, and the pause returns to 300 frames.
  if (!isIdle) ignoredCount_ = 0;
  // A visible finger runs out its time even if the player is busy, whereas a pause counts unbroken
  // idle frames and starts again after an interruption.
  bool isCounting = finger_ || isIdle;
  phaseFrames_ = isCounting ? phaseFrames_ + 1 : 0;
  // After one ignored finger the pause is 2 * 300 = 600 frames, and from the fifth on it stays at
  // 1800.
  int pauseFrames = std::min((ignoredCount_ + 1) * FINGER_FRAMES, MAX_PAUSE_FRAMES);
  if (phaseFrames_ < (finger_ ? FINGER_FRAMES : pauseFrames)) return;
  if (!finger_) return showFinger();
  finger_->dispose();
  // The count starts again for the pause, or the finger's 300 frames would be taken off it.
  phaseFrames_ = 0;
  ++ignoredCount_;
}
