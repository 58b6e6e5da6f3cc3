#pragma once
// The player's tasks: accepted, completed, and available.
#include <map>
#include <string>
#include <vector>

#include "core/event.h"
#include "core/server_time.h"
#include "data/model/model.h"
#include "data/model/tasks/task_item_info.h"
#include "engine/base/ref.h"
#include "protocol/tasks.h"

struct TaskRewardTemplateInfo;

struct TaskCompleteInfo {
  int dayLeftCount = 0;     // how often the player can accept the task again today
  ServerTime finishDate{};  // when the task was completed
};

// A daily chain: tasks that follow each other, with a limited number each day.
struct TaskRefleshItemInfo {
  int taskId = 0;  // the current task; 0 = none
  int amount = 0;  // number of tasks completed today
  int star = 0, level = 0, hadRefleshTimes = 0, awardTimes = 0;
  int finish = -1;  // 1 = the next task can be accepted; -1 = not received yet
};

class TaskItemList : public EventDispatcher {
 public:
  // The daily chains of tasks: for everybody, for guild members, and for reaching the second form of the career.
  TaskRefleshItemInfo zhenyao, club, wakeUp;
  // True while the player hunts monsters automatically. Completed tasks then do not start a walk to another place.
  bool isGrinding = false;

  void apply(const TaskUpdate& update);
  void taskDailyListUpdate();  // announces that a chain has changed
  void clearAllData();

  const std::map<int, Ref<TaskItemInfo>>& getTaskList() const { return task_; }
  Ref<TaskItemInfo> getTask(int taskId) const;
  bool isComplete(int taskId) const { return completeList_.contains(taskId); }

  // Tasks that the player can accept now, sorted by id. In the tracker, tasks appear at a lower level than at their NPC.
  bool taskCanAccept(const TaskTemplateInfo& task) const;
  std::vector<const TaskTemplateInfo*> getCanAccept(int kind = -1) const;  // unused
  std::vector<const TaskTemplateInfo*> getCanAcceptByNpcId(int npcId) const;
  std::vector<const TaskTemplateInfo*> getCanAcceptList() const;  // for the task tracker

  struct Accepted {
    std::vector<Ref<TaskItemInfo>> canSubmit, cantSubmit;
  };
  Accepted getTaskNotSubmit() const;
  Accepted getTaskNotSubmitByNpcId(int npcId) const;

 private:
  void addTask(const Ref<TaskItemInfo>& task);
  void removeTask(int taskId);
  void applySubmission(const TaskUpdate::Task& entry);
  void applyProgress(const TaskUpdate::Task& entry);
  bool isOffered(const TaskTemplateInfo& task, int fromLevel) const;
  template <class Wanted>
  std::vector<const TaskTemplateInfo*> select(Wanted wanted) const;
  template <class Wanted>
  Accepted findAccepted(Wanted wanted) const;
  TaskRefleshItemInfo* chain(TaskStaticInfo::Kind taskType);

  std::map<int, Ref<TaskItemInfo>> task_;
  std::map<int, TaskCompleteInfo> completeList_;
};

// The rewards of a mission that are meant for the player's career.
std::vector<const TaskRewardTemplateInfo*> getAwardList(const TaskMissionTemplateInfo& mission);
std::string getTaskTypeString(const TaskTemplateInfo& task);

namespace models {
extern Model<TaskItemList> taskItemList;
}
