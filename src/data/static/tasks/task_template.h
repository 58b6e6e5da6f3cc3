#pragma once
#include <string>
#include <vector>

#include "core/career.h"
#include "core/server_time.h"
#include "core/triggers.h"
#include "data/static/table/columns.h"
#include "data/static/table/template_list.h"
#include "data/static/tasks/task_static_info.h"

struct TaskRewardTemplateInfo {
  int rewardId = 0;
  BaseCareer career{};
  int count = 0;
  bool isBind = false;
  int sex = 0;
  int templateId = 0;
  int validDate = 0, strengthLv = 0;

  void fields(auto& io) {
    io.int32(rewardId).int32(career).int32(count).boolean(isBind).int32(sex).int32(templateId).int32(validDate).byte(strengthLv);
    column::checkItem(io, *this);
  }
};

struct TaskMissionTemplateInfo {
  int entrustYB = 0;
  int awardCopper = 0, awardExp = 0;
  int awardYB = 0, awardContribute = 0, awardClubMoney = 0, awardActivity = 0, awardFeats = 0;
  TaskStaticInfo::Condition condition{};
  bool finishCanFly = false;
  std::vector<TargetCount> data;  // if a level is required, the only count is this level
  std::string finishTarget;       // text that is shown until the mission is done
  int finishNpc = 0;
  std::string finishContentId;                // what finishNpc says when the mission is done
  std::vector<TriggerInfo> notFinishTrigger;  // actions while the mission is under way
  std::vector<TriggerInfo> finish1Trigger;    // actions when the mission is done, mostly walking to finishNpc
  std::vector<TriggerInfo> finish2Trigger;    // actions when the next mission has begun
  std::vector<TaskRewardTemplateInfo> awardList;

  void fields(auto& io) {
    io.int32(entrustYB).int32(awardCopper).int32(awardExp).int32(awardYB).int32(awardContribute).int32(awardClubMoney);
    io.int32(awardActivity).int32(awardFeats).int32(condition).boolean(finishCanFly);
    column::entries(io, data, &TargetCount::id, &TargetCount::count);
    io.text(finishTarget).int32(finishNpc).text(finishContentId);
    io.template list<int32_t>(notFinishTrigger).template list<int32_t>(finish1Trigger).template list<int32_t>(finish2Trigger);
    io.template list<int32_t>(awardList);
  }
  int64_t requiredCount() const { return entryAt(data, 0).count; }
};

struct TaskTemplateInfo {
  static constexpr auto ON_DUPLICATE_KEY = DuplicateKey::overwrite;
  int taskId = 0;
  ServerTime beginDate{};  // from when the task is offered, if it has a time limit
  bool canRepeat = false, canReset = true;
  std::string acceptContentId;  // what acceptNpc says
  ServerTime endDate{};
  int maxLv = 0, minLv = 0;
  int maxClubLv = 0, minClubLv = 0;
  std::vector<int64_t> nextTaskIds;
  int acceptNpc = 0;
  std::vector<int64_t> preTaskIds;  // the task is offered when one of these has been completed; empty = no such condition
  int repeatCount = 0, repeatDay = 0;
  bool timeLimit = false;  // available only from beginDate to endDate
  std::string title;
  TaskStaticInfo::Kind taskType{};
  Career needCareer{-1};  // -1 = everybody
  int needSex = 0;
  bool acceptCanFly = false;
  int visibleLv = 0;  // player level from which the task tracker lists the task
  int quality = 0;
  bool canCancel = false;
  bool isAuto = false;                    // acceptTriggers and notFinishTrigger run by themselves
  std::vector<TriggerInfo> acceptTarget;  // leads to the NPC that gives the task
  std::vector<TriggerInfo> acceptTriggers, submitTriggers;
  std::vector<TaskMissionTemplateInfo> taskMissions;  // done one after the other

  void fields(auto& io) {
    io.int32(taskId).int32(beginDate).boolean(canRepeat).boolean(canReset).text(acceptContentId).int32(endDate);
    io.int32(maxLv).int32(minLv).int32(maxClubLv).int32(minClubLv);
    column::numbers(io, nextTaskIds, ',');
    io.int32(acceptNpc);
    column::numbers(io, preTaskIds, ',');
    io.int32(repeatCount).int32(repeatDay).boolean(timeLimit).text(title).int32(taskType).int32(needCareer).int32(needSex);
    io.boolean(acceptCanFly).int32(visibleLv).int32(quality).boolean(canCancel).boolean(isAuto);
    io.template list<int32_t>(acceptTarget).template list<int32_t>(acceptTriggers).template list<int32_t>(submitTriggers);
    io.template list<int32_t>(taskMissions);
  }
  // Unlike rewards, a task for one form of a career is not for heroes of the other form.
  bool isFor(Career career) const { return needCareer == -1 || needCareer == career; }
};

class TaskTemplateList : public TemplateList<TaskTemplateInfo, &TaskTemplateInfo::taskId> {};

namespace allTemplates {
extern Table<TaskTemplateList> taskTemplateList;
}
