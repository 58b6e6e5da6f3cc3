#pragma once
#include "engine/base/ref.h"

struct TaskRefleshItemInfo;
struct TaskRingTemplateInfo;

// Tasks, and the daily chains of them: when one is done, the next is offered.
class TaskChains : public Owner {
 public:
  TaskChains();

 private:
  enum Gift { none = 0, ofLoop = 1, ofGuild = 2 };  // for all tasks of a day
  void update(TaskRefleshItemInfo& chain, TaskRefleshItemInfo now, const char* question, const TaskRingTemplateInfo* reward, Gift gift);
  void offerNext(const TaskRefleshItemInfo& chain, const char* question, const TaskRingTemplateInfo& reward, Gift gift);
};
