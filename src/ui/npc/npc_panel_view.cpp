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
constexpr float GREETING_ALONE = 90;  // points by which the greeting is lower if there are no rows below it

// A row with an icon for its kind and the text of its task or action.
struct NpcPanelDialogItemView : View {
  NpcPanelDialogItemView(std::string_view icon, std::string_view text, std::function<void()> tapped) : View("npcDialogItem") {
    frame("icon_view", icon);
    set("content_field", text);
    View::onTap("row", std::move(tapped));
  }
};

std::string_view iconOf(const TaskItemInfo& task) {
  return task.state == TaskStaticInfo::finishNotSubmit ? "icon/ui_npcTaskIcon3.png" : "icon/ui_npcTaskIcon1.png";
}

}  // namespace

std::string npcHeadPath(const NpcTemplateInfo& npc) {
  return npc.imagePath.empty() ? "" : paths::getUISource("npchead/" + npc.imagePath + ".png");
}

NpcPanelView::NpcPanelView(const NpcTemplateInfo& npc) : PopUp("npcPanel"), npc_(npc) {
  closeWithScene();
  set("npcName_field", npc.name);
  set("npcFunc_field", npc.funcName);
  picture("npcHead", npcHeadPath(npc), SourceStaticType::clearOneM);

  selfInfo().addEventListener(GlobalEventType::playerInfo_level, &NpcPanelView::updateLevel, this);
  greet();
}

void NpcPanelView::greet() {
  auto& tasks = *models::taskItemList;
  auto [canSubmit, cantSubmit] = tasks.getTaskNotSubmitByNpcId(npc_.templateId);
  auto canAccept = tasks.getCanAcceptByNpcId(npc_.templateId);
  if (npc_.triggers.empty() && canSubmit.size() + cantSubmit.size() + canAccept.size() == 1)
    showTask(!canSubmit.empty() ? canSubmit[0]->taskId : !cantSubmit.empty() ? cantSubmit[0]->taskId : canAccept[0]->taskId);
  else showDialog();
}

// Updates the list, because the level gained with a task may unlock another task.
void NpcPanelView::updateLevel() {
  if (choosing_) greet();
}

// Unlike other pop-ups, this one reacts to touches immediately, even right after a fight, because the player has come to talk.
void NpcPanelView::shown(bool onScene) { bus().dispatch(GlobalEventType::tutorial_npcPanelShown, onScene); }

void NpcPanelView::showDialog() {
  choosing_ = true;
  if (page_) page_->dispose();
  page_ = make<View>("npcDialogPanel");
  at<Widget>("view_layer").add(*page_);
  page_->richText("content_field", npc_.getDialog());
  auto& list = page_->at<ListView>("list_view");
  auto add = [&](std::string_view icon, std::string_view text, std::function<void()> tapped) {
    list.push(*make<NpcPanelDialogItemView>(icon, text, std::move(tapped)));
  };
  auto addTask = [&](std::string_view icon, const TaskTemplateInfo* task) {
    if (task) add(icon, task->title, [this, id = task->taskId] { showTask(id); });
  };
  auto [canSubmit, cantSubmit] = models::taskItemList->getTaskNotSubmitByNpcId(npc_.templateId);
  auto canAccept = models::taskItemList->getCanAcceptByNpcId(npc_.templateId);
  for (auto& task : canSubmit) addTask(iconOf(*task), task->getTemplate());
  for (auto* task : canAccept) addTask("icon/ui_npcTaskIcon2.png", task);
  if (!canSubmit.empty() || !canAccept.empty()) pointAtForBeginners(page_->at<Widget>("firstRowMark"), {});
  for (auto& task : cantSubmit) addTask(iconOf(*task), task->getTemplate());
  for (auto& trigger : npc_.triggers)
    add("icon/ui_npcFuncIcon.png", trigger.describe, [this, &trigger] {
      Ref<Node> held(this);
      triggers().handler(trigger);
      dispose();
    });
  if (npc_.triggers.empty() && canSubmit.empty() && canAccept.empty() && cantSubmit.empty()) {
    page_->show("list_view", false);
    auto& greeting = page_->at<Widget>("content_field");
    greeting.y(greeting.y() - GREETING_ALONE);
  }
}

void NpcPanelView::showTask(int taskId) {
  choosing_ = false;
  if (page_) page_->dispose();
  page_ = make<NpcPanelTaskView>(taskId, [this] { dispose(); });
  at<Widget>("view_layer").add(*page_);
}
