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

static std::string keyOfLesson() { return formatText("lesson_%s", selfInfo().userId); }

void TutorialInfo::startLesson(const TaskTemplateInfo& task) {
  lessonTaskId_ = task.taskId;
  storage().number(keyOfLesson(), lessonTaskId_);
  triggers().handlerList(task.submitTriggers);
}

void TutorialInfo::rememberSubmission(int taskId) {
  if (!isLessonRunning()) storage().number(keyOfLesson(), taskId);
}

void TutorialInfo::resumeLesson() {
  auto cutOff = static_cast<int>(storage().number(keyOfLesson()));
  auto* task = allTemplates::taskTemplateList->getTemplate(cutOff);
  if (!isLessonRunning() && task && models::taskItemList->isComplete(cutOff)) startLesson(*task);
}

void TutorialInfo::finishLesson() {
  lessonTaskId_ = 0;
  storage().number(keyOfLesson(), 0);
}

void TutorialInfo::clearAllData() {
  lessonTaskId_ = 0;
  isClickGuideShown = false;
  unannounced_.clear();
}
