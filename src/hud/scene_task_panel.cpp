#include "hud/scene_task_panel.h"

#include <algorithm>

#include "core/events/copies.h"
#include "core/events/icons.h"
#include "core/events/player.h"
#include "core/events/scene.h"
#include "core/events/tasks.h"
#include "core/events/tutorial.h"
#include "core/ticks.h"
#include "data/model/copies/copy_info.h"
#include "data/model/hero/self_player_info.h"
#include "data/model/red_dots.h"
#include "data/model/tasks/task_item_list.h"
#include "data/static/copies/copy_id.h"
#include "data/static/tasks/task_static_info.h"
#include "data/static/tasks/task_template.h"
#include "engine/scene/scroll.h"
#include "hud/chores/chore_table.h"
#include "hud/chores/scene_copy_item_view.h"
#include "ui/menus/close_main_menu.h"

namespace {
constexpr int UPDATE_DELAY_FRAMES = 60;  // after a change
constexpr float ROW_HEIGHT = 54, INDENT = 23, MAIN_Y = -49, LIST_TOP = -50;
constexpr std::ptrdiff_t MAX_VISIBLE_ROWS = 4;  // the list scrolls to the others

// The id of a task's row is the task id, so a chore has a negative one.
int64_t rowIdOf(const OpenChore& chore) { return -static_cast<int64_t>(chore.kind); }
}  // namespace

SceneTaskPanel::SceneTaskPanel() : View("taskPanel") {
  onTap("hideBtn", [this] {
    closeMainMenu();
    showList(!isShow_);
  });
  showList(true);
  auto& tasks = *models::taskItemList;
  tasks.addEventListener(GlobalEventType::playerInfo_taskList, &SceneTaskPanel::firstUpdate, this);
  tasks.addEventListener(GlobalEventType::playerInfo_addTask, &SceneTaskPanel::resetView, this);
  selfInfo().addEventListener(GlobalEventType::playerInfo_level, &SceneTaskPanel::resetView, this);
  bus().addEventListener(GlobalEventType::playerInfo_taskSubmit, &SceneTaskPanel::resetView, this);
  bus().addEventListener(GlobalEventType::tutorial_npcPanelShown, &SceneTaskPanel::onNpcPanel, this);
  bus().addEventListener(GlobalEventType::scene_reConnect, &SceneTaskPanel::reConnect, this);
  redDots().addEventListener(GlobalEventType::quickIcon_popData, &SceneTaskPanel::onChoresChange, this);
  suppliedChores().addEventListener(GlobalEventType::hud_suppliedValuesChanged, &SceneTaskPanel::onChoresChange, this);
  auto& copies = *models::copyInfo;
  copies.addEventListener(GlobalEventType::playerInfo_copyMissionAward, &SceneTaskPanel::onChoresChange, this);
  copies.getCopyInfo(CopyId::EXPEDITION)
      .addEventListener(GlobalEventType::playerInfo_expeditionAwardState, &SceneTaskPanel::onChoresChange, this);
  resetView();
}

// Updates the list only if one of its daily activities has changed, because the events come often and the player may be touching the list.
void SceneTaskPanel::onChoresChange() {
  if (findOpenChores() != chores_) resetView();
}

// Called only for the first list of tasks. Later lists only change counts, which the rows update themselves.
void SceneTaskPanel::firstUpdate() {
  models::taskItemList->removeEventListener(GlobalEventType::playerInfo_taskList, &SceneTaskPanel::firstUpdate, this);
  resetView();
}

// When a dialogue with an NPC closes, updates the list, so that a finger points beginners to the main task again.
void SceneTaskPanel::onNpcPanel(bool isShown) {
  if (!isShown) resetView();
}

void SceneTaskPanel::resetView() {
  isOutdated_ = true;
  ticks().callAfter(UPDATE_DELAY_FRAMES, &SceneTaskPanel::updateInfo, this);
}

