/*
 * Keeps the player's accepted and completed tasks in step with the server and works out which
 * further tasks are on offer. apply() treats each entry of an update either as a submission, which
 * moves the task from task_ to completeList_, or as progress, which creates the task if needed and
 * feeds it in the order that TaskItemInfo requires. Both paths tell models::tutorialInfo which
 * triggers may have to be replayed after an interruption. While globalData.firstUpdateTask is set,
 * the entries restore known state, so fewer effects follow. The queries further down combine both
 * maps with the task tables.
 */
#include "data/model/tasks/task_item_list.h"

#include <algorithm>

#include "core/events/tasks.h"
#include "core/global_data.h"
#include "core/split.h"
#include "core/texts.h"
#include "core/trigger_type.h"
#include "data/model/hero/self_player_info.h"
#include "data/model/server_clock.h"
#include "data/model/tasks/tutorial_info.h"
#include "data/static/tasks/task_static_info.h"
#include "data/static/tasks/task_template.h"

Model<TaskItemList> models::taskItemList;

using namespace GlobalEventType;
using namespace TaskStaticInfo;

// Once a mission has been handed in, the walk back to its NPC that was planned for after the next dungeon has no purpose.
static void cancelWalkBack(const TaskMissionTemplateInfo* mission) {
  if (!mission) return;
  // Walks to other NPCs and planned triggers with other actions stay.
  std::erase_if(selfInfo().outCopyTrigger,
                [&](auto& planned) { return planned.actionType == TriggerEventType::walkToNpc && planned.param(1) == mission->finishNpc; });
}

void TaskItemList::apply(const TaskUpdate& update) {
  for (auto& entry : update.tasks) {
    if (entry.submitted) applySubmission(entry);
    else applyProgress(entry);
  }
  if (contains(update.tasks, true, &TaskUpdate::Task::submitted)) bus().dispatch(playerInfo_taskSubmit);
  dispatch(playerInfo_taskList);
  // Cleared only after the loop, so that every entry of the first update counts as restored state.
  globalData.firstUpdateTask = false;
}

void TaskItemList::applySubmission(const TaskUpdate::Task& entry) {
  if (auto task = getTask(entry.taskId)) {
    task->state = submit;
    cancelWalkBack(task->getCurrentMission());
  }
  // Recorded before the lesson starts, so that isComplete() is already true for the triggers that
  // startLesson() runs.
  completeList_[entry.taskId] = {entry.dayLeftCount, entry.finishDate};
  auto* row = allTemplates::taskTemplateList->getTemplate(entry.taskId);
  // During the first update the stored lesson id is left alone, because resumeLesson() may still
  // need it.
  if (entry.kind == TaskUpdate::Task::justHandedIn && row && !row->submitTriggers.empty()) models::tutorialInfo->startLesson(*row);
  else if (!globalData.firstUpdateTask) models::tutorialInfo->rememberSubmission(0);
  removeTask(entry.taskId);
}

void TaskItemList::applyProgress(const TaskUpdate::Task& entry) {
  auto task = getTask(entry.taskId);
  if (!task) {
    task = make<TaskItemInfo>(entry.taskId);
    addTask(task);
  }
  // A task that is merely new to this list, as after a login, must not collect its accept triggers
  // again.
  if (entry.justAccepted) task->accept();
  int before = task->getMissionIndex();
  // A fresh object starts at -1, so its first index is no change of mission. Going from 1 to 2 is
  // one: after setMissionIndex(2), getPreMission() returns mission 1, the one just completed.
  bool hasNewMission = before != -1 && before != entry.missionIndex;
  task->setMissionIndex(entry.missionIndex);
  if (hasNewMission) cancelWalkBack(task->getPreMission());
  task->setNeedCounts(splitStringToInt(entry.needCounts, ","), !globalData.firstUpdateTask);
  task->updateState();
  // Triggers can send the hero somewhere. They do not run after login, so that the player decides where to go.
  task->handlerTriggers(entry.justAccepted || !globalData.firstUpdateTask);
  auto* done = task->getPreMission();
  // handlerTriggers() has already dealt with the triggers. This only stores where they belong, for
  // resumeLesson(); if there are none, the id stored at the hand-in is cleared.
  if (hasNewMission && done && !done->finish2Trigger.empty()) models::tutorialInfo->watchMissionTriggers(*task);
  else if (hasNewMission) models::tutorialInfo->rememberSubmission(0);

  // Once for each NPC whose part in the task has begun or ended; the hero shows an effect.
  auto* row = task->getTemplate();
  auto* now = task->getCurrentMission();
  if (entry.justAccepted && row) bus().dispatch(playerInfo_taskAccept, row->acceptNpc);
  if (hasNewMission && done) bus().dispatch(playerInfo_taskAccept, done->finishNpc);
  // updateState() has run by now, so a task that is already complete when accepted skips this
  // second effect.
  if (now && entry.justAccepted && task->state != finishNotSubmit) bus().dispatch(playerInfo_taskAccept, now->finishNpc);
}

// Returns nullptr for a kind without a chain, so callers must check the result.
TaskRefleshItemInfo* TaskItemList::chain(TaskStaticInfo::Kind taskType) {
  if (taskType == minor) return &wakeUp;
  if (taskType == Kind::zhenyao) return &zhenyao;
  return taskType == league ? &club : nullptr;
}

void TaskItemList::addTask(const Ref<TaskItemInfo>& task) {
  task_[task->taskId] = task;
  auto* row = task->getTemplate();
  auto* ring = row ? chain(row->taskType) : nullptr;
  // The chain may have named this task before it was in task_. Its listeners are told again now
  // that getTask() can find it.
  if (ring && ring->taskId == task->taskId) taskDailyListUpdate();
  dispatch(playerInfo_addTask, task);
}

