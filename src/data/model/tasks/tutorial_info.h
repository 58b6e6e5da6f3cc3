#pragma once
// State of the tutorial that other screens need.
#include <set>

#include "core/event.h"
#include "data/model/model.h"

class TaskItemInfo;
struct TaskTemplateInfo;

class TutorialInfo : public EventDispatcher {
 public:
  bool isClickGuideShown = false;  // the tutorial waits for a tap on a widget, so no NPC dialogue is shown

  // Returns false while a newly unlocked feature has not been announced to the player yet. Its icon is hidden until then.
  bool isOpen(int openId) const { return !unannounced_.contains(openId); }
  void setOpen(int openId, bool open);

  // Runs the triggers of a task that was handed in. If the player leaves the game before they have finished, they start again at the next
  // login.
  void startLesson(const TaskTemplateInfo& task);
  // Remembers in the same way the triggers between two missions of a task. The task itself runs them.
  void watchMissionTriggers(const TaskItemInfo& task);
  // Stores the id of the task that is being handed in, so that resumeLesson() can run its triggers even if the server's
  // answer is lost. 0 = the answer has arrived, and the task has no triggers.
  void rememberSubmission(int taskId);
  void resumeLesson();
  void interruptLesson() { lessonTaskId_ = 0; }  // lets the lesson start again on the next map
  bool isLessonRunning() const { return lessonTaskId_ != 0; }
  void finishLesson();

  // The dungeon whose opening scene the player has seen to the end; 0 = none. After a defeat or a lost connection, the hero enters the same
  // dungeon once more.
  int copyWithSeenTalk() const;
  void setCopyWithSeenTalk(int copyId);
  void clearAllData();

 private:
  void setLesson(int taskId);

  std::set<int> unannounced_;
  int lessonTaskId_ = 0;  // 0 = no lesson is running
};

namespace models {
extern Model<TutorialInfo> tutorialInfo;
}
