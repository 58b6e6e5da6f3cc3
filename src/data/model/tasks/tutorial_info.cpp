/*
 * Remembers which task's triggers are running, so that they can be replayed if the game stops
 * before they end. The running lesson is held in lessonTaskId_, and its task id and mission index
 * are also stored under keys that contain the user id. interruptLesson() and clearAllData() reset
 * only the memory, so resumeLesson() can pick up the stored lesson; finishLesson() clears both.
 */
#include "data/model/tasks/tutorial_info.h"

#include "core/events/tutorial.h"
#include "data/model/hero/self_player_info.h"
#include "data/model/tasks/task_item_info.h"
#include "data/model/tasks/task_item_list.h"
#include "data/static/tasks/task_template.h"
#include "engine/base/text.h"
#include "engine/services/services.h"

Model<TutorialInfo> models::tutorialInfo;

void TutorialInfo::setOpen(int openId, bool open) {
  // An id that was never set counts as open, so opening it changes nothing and sends no event.
  if (open == isOpen(openId)) return;
  if (open) unannounced_.erase(openId);
  else unannounced_.insert(openId);
  dispatch(GlobalEventType::tutorial_moduleOpened);
}

static std::string keyOfLesson() { return formatText("lesson_%s", selfInfo().userId); }
static std::string keyOfMission() { return formatText("lessonMission_%s", selfInfo().userId); }  // the mission that follows the lesson

// Writes the file immediately, because the program may be killed.
void TutorialInfo::setLesson(int taskId) {
  lessonTaskId_ = taskId;
  storage().number(keyOfLesson(), taskId);
  storage().saveSoon();
}

void TutorialInfo::startLesson(const TaskTemplateInfo& task) {
  // Marked as running before the triggers start; otherwise a trigger that finishes the lesson at
  // once would have its 0 overwritten.
  setLesson(task.taskId);
  triggers().handlerList(task.submitTriggers);
}

void TutorialInfo::watchMissionTriggers(const TaskItemInfo& task) {
  // Stored before setLesson(), whose save then covers both numbers.
  storage().number(keyOfMission(), task.getMissionIndex());
  setLesson(task.taskId);
}

void TutorialInfo::rememberSubmission(int taskId) {
  // The stored id belongs to the running lesson and must not be overwritten.
  if (isLessonRunning()) return;
  storage().number(keyOfLesson(), taskId);
  // The index that the task will have once the server accepts the hand-in: at mission 1 this
  // stores 2.
  if (auto task = models::taskItemList->getTask(taskId)) storage().number(keyOfMission(), task->getMissionIndex() + 1);
}

void TutorialInfo::resumeLesson() {
  auto cutOff = static_cast<int>(storage().number(keyOfLesson()));
  auto* row = allTemplates::taskTemplateList->getTemplate(cutOff);
  if (isLessonRunning() || !row) return;
  if (auto task = models::taskItemList->getTask(cutOff)) {
    auto* mission = task->getPreMission();
    // A different index means that the stored hand-in did not lead to the task's present mission,
    // so its triggers do not run.
    if (!mission || task->getMissionIndex() != storage().number(keyOfMission())) return;
    watchMissionTriggers(*task);
    triggers().handlerList(mission->finish2Trigger);
  } else if (models::taskItemList->isComplete(cutOff)) {
    startLesson(*row);
  }
}

void TutorialInfo::finishLesson() { setLesson(0); }

static std::string keyOfCopyTalk() { return formatText("copyTalk_%s", selfInfo().userId); }

int TutorialInfo::copyWithSeenTalk() const { return static_cast<int>(storage().number(keyOfCopyTalk())); }

void TutorialInfo::setCopyWithSeenTalk(int copyId) { storage().number(keyOfCopyTalk(), copyId); }

void TutorialInfo::clearAllData() {
  lessonTaskId_ = 0;
  isClickGuideShown = false;
  unannounced_.clear();
}