void TaskItemList::removeTask(int taskId) {
  if (auto task = getTask(taskId)) {
    auto* row = task->getTemplate();
    // Resets the chain except for finish: taskId 7, amount 3, finish 1 becomes taskId 0, amount 0,
    // finish 1.
    if (auto* ring = row ? chain(row->taskType) : nullptr) *ring = {.finish = ring->finish};
    task_.erase(taskId);
  }
  // Sent even if the task was not in the list.
  dispatch(playerInfo_removeTask, taskId);
}

void TaskItemList::taskDailyListUpdate() { dispatch(playerInfo_taskDaily); }

void TaskItemList::clearAllData() {
  task_.clear();
  completeList_.clear();
  // Unlike removeTask(), this also puts finish back to -1. No event is sent.
  zhenyao = club = wakeUp = {};
  isGrinding = false;
}

Ref<TaskItemInfo> TaskItemList::getTask(int taskId) const { return valueAt(task_, taskId); }

// Tests the conditions shared by the NPC and tracker lists; only the lowest level differs, so the
// caller passes it as fromLevel. The two chain kinds rejected first are never offered here.
bool TaskItemList::isOffered(const TaskTemplateInfo& task, int fromLevel) const {
  auto& player = selfInfo();
  ServerTime now = serverTime();
  if (task.taskType == Kind::zhenyao || task.taskType == league || task_.contains(task.taskId)) return false;
  if (player.level < fromLevel || player.level > task.maxLv) return false;
  auto isDone = [this](int64_t id) { return id > 0 && isComplete(static_cast<int>(id)); };
  // One completed predecessor is enough: with {101, 102}, having completed 102 passes. An empty
  // list sets no condition, and ids of 0 or less never count as completed.
  if (!task.preTaskIds.empty() && std::ranges::none_of(task.preTaskIds, isDone)) return false;
  if (task.timeLimit && (now < task.beginDate || now > task.endDate)) return false;
  if (!task.isFor(player.career)) return false;
  auto* done = findIn(completeList_, task.taskId);
  if (!done) return true;
  if (!task.canRepeat) return false;
  // A repeatable task returns while the day's count lasts, or once enough days have passed. With
  // repeatDay 1 and no count left, a difference of 0 days refuses it and 1 offers it.
  return done->dayLeftCount > 0 || models::systemDateInfo->getBetweenTimeDay(done->finishDate, now) >= task.repeatDay;
}

bool TaskItemList::taskCanAccept(const TaskTemplateInfo& task) const { return isOffered(task, task.minLv); }

template <class Wanted>
std::vector<const TaskTemplateInfo*> TaskItemList::select(Wanted wanted) const {
  std::vector<const TaskTemplateInfo*> found;
  for (auto& task : allTemplates::taskTemplateList->getTemplates())
    if (wanted(task)) found.push_back(&task);
  std::ranges::sort(found, {}, &TaskTemplateInfo::taskId);
  return found;
}

std::vector<const TaskTemplateInfo*> TaskItemList::getCanAccept(int kind) const {
  return select([=, this](auto& task) { return (kind == -1 || task.taskType == kind) && taskCanAccept(task); });
}

std::vector<const TaskTemplateInfo*> TaskItemList::getCanAcceptByNpcId(int npcId) const {
  return select([=, this](auto& task) { return task.acceptNpc == npcId && taskCanAccept(task); });
}

// Uses visibleLv instead of minLv. With visibleLv 25 and minLv 30, a player at level 27 sees the
// task here, but taskCanAccept() still refuses it.
std::vector<const TaskTemplateInfo*> TaskItemList::getCanAcceptList() const {
  return select([this](auto& task) { return task.taskType != minor && task.taskType != cycle && isOffered(task, task.visibleLv); });
}

// Splits the accepted tasks that satisfy the predicate by whether their mission is complete. Both
// lists are in ascending id order, because task_ is a map.
template <class Wanted>
TaskItemList::Accepted TaskItemList::findAccepted(Wanted wanted) const {
  Accepted found;
  for (auto& [id, task] : task_) {
    // applySubmission() sets this state before it removes the task, so code that runs in between,
    // such as lesson triggers, does not get the task as open.
    if (task->state == submit || !wanted(*task)) continue;
    if (task->checkMissionComplete()) found.canSubmit.push_back(task);
    else found.cantSubmit.push_back(task);
  }
  return found;
}

TaskItemList::Accepted TaskItemList::getTaskNotSubmit() const {
  return findAccepted([](auto&) { return true; });
}

TaskItemList::Accepted TaskItemList::getTaskNotSubmitByNpcId(int npcId) const {
  return findAccepted([npcId](auto& task) {
    auto* now = task.getCurrentMission();
    return now && now->finishNpc == npcId;
  });
}

// The pointers lead into mission.awardList and are valid only as long as it is.
std::vector<const TaskRewardTemplateInfo*> getAwardList(const TaskMissionTemplateInfo& mission) {
  std::vector<const TaskRewardTemplateInfo*> awards;
  for (auto& award : mission.awardList)
    if (isForCareer(award.career)) awards.push_back(&award);
  return awards;
}

std::string getTaskTypeString(const TaskTemplateInfo& task) {
  switch (task.taskType) {
    case chief: return texts("TaskTemplateInfo.text1");
    case minor:
    case otherMinor: return texts("TaskTemplateInfo.text6");
    case cycle: return texts("TaskTemplateInfo.text2");
    case Kind::zhenyao: return texts("TaskTemplateInfo.text3");
    case league: return texts("TaskTemplateInfo.text4");
  }
  return texts("TaskTemplateInfo.text5");
}
