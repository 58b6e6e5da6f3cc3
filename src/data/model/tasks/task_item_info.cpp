/*
 * Follows one task through its missions: which one is current, what it still lacks, and which
 * triggers its progress sets off. The setters only queue trigger lists; handlerTriggers() later
 * runs or discards them in that order. The setters leave `state` alone as well, so updateState()
 * has to follow them before the state and the text built from it are right.
 */
#include "data/model/tasks/task_item_info.h"

#include <algorithm>

#include "core/events/tasks.h"
#include "core/texts.h"
#include "core/trigger_type.h"
#include "data/model/hero/self_player_info.h"
#include "data/model/tasks/task_item_list.h"
#include "data/static/tasks/task_static_info.h"
#include "data/static/tasks/task_template.h"
#include "data/static/world/map_template.h"
#include "data/static/world/npc_template.h"

using namespace GlobalEventType;
using namespace TaskStaticInfo;

const TaskTemplateInfo* TaskItemInfo::getTemplate() const { return allTemplates::taskTemplateList->getTemplate(taskId); }

const TaskMissionTemplateInfo* TaskItemInfo::mission(int index) const {
  auto* task = getTemplate();
  // Widened before the addition, so that the largest int cannot overflow.
  return task ? findNth(task->taskMissions, int64_t{index} + 1) : nullptr;
}

void TaskItemInfo::queue(const std::vector<TriggerInfo>& triggers) {
  if (!triggers.empty()) waitHandleTriggers_.push_back(triggers);
}

void TaskItemInfo::accept() {
  if (auto* task = getTemplate(); task && task->isAuto) queue(task->acceptTriggers);
}

void TaskItemInfo::setMissionIndex(int index) {
  // Everything below -1 counts as -1, so a change from -1 to -5 is no change and queues nothing.
  index = std::max(index, -1);
  if (missionIndex_ == index) return;
  missionIndex_ = index;
  // Triggers for finishing the previous mission are queued ahead of those that start the new one.
  if (auto* before = getPreMission()) queue(before->finish2Trigger);
  if (auto* now = getCurrentMission(); now && getTemplate()->isAuto) queue(now->notFinishTrigger);
}

void TaskItemInfo::setNeedCounts(std::vector<int64_t> counts, bool notify) {
  if (needCounts_ == counts) return;
  needCounts_ = std::move(counts);
  auto* now = getCurrentMission();
  // The new counts must be stored by now, because checkMissionComplete() reads them.
  if (now && state != submit && checkMissionComplete()) queue(now->finish1Trigger);
  if (notify && now && !now->data.empty() && !needCounts_.empty()) dispatch(playerInfo_countUpdate);
}

void TaskItemInfo::updateState() {
  // Works in both directions: a finished mission becomes unfinished again if its condition no
  // longer holds.
  auto next = checkMissionComplete() ? finishNotSubmit : acceptNotFinish;
  if (state == next) return;
  state = next;
  dispatch(playerInfo_stateUpdate);
}

void TaskItemInfo::handlerTriggers(bool run) {
  bool isGrindingOutside = models::taskItemList->isGrinding && !isInCopy();
  // The queue is emptied before anything runs, so triggers that are queued meanwhile wait for the
  // next call. With `run` false, the lists are dropped.
  for (auto& list : std::exchange(waitHandleTriggers_, {})) {
    // Only the walk triggers are lost here; the rest of the list still runs.
    if (isGrindingOutside) std::erase_if(list, [](auto& each) { return each.type == TriggerEventType::walk; });
    if (run && !list.empty()) triggers().handlerList(list);
  }
}

bool TaskItemInfo::checkMissionComplete() const {
  auto* now = getCurrentMission();
  if (!now) return false;
  switch (now->condition) {
    case C_DIALOG:
    case C_CAR: return true;
    case C_USERLEVEL: return selfInfo().level >= now->requiredCount();
    case C_FILL:
    case C_BUYUNBIND:
    case C_FILLCOUNT:
    case C_KILLMONSTER:
    case C_KILLCOLLECT:
    case C_COLLECTITEM:
    case C_COLLECT:
    case C_CLIENT:
    // Counts hold what is missing: {0, 2} is incomplete, while {0, 0} and an empty list are
    // complete.
    case C_COPY: return std::ranges::none_of(needCounts_, [](int64_t missing) { return missing > 0; });
    default: return false;
  }
}

std::string TaskItemInfo::getFollowDescript() const {
  auto* now = getCurrentMission();
  if (!now) return "";
  if (state == finishNotSubmit) {
    auto* npc = allTemplates::npcTemplateList->getTemplate(now->finishNpc);
    return npc ? texts("TaskMissionTemplateInfo.text1", npc->name) : texts("NpcPanelTaskView.text4");
  }
  if (state != acceptNotFinish) return "";
  if (!getShowRequireCount(now->condition) || needCounts_.empty()) return now->finishTarget;
  int64_t required = now->requiredCount();
  // With 10 required and 3 missing, the text ends in (7/10); 12 missing shows 0/10. The inner max
  // keeps the upper bound from falling below 0, for which std::clamp is undefined.
  int64_t missing = std::clamp<int64_t>(needCounts_[0], 0, std::max<int64_t>(required, 0));
  return formatText("%s(%s/%s)", now->finishTarget, required - missing, required);
}
