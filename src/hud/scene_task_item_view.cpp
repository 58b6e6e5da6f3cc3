#include "hud/scene_task_item_view.h"

#include <algorithm>
#include <utility>

#include "core/events/task.h"
#include "core/events/trigger.h"
#include "core/global_manager.h"
#include "core/texts.h"
#include "core/ticks.h"
#include "core/trigger_type.h"
#include "data/model/hero/self_player_info.h"
#include "data/model/tasks/task_item_list.h"
#include "data/static/tasks/task_static_info.h"
#include "data/static/tasks/task_template.h"
#include "ui/kit/effects/effect_creator.h"
#include "ui/kit/palette.h"
#include "ui/kit/windows/container_manager.h"
#include "ui/kit/windows/ui_panel_container.h"
#include "ui/panel_tab.h"
#include "world/objects/scene_info.h"

namespace {
constexpr int FINGER = 27, FINGER_FRAMES = 300;
// The longest pause before the finger appears again, in frames. The pause grows each time that the player ignores the finger.
constexpr int LONGEST_REST = 6 * FINGER_FRAMES;
// A finger points at the main task until the hero has passed LAST_LEVEL. Below FIRST_LEVEL it appears only when the player is idle.
constexpr int FIRST_LEVEL = 2, LAST_LEVEL = 30;
constexpr Point TIP{125, -12};  // position of the fingertip on the row, y downward; leaves the counts at the right visible
constexpr int QUESTS = 3;       // page of the daily activities window

int level() { return selfInfo().level; }
}  // namespace

SceneTaskItemView::SceneTaskItemView(std::function<void(SceneTaskItemView&)> touched) : View("taskItem") {
  name("taskItem");
  onTap("bg", [this, touched = std::move(touched)] { touched(*this); });
}

void SceneTaskItemView::fill(const TaskTemplateInfo& row) {
  using namespace GlobalEventType;
  if (std::exchange(row_, &row) != &row) show("selectLight", false);
  set("nameLabel", "[", getTaskTypeString(row), "]", row.title);
  if (finger_) finger_->dispose();
  ticks().removeTick(&SceneTaskItemView::tick, this);
  count_ = ignored_ = 0;
  auto task = models::taskItemList->getTask(row.taskId);
  if (task_ != task)
    for (auto event : {playerInfo_countUpdate, playerInfo_stateUpdate}) {
      if (task_) task_->removeEventListener(event, &SceneTaskItemView::infoUpdate, this);
      if (task) task->addEventListener(event, &SceneTaskItemView::infoUpdate, this);
    }
  task_ = task;
  infoUpdate();
}

void SceneTaskItemView::infoUpdate() {
  auto* mission = task_ ? task_->getCurrentMission() : nullptr;
  std::string status, target;
  Colour colour = palette::brightLeaf;
  if (!task_) {
    bool early = row_->minLv > level();
    status = early ? texts("SceneTaskItemView.text3", row_->minLv) : texts("SceneTaskItemView.text4");
    if (early) colour = palette::brightVermilion;
    if (!row_->acceptTarget.empty()) target = row_->acceptTarget.front().describe;
  } else if (task_->state == TaskStaticInfo::finishNotSubmit) {
    status = texts("SceneTaskItemView.text1");
    if (mission && !mission->finish1Trigger.empty()) target = mission->finish1Trigger.front().describe;
  } else if (mission) {
    colour = palette::ivory;
    target = mission->finishTarget;
    int64_t need = mission->required(), missing = numberAt(task_->getNeedCounts(), 0);
    if (TaskStaticInfo::getShowRequireCount(mission->condition)) status = filled("%s/%s", need - missing, need);
    if (task_->state != TaskStaticInfo::acceptNotFinish) status = texts("SceneTaskItemView.text2");
  }
  set("targetLabel", target);
  set("styleLabel", status);
  at<Widget>("styleLabel").tint(colour);
}

bool SceneTaskItemView::lead() {
  if (finger_) finger_->dispose();
  count_ = ignored_ = 0;
  auto* mission = task_ ? task_->getCurrentMission() : nullptr;
  std::vector<TriggerInfo> way;
  if (!task_ && row_->minLv > level()) {
    openPage(PanelTab::activity, QUESTS);
    return false;
  }
  if (!task_) {
    way = row_->acceptTarget;
    if (way.empty() && row_->acceptNpc > 0) bus().dispatch(GlobalEventType::trigger_walkToNpc, row_->acceptNpc);
  } else if (task_->state == TaskStaticInfo::finishNotSubmit && mission) {
    way = mission->finish1Trigger;
    if (!way.empty() && way.front().actionType == TriggerEventType::outCopyWalkToNpc) way.front().actionType = TriggerEventType::walkToNpc;
  } else if (task_->state == TaskStaticInfo::acceptNotFinish && mission) {
    way = mission->notFinishTrigger.empty() ? row_->acceptTriggers : mission->notFinishTrigger;
  }
  if (!way.empty()) triggers().handlerList(way);
  return true;
}

void SceneTaskItemView::setMain() {
  if (level() > LAST_LEVEL) return;
  ticks().addTick(&SceneTaskItemView::tick, this);
  if (level() >= FIRST_LEVEL) point();
}

void SceneTaskItemView::point() {
  count_ = 0;
  auto finger = onScene() ? globalManager.effectCreator->create(FINGER) : nullptr;
  if (!finger) return;
  finger->move(TIP.x, TIP.y);
  add(*finger, 100);
  finger->play();
  finger_ = finger;
}

// Shows the finger again when the player is idle, because a tap on the ground may have stopped the hero on the way to the task.
void SceneTaskItemView::tick() {
  auto& self = selfOnMap();
  bool busy = !self || !onScene() || self->isOccupied() || layers().hasWindow() || !layers().mayInterrupt();
  if (busy) ignored_ = 0;  // the player is active again
  count_ = finger_ || !busy ? count_ + 1 : 0;
  if (count_ < (finger_ ? FINGER_FRAMES : std::min((ignored_ + 1) * FINGER_FRAMES, LONGEST_REST))) return;
  if (!finger_) return point();
  finger_->dispose();
  count_ = 0;
  ++ignored_;
}
