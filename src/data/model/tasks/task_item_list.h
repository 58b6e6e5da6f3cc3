#pragma once
// The tasks of the player: taken, done before, and open to be taken.
#include <map>
#include <string>
#include <vector>

#include "core/event.h"
#include "data/model/model.h"
#include "data/model/tasks/task_item_info.h"
#include "engine/base/ref.h"

struct TaskRewardTemplateInfo;
struct TaskUpdate;

struct TaskCompleteInfo {
  int dayLeftCount = 0;
  int64_t finishDate = 0;
};  // how often it may be taken again today; seconds

// A chain of tasks, one after the other, a number of them each day.
struct TaskRefleshItemInfo {
  int taskId = 0;  // the present one; 0 = none
  int amount = 0;  // done today
  int star = 0, level = 0, hadRefleshTimes = 0, awardTimes = 0;
  int finish = -1;  // 1: the next may be taken; -1 = not told yet
};

class TaskItemList : public EventDispatcher {
 public:
  TaskRefleshItemInfo zhenyao, club, wakeUp;  // of the loop, of the guild, of the awakening
  bool isGrinding = false;                    // he was left hunting: no task that is done meanwhile leads him away

  void apply(const TaskUpdate& update);
  void taskDailyListUpdate();  // a chain has changed
  void clearAllData();

  const std::map<int, Ref<TaskItemInfo>>& getTaskList() const { return task_; }
  Ref<TaskItemInfo> getTask(int taskId) const;
  bool isComplete(int taskId) const { return completeList_.contains(taskId); }

  // What the player may take now, by rising number. The tracker offers tasks earlier than their NPC does.
  bool taskCanAccept(const TaskTemplateInfo& task) const;
  std::vector<const TaskTemplateInfo*> getCanAccept(int kind = -1) const;
  std::vector<const TaskTemplateInfo*> getCanAcceptByNpcId(int npcId) const;
  std::vector<const TaskTemplateInfo*> getCanAcceptList() const;  // for the tracker

  struct Open {
    std::vector<Ref<TaskItemInfo>> canSubmit, cantSubmit;
  };
  Open getTaskNotSubmit() const;
  Open getTaskNotSubmitByNpcId(int npcId) const;

 private:
  void addTask(const Ref<TaskItemInfo>& task);
  void removeTask(int taskId);
  bool isOpen(const TaskTemplateInfo& task, int fromLevel) const;
  template <class Wanted>
  std::vector<const TaskTemplateInfo*> select(Wanted wanted) const;
  template <class Wanted>
  Open split(Wanted wanted) const;
  TaskRefleshItemInfo* chain(int taskType);

  std::map<int, Ref<TaskItemInfo>> task_;
  std::map<int, TaskCompleteInfo> completeList_;
};

// The part of a mission's reward that is for this player.
std::vector<const TaskRewardTemplateInfo*> getAwardList(const TaskMissionTemplateInfo& mission);
std::string getTaskTypeString(const TaskTemplateInfo& task);

namespace models {
extern Model<TaskItemList> taskItemList;
}
