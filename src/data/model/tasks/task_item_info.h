#pragma once
#include <cstdint>
#include <string>
#include <vector>

#include "core/event.h"
#include "core/triggers.h"
#include "engine/base/ref.h"

struct TaskMissionTemplateInfo;
struct TaskTemplateInfo;

// A task that the player has taken, and how far it is.
class TaskItemInfo : public RefCounted, public EventDispatcher {
 public:
  int taskId;
  int state = 0;  // of TaskStaticInfo

  explicit TaskItemInfo(int id) : taskId(id) {}
  const TaskTemplateInfo* getTemplate() const;           // none for a task that the tables do not know
  int getMissionIndex() const { return missionIndex_; }  // how many missions are done; -1 = not told yet
  const TaskMissionTemplateInfo* getPreMission() const { return mission(missionIndex_ - 1); }
  const TaskMissionTemplateInfo* getCurrentMission() const { return mission(missionIndex_); }
  const std::vector<int64_t>& getNeedCounts() const { return needCounts_; }  // what is missing of each target
  bool checkMissionComplete() const;
  std::string getFollowDescript() const;  // what is to be done now, for the tracker

  // In this order, for each message. Actions that follow from it wait for the last call.
  void accept();  // it was taken just now
  void setMissionIndex(int index);
  void setNeedCounts(std::vector<int64_t> counts, bool notify);
  void updateState();
  void handlerTriggers(bool run);  // or forget them

 private:
  const TaskMissionTemplateInfo* mission(int index) const;
  void queue(const std::vector<TriggerInfo>& triggers);

  int missionIndex_ = -1;
  std::vector<int64_t> needCounts_;
  std::vector<std::vector<TriggerInfo>> waitHandleTriggers_;
};
