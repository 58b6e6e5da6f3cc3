#include "hud/scene_task_panel.h"

#include <algorithm>

#include "core/events/copy.h"
#include "core/events/icons.h"
#include "core/events/player.h"
#include "core/events/scene.h"
#include "core/events/task.h"
#include "core/events/tutorial.h"
#include "core/ticks.h"
#include "data/model/copies/copy_info.h"
#include "data/model/hero/self_player_info.h"
#include "data/model/red_dots.h"
#include "data/model/tasks/task_item_list.h"
#include "data/static/copies/copy_id.h"
#include "data/static/tasks/task_template.h"
#include "engine/app/touches.h"
#include "engine/scene/scroll.h"
#include "hud/chores/chore_table.h"
#include "hud/chores/scene_copy_item_view.h"
#include "ui/menus/close_main_menu.h"

namespace {
constexpr int PAUSE = 60, LONGEST_TAP = 240;  // frames
constexpr float ROW = 54, INDENT = 23, MAIN_Y = -49, LIST_TOP = -50;
constexpr int ROWS = 4;  // that are in sight; the rest scrolls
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
  bus().addEventListener(GlobalEventType::tutorial_npcPanelShown, &SceneTaskPanel::npcShown, this);
  bus().addEventListener(GlobalEventType::scene_reConnect, &SceneTaskPanel::reConnect, this);
  redDots().addEventListener(GlobalEventType::quickIcon_popData, &SceneTaskPanel::choresUpdate, this);
  chores().addEventListener(GlobalEventType::hud_factsChanged, &SceneTaskPanel::choresUpdate, this);
  auto& copies = *models::copyInfo;
  copies.addEventListener(GlobalEventType::playerInfo_copyMissionAward, &SceneTaskPanel::choresUpdate, this);
  copies.getCopyInfo(CopyId::EXPEDITION)
      .addEventListener(GlobalEventType::playerInfo_expeditionAwardState, &SceneTaskPanel::choresUpdate, this);
  resetView();
}

// Counts change often, and few of the changes show here: the list is left alone under the player's finger unless one does.
void SceneTaskPanel::choresUpdate() {
  if (openChores() != chores_) resetView();
}

// Later lists only count what was done; the rows show that by themselves.
void SceneTaskPanel::firstUpdate() {
  models::taskItemList->removeEventListener(GlobalEventType::playerInfo_taskList, &SceneTaskPanel::firstUpdate, this);
  resetView();
}

// A newcomer who has just turned away from an NPC is shown the way again.
void SceneTaskPanel::npcShown(bool speaks) {
  if (!speaks) resetView();
}

void SceneTaskPanel::resetView() {
  count_ = 0;
  ticks().addTick(&SceneTaskPanel::tick, this);
}

void SceneTaskPanel::tick() {
  ++count_;
  if (count_ < PAUSE || (count_ < LONGEST_TAP && touches().hold(*this))) return;  // new rows would not hear of a tap that has begun
  ticks().removeTick(&SceneTaskPanel::tick, this);
  updateInfo();
}

void SceneTaskPanel::updateInfo() {
  clearItem();
  auto open = models::taskItemList->getTaskNotSubmit();
  for (auto* tasks : {&open.canSubmit, &open.cantSubmit})
    for (auto& task : *tasks)
      if (auto* row = task->getTemplate()) addItem(task, *row);
  for (auto* row : models::taskItemList->getCanAcceptList()) addItem({}, *row);
  chores_ = openChores();
  for (auto& chore : chores_) {
    auto item = make<SceneCopyItemView>(chore, [this](View& touched) { itemTouchHandler(touched); });
    at<ListView>("itemList").push(*item);
    choreItems_.push_back(item);
  }
  layout();
}

void SceneTaskPanel::addItem(Ref<TaskItemInfo> task, const TaskTemplateInfo& row) {
  bool ready = task || row.minLv <= selfInfo().level;
  auto item = make<SceneTaskItemView>(std::move(task), row, [this](SceneTaskItemView& touched) { itemTouchHandler(touched); });
  bool first = std::ranges::none_of(itemList_, [](auto& each) { return each->isMain(); });
  itemList_.push_back(item);
  if (!item->isMain() || !first) return at<ListView>("itemList").push(*item);
  item->position(INDENT, MAIN_Y);
  add(*item, -1);  // the button that folds the list lies on it
  if (ready) item->setMain();
}

void SceneTaskPanel::layout() {
  auto& list = at<ListView>("itemList");
  float top = LIST_TOP + (std::ranges::any_of(itemList_, [](auto& each) { return each->isMain(); }) ? 0 : ROW);
  float height = ROW * static_cast<float>(std::min(list.count(), ROWS));
  list.size(list.size().w, height);
  list.position(INDENT, top - height);
}

void SceneTaskPanel::clearItem() {
  for (auto& item : itemList_) item->dispose();
  itemList_.clear();
  for (auto& item : choreItems_) item->dispose();
  choreItems_.clear();
  chores_.clear();
  at<ListView>("itemList").removeAll();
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
  ticks().removeTick(&SceneTaskPanel::tick, this);
  clearItem();
  showList(true);
  models::taskItemList->addEventListener(GlobalEventType::playerInfo_taskList, &SceneTaskPanel::firstUpdate, this);
}
