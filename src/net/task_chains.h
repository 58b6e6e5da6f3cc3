#pragma once
#include "engine/base/ref.h"

struct TaskRefleshItemInfo;
struct TaskRingTemplateInfo;

// Handles messages about tasks and about the daily chains of tasks. When a task of a chain is done, the player is offered the next one.
class TaskChains : public Owner {
 public:
  TaskChains();

 private:
  enum Gift { none = 0, ofLoop = 1, ofGuild = 2 };  // reward for completing all tasks of a day
  void update(TaskRefleshItemInfo& chain, TaskRefleshItemInfo now, const char* question, const TaskRingTemplateInfo* reward, Gift gift);
  void offerNext(const TaskRefleshItemInfo& chain, const char* question, const TaskRingTemplateInfo& reward, Gift gift);
};