// Keeps existing rows, because the player may be touching them.
void SceneTaskPanel::updateInfo() {
  ticks().removeTick(&SceneTaskPanel::updateInfo, this);
  isOutdated_ = false;
  std::vector<const TaskTemplateInfo*> tasks;
  auto open = models::taskItemList->getTaskNotSubmit();
  for (auto* group : {&open.canSubmit, &open.cantSubmit})
    for (auto& task : *group)
      if (auto* row = task->getTemplate()) tasks.push_back(row);
  for (auto* row : models::taskItemList->getCanAcceptList()) tasks.push_back(row);
  auto* mainTask = firstWith(tasks, TaskStaticInfo::chief, &TaskTemplateInfo::taskType);
  showMainTask(mainTask);
  std::erase(tasks, mainTask);

  chores_ = findOpenChores();
  std::vector<int64_t> ids;
  for (auto* row : tasks) ids.push_back(row->taskId);
  for (auto& chore : chores_) ids.push_back(rowIdOf(chore));
  for (int64_t id : ids)
    if (auto* row = rows_.find<View>(id)) fillRow(*row, id);
  rows_.show(std::move(ids));
  updateListSize();
}

// Main tasks follow one another, so all of them use the same row.
void SceneTaskPanel::showMainTask(const TaskTemplateInfo* row) {
  if (!row) {
    if (mainTask_) mainTask_->dispose();
    mainTask_ = nullptr;
    return;
  }
  if (!mainTask_) {
    mainTask_ = make<SceneTaskItemView>([this](SceneTaskItemView& item) { followTask(item); });
    mainTask_->position(INDENT, MAIN_Y);
    add(*mainTask_, -1);  // behind the button that hides the list
  }
  mainTask_->fill(*row);
  if (models::taskItemList->getTask(row->taskId) || row->minLv <= selfInfo().level) mainTask_->setMain();
}

Ref<Widget> SceneTaskPanel::buildRow(int64_t id) {
  Ref<View> row;
  if (findBy(chores_, id, rowIdOf)) row = make<SceneCopyItemView>([this](View& item) { itemTouchHandler(item); });
  else row = make<SceneTaskItemView>([this](SceneTaskItemView& item) { followTask(item); });
  fillRow(*row, id);
  return row;
}

void SceneTaskPanel::fillRow(View& row, int64_t id) {
  if (auto* chore = findBy(chores_, id, rowIdOf)) static_cast<SceneCopyItemView&>(row).fill(*chore);
  else static_cast<SceneTaskItemView&>(row).fill(*allTemplates::taskTemplateList->getTemplate(static_cast<int>(id)));
}

void SceneTaskPanel::updateListSize() {
  auto& list = at<ListView>("itemList");
  float top = LIST_TOP + (mainTask_ ? 0 : ROW_HEIGHT);
  float height = ROW_HEIGHT * static_cast<float>(std::min(std::ssize(rows_.ids()), MAX_VISIBLE_ROWS));
  list.size(list.size().w, height);
  list.position(INDENT, top - height);
}

// Updates the list before following the tapped task, because the row may not show the player's latest progress yet.
void SceneTaskPanel::followTask(SceneTaskItemView& item) {
  if (isOutdated_) updateInfo();
  if (!item.isDisposed() && item.leadToNextStep()) itemTouchHandler(item);
}

void SceneTaskPanel::itemTouchHandler(View& item) {
  closeMainMenu();
  if (currentItem_) currentItem_->show("selectLight", false);
  currentItem_ = item;
  item.show("selectLight", true);
}

void SceneTaskPanel::showList(bool shown) {
  isShow_ = shown;
  show("itemList", shown);
  at<Widget>("hideBtn").scale(1, shown ? 1.0f : -1.0f);
}

void SceneTaskPanel::reConnect() {
  ticks().removeTick(&SceneTaskPanel::updateInfo, this);
  isOutdated_ = false;
  showMainTask(nullptr);
  rows_.show({});
  chores_.clear();
  showList(true);
  models::taskItemList->addEventListener(GlobalEventType::playerInfo_taskList, &SceneTaskPanel::firstUpdate, this);
}
