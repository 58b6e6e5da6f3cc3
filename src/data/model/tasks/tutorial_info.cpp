#include "data/model/tasks/tutorial_info.h"

#include "core/events/tutorial.h"
#include "data/model/hero/self_player_info.h"
#include "data/model/tasks/task_item_list.h"
#include "data/static/tasks/task_template.h"
#include "engine/base/text.h"
#include "engine/services/services.h"

Model<TutorialInfo> models::tutorialInfo;

void TutorialInfo::setOpen(int openId, bool open) {
  if (open == isOpen(openId)) return;
  if (open) unannounced_.erase(openId);
  else unannounced_.insert(openId);
  dispatch(GlobalEventType::tutorial_moduleOpened);
}

static std::string keyOfLesson() { return filled("lesson_%s", selfInfo().userId); }

void TutorialInfo::teach(const TaskTemplateInfo& task) {
  taught_ = task.taskId;
  storage().number(keyOfLesson(), taught_);
  triggers().handlerList(task.submitTriggers);
}

void TutorialInfo::handsIn(int taskId) {
  if (!teaches()) storage().number(keyOfLesson(), taskId);
}

void TutorialInfo::teachAgain() {
  auto cutOff = static_cast<int>(storage().number(keyOfLesson()));
  auto* task = allTemplates::taskTemplateList->getTemplate(cutOff);
  if (!teaches() && task && models::taskItemList->isComplete(cutOff)) teach(*task);
}

void TutorialInfo::taught() {
  taught_ = 0;
  storage().number(keyOfLesson(), 0);
}

void TutorialInfo::clearAllData() {
  taught_ = 0;
  isClickGuideShown = false;
  unannounced_.clear();
}
