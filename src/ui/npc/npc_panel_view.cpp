/*
 * Shows the dialogue as a fixed frame with name and portrait around one exchangeable page, either
 * the list of tasks and actions or a single task. showTaskOrList() chooses between them when the
 * dialogue opens, and a tap on a task in the list leads to showTask(). isShowingList_ records
 * which page is up, so that a new level refreshes the list but does not replace a task being read.
 * The panel keeps a reference to the NPC's template, which must outlive it.
 */
#include "ui/npc/npc_panel_view.h"

#include "core/events/player.h"
#include "core/events/tutorial.h"
#include "core/paths.h"
#include "data/model/hero/self_player_info.h"
#include "data/model/tasks/task_item_list.h"
#include "data/static/tasks/task_static_info.h"
#include "data/static/tasks/task_template.h"
#include "data/static/world/npc_template.h"
#include "engine/scene/scroll.h"
#include "engine/scene/sprite.h"
#include "ui/kit/effects/effect.h"
#include "ui/npc/npc_task_view.h"

namespace {
constexpr float GREETING_OFFSET = 90;  // moves the greeting down if there are no rows below it

// A row with an icon for its kind and the text of its task or action.
struct NpcPanelDialogItemView : View {
  NpcPanelDialogItemView(std::string_view icon, std::string_view text, std::function<void()> tapped) : View("npcDialogItem") {
    showFrame("icon_view", icon);
    set("content_field", text);
    View::onTap("row", std::move(tapped));
  }
};

// Separates tasks that can be handed in from unfinished ones. Tasks that can be accepted get a
// third icon in showList().
std::string_view taskIcon(const TaskItemInfo& task) {
  return task.state == TaskStaticInfo::finishNotSubmit ? "icon/ui_npcTaskIcon3.png" : "icon/ui_npcTaskIcon1.png";
}

}  // namespace

std::string npcHeadPath(const NpcTemplateInfo& npc) {
  return npc.imagePath.empty() ? "" : paths::getUISource("npchead/" + npc.imagePath + ".png");
}

NpcPanelView::NpcPanelView(const NpcTemplateInfo& npc) : PopUp("npcPanel"), npc_(npc) {
  closeOnMapChange();
  set("npcName_field", npc.name);
  set("npcFunc_field", npc.funcName);
  showPicture("npcHead", npcHeadPath(npc), SourceStaticType::clearOneM);

  selfInfo().addEventListener(GlobalEventType::playerInfo_level, &NpcPanelView::updateLevel, this);
  showTaskOrList();
}

void NpcPanelView::showTaskOrList() {
  auto& tasks = *models::taskItemList;
  auto [canSubmit, cantSubmit] = tasks.getTaskNotSubmitByNpcId(npc_.templateId);
  auto canAccept = tasks.getCanAcceptByNpcId(npc_.templateId);
  // Counts all three kinds together: one task to hand in and none of the others gives 1 and opens
  // that task directly. With two tasks, with none, or with any trigger, the list is shown.
  bool hasOneTask = canSubmit.size() + cantSubmit.size() + canAccept.size() == 1;
  if (!hasOneTask || !npc_.triggers.empty()) showList();
  else if (!canSubmit.empty()) showTask(canSubmit[0]->taskId);
  else if (!cantSubmit.empty()) showTask(cantSubmit[0]->taskId);
  else showTask(canAccept[0]->taskId);
}

// Updates the list, because the level gained with a task may unlock another task.
void NpcPanelView::updateLevel() {
  if (isShowingList_) showTaskOrList();
}

// Unlike other pop-ups, this one reacts to touches immediately, even right after a fight, because the player has come to talk.
void NpcPanelView::onSceneChange(bool onScene) { bus().dispatch(GlobalEventType::tutorial_npcPanelShown, onScene); }

void NpcPanelView::showList() {
  isShowingList_ = true;
  if (page_) page_->dispose();
  page_ = make<View>("npcDialogPanel");
  at<Widget>("view_layer").add(*page_);
  page_->showRichText("content_field", npc_.getDialog());
  auto& list = page_->at<ListView>("list_view");
  auto add = [&](std::string_view icon, std::string_view text, std::function<void()> tapped) {
    list.push(*make<NpcPanelDialogItemView>(icon, text, std::move(tapped)));
  };
  // A task without a template gets no row. The row keeps only the ID, and showTask() looks the
  // task up again when it is tapped.
  auto addTask = [&](std::string_view icon, const TaskTemplateInfo* task) {
    if (task) add(icon, task->title, [this, id = task->taskId] { showTask(id); });
  };
  auto [canSubmit, cantSubmit] = models::taskItemList->getTaskNotSubmitByNpcId(npc_.templateId);
  auto canAccept = models::taskItemList->getCanAcceptByNpcId(npc_.templateId);
  for (auto& task : canSubmit) addTask(taskIcon(*task), task->getTemplate());
  for (auto* task : canAccept) addTask("icon/ui_npcTaskIcon2.png", task);
  // The mark belongs to the first row. Unfinished tasks are added only after this, so the finger
  // points at something the player can hand in or accept, not at a task still in progress.
  if (!canSubmit.empty() || !canAccept.empty()) pointAtForBeginners(page_->at<Widget>("firstRowMark"), {});
  for (auto& task : cantSubmit) addTask(taskIcon(*task), task->getTemplate());
  // The rows refer to the triggers themselves, not to copies, so the NPC's list of triggers must
  // not change while the dialogue is open.
  for (auto& trigger : npc_.triggers)
    add("icon/ui_npcFuncIcon.png", trigger.describe, [this, &trigger] {
      triggers().handler(trigger);
      dispose();
    });
  bool offersNothing = npc_.triggers.empty() && canSubmit.empty() && canAccept.empty() && cantSubmit.empty();
  if (offersNothing) {
    page_->show("list_view", false);
    auto& greeting = page_->at<Widget>("content_field");
    // The page was created anew above, so the offset is applied once and does not add up when the
    // list is shown again.
    greeting.y(greeting.y() - GREETING_OFFSET);
  }
}

void NpcPanelView::showTask(int taskId) {
  isShowingList_ = false;
  if (page_) page_->dispose();
  // The callback disposes the whole dialogue, not just this page, so there is no way back from a
  // task to the list.
  page_ = make<NpcPanelTaskView>(taskId, [this] { dispose(); });
  at<Widget>("view_layer").add(*page_);
}
