#pragma once
#include <cstdint>
#include <string>
#include <vector>

#include "core/event.h"
#include "core/triggers.h"
#include "data/static/tasks/task_static_info.h"
#include "engine/base/ref.h"

struct TaskMissionTemplateInfo;
struct TaskTemplateInfo;

// A task that the player has accepted, and its progress.
class TaskItemInfo : public RefCounted, public EventDispatcher {
 public:
  int taskId;
  TaskStaticInfo::State state{};

  explicit TaskItemInfo(int id) : taskId(id) {}
  const TaskTemplateInfo* getTemplate() const;           // nullptr for a task that the tables do not contain
  int getMissionIndex() const { return missionIndex_; }  // number of completed missions; -1 = not received yet
  const TaskMissionTemplateInfo* getPreMission() const { return mission(missionIndex_ - 1); }
  const TaskMissionTemplateInfo* getCurrentMission() const { return mission(missionIndex_); }
  const std::vector<int64_t>& getNeedCounts() const { return needCounts_; }  // what is still missing for each target
  bool checkMissionComplete() const;
  std::string getFollowDescript() const;  // current objective as a text; unused

  // Call these in this order for each message. The triggers that they cause are collected until handlerTriggers().
  void accept();  // collects the triggers for accepting the task; call it only if the task is new
  void setMissionIndex(int index);
  void setNeedCounts(std::vector<int64_t> counts, bool notify);
  void updateState();
  void handlerTriggers(bool run);  // runs the collected triggers, or discards them

 private:
  const TaskMissionTemplateInfo* mission(int index) const;
  void queue(const std::vector<TriggerInfo>& triggers);

  int missionIndex_ = -1;
  std::vector<int64_t> needCounts_;
  std::vector<std::vector<TriggerInfo>> waitHandleTriggers_;
};
