/*
 * Checks how the task list follows the updates of the server: which triggers it runs, which events
 * it sends and which tasks it offers. The fixture puts task 1, a hunt followed by a talk, into the
 * shared template list. Triggers and events don't act here but write their names to a record, and
 * update applies one entry and returns the names since the last call. The expected strings thus
 * fix the order as well as the selection.
 */
#include "core/events/tasks.h"
#include "core/trigger_type.h"
#include "data/model/hero/self_player_info.h"
#include "data/model/system_date_info.h"
#include "data/model/tasks/task_item_list.h"
#include "data/static/tasks/task_static_info.h"
#include "data/static/tasks/task_template.h"
#include "data/static/world/npc_template.h"
#include "protocol/tasks.h"
#include "tests/support/models.h"

using namespace GlobalEventType;
using namespace TaskStaticInfo;
using Entry = TaskUpdate::Task;

class TaskListTest : public ModelTest {
 protected:
  enum { GIVER = 11, TAKER = 12 };
  TaskItemList& tasks = *models::taskItemList;
  std::vector<TaskTemplateInfo> rows;

  TaskListTest() {
    readTexts("TaskMissionTemplateInfo.text1=back to %s\n");
    selfInfo().level = 10;
    selfInfo().career = Career{1};
    // All triggers made by action are of the type walk, so this one handler records them all.
    triggers().setHandler(TriggerEventType::walk, [this](const TriggerInfo& trigger) { record(trigger.describe); });
    row(1).taskMissions = {mission(C_KILLMONSTER, "1"), mission(C_DIALOG, "2")};
    row(1).acceptTriggers = {action("taken")};
    row(1).submitTriggers = {action("handed in")};
    NpcTemplateInfo npc;
    npc.templateId = TAKER;
    npc.name = "Ann";
    fill(*allTemplates::npcTemplateList, {npc});
    fill(*allTemplates::taskTemplateList, rows);
  }
  // The name is stored as the description of the trigger, which is what the handler records.
  static TriggerInfo action(std::string name) { return {TriggerEventType::walk, TriggerEventType::walkToNpc, 0, std::move(name), {}}; }
  // The names tell when a trigger runs: "do" while the mission is open, "back" once its goal is
  // reached, and "next" when the NPC has ended it. The target means monster 2001, three times.
  static TaskMissionTemplateInfo mission(TaskStaticInfo::Condition condition, const std::string& number) {
    return {.condition = condition,
            .data = {{2001, 3}},
            .finishTarget = "kill",
            .finishNpc = TAKER,
            .notFinishTrigger = {action("do" + number)},
            .finish1Trigger = {action("back" + number)},
            .finish2Trigger = {action("next" + number)}};
  }
  // Returns the row with this number and adds it on first use. Adding a row may move the others,
  // so a reference is good only until the next new number. After a change, the template list has
  // to be filled again.
  TaskTemplateInfo& row(int id) {
    for (auto& task : rows)
      if (task.taskId == id) return task;
    auto& task = rows.emplace_back();
    task.taskId = id;
    task.maxLv = 99;
    task.acceptNpc = GIVER;
    task.taskType = chief;
    task.isAuto = true;
    return task;
  }
  std::string update(Entry entry) {
    tasks.apply({{entry}});
    return takeRecorded();
  }
  std::string offers() {
    std::string ids;
    for (auto* task : tasks.getCanAccept()) ids += std::to_string(task->taskId) + " ";
    return ids;
  }
};

TEST_F(TaskListTest, EachStepOfATaskRunsItsTriggers) {
  recordEvent(tasks, playerInfo_taskList, "list");
  recordEvent(bus(), playerInfo_taskAccept, "accept");
  recordEvent(bus(), playerInfo_taskSubmit, "submitted");
  // needCounts tells how many are still missing, not how many are done: 3 gives "0/3" and 1 gives
  // "2/3". The accept event comes once for the giver and once for the taker.
  EXPECT_EQ(update({.taskId = 1, .justAccepted = 1, .needCounts = "3"}), "taken, do1, accept 11, accept 12, list");
  auto task = tasks.getTask(1);
  // The item exists only after the first update, so its event can't be recorded earlier.
  recordEvent(*task, playerInfo_countUpdate, "count");
  EXPECT_EQ(task->getFollowDescript(), "kill(0/3)");
  EXPECT_EQ(update({.taskId = 1, .needCounts = "1"}), "count, list");
  EXPECT_EQ(task->getFollowDescript(), "kill(2/3)");
  EXPECT_EQ(tasks.getTaskNotSubmitByNpcId(TAKER).cantSubmit.size(), 1u);
  EXPECT_EQ(update({.taskId = 1, .needCounts = "0"}), "count, back1, list");
  EXPECT_EQ(task->getFollowDescript(), "back to Ann");
  EXPECT_EQ(tasks.getTaskNotSubmitByNpcId(TAKER).canSubmit.size(), 1u);
  // The goal was reached before, so the same update again must not send the hero back a second
  // time.
  EXPECT_EQ(update({.taskId = 1, .needCounts = "0"}), "list");
  // The talk has nothing to count, so it is finished as soon as it starts, and do2 and back2 run
  // together.
  EXPECT_EQ(update({.taskId = 1, .missionIndex = 1}), "next1, do2, back2, accept 12, list");
  EXPECT_EQ(update({.taskId = 1, .submitted = true, .kind = TaskUpdate::Task::justHandedIn}), "handed in, submitted, list");
  // The item held here still gets its final state, though the list no longer returns it.
  EXPECT_EQ(task->state, submit);
  EXPECT_FALSE(tasks.getTask(1));
  EXPECT_TRUE(tasks.isComplete(1));
}

TEST_F(TaskListTest, AfterADungeonTheHeroReturnsOnlyToNpcsWhoStillWait) {
  update({.taskId = 1});
  for (auto& handIn : {Entry{.taskId = 1, .missionIndex = 1}, Entry{.taskId = 1, .submitted = true}}) {
    // The round before leaves the trigger for the giver behind.
    selfInfo().outCopyTrigger.clear();
    for (int npc : {TAKER, GIVER}) selfInfo().outCopyTrigger.push_back({TriggerEventType::walk, TriggerEventType::walkToNpc, 0, "", {npc}});
    update(handIn);
    ASSERT_EQ(selfInfo().outCopyTrigger.size(), 1u);
    EXPECT_EQ(selfInfo().outCopyTrigger[0].param(1), GIVER);
  }
}

TEST_F(TaskListTest, TasksAcceptedBeforeTheLoginRunNoTriggers) {
  // Only the first update is silent. The next one runs its triggers although the test doesn't
  // reset the flag.
  globalData.firstUpdateTask = true;
  EXPECT_EQ(update({.taskId = 1, .needCounts = "0"}), "");
  EXPECT_EQ(update({.taskId = 1, .missionIndex = 1}), "next1, do2, back2");
}

TEST_F(TaskListTest, ACompletedTaskDoesNotEndAutomaticHunting) {
  tasks.isGrinding = true;
  // While the hero is hunting, neither the trigger for accepting nor the one for starting the
  // mission runs.
  EXPECT_EQ(update({.taskId = 1, .justAccepted = 1, .needCounts = "3"}), "");
  globalData.currentCopyId = 5;  // the hero has entered a dungeon since accepting the task
  EXPECT_EQ(update({.taskId = 1, .needCounts = "0"}), "back1");
  // globalData outlives the test, so the value has to be set back for the tests that follow.
  globalData.currentCopyId = -1;
}

TEST_F(TaskListTest, KeepsTasksThatTheTablesLack) {
  // No row has the number 99, so the mission index and the unreadable counts have nothing to refer
  // to. The task must still be listed as open.
  EXPECT_EQ(update({.taskId = 99, .justAccepted = 1, .missionIndex = 5, .needCounts = "x,,1"}), "");
  EXPECT_EQ(tasks.getTask(99)->state, acceptNotFinish);
  EXPECT_EQ(tasks.getTask(99)->getFollowDescript(), "");
  EXPECT_EQ(tasks.getTaskNotSubmit().cantSubmit.size(), 1u);
  EXPECT_EQ(update({.taskId = 99, .submitted = true, .kind = TaskUpdate::Task::justHandedIn}), "");
}

TEST_F(TaskListTest, OffersOnlyTasksThatThePlayerCanAccept) {
  constexpr int64_t now = 1'700'000'000;
  auto& clock = *models::systemDateInfo;
  clock.syncSystemDate(now);
  // Each row has one reason of its own to be offered or held back. Row 3 waits for task 1 only,
  // since there is no task 100, and row 4 is never offered. Row 7 begins and ends at this very
  // time, which still counts as open.
  row(2).minLv = 11;
  row(3).preTaskIds = {1, 100};
  row(4).preTaskIds = {0};
  row(5).needCareer = Career{11};
  row(6).taskType = league;
  row(7).timeLimit = true;
  row(7).beginDate = row(7).endDate = ServerTime{now};
  row(8).canRepeat = true;
  row(8).repeatDay = 1;
  row(8).needCareer = Career{1};
  fill(*allTemplates::taskTemplateList, rows);
  EXPECT_EQ(offers(), "1 7 8 ");
  update({.taskId = 1});
  EXPECT_EQ(offers(), "7 8 ");
  update({.taskId = 1, .submitted = true, .finishDate = ServerTime{now}});
  update({.taskId = 8, .submitted = true, .finishDate = ServerTime{now}});
  EXPECT_EQ(offers(), "3 7 ");
  // A repeatable task that was handed in today comes back if the server says that a run is left.
  update({.taskId = 8, .submitted = true, .dayLeftCount = 1, .finishDate = ServerTime{now}});
  EXPECT_EQ(offers(), "3 7 8 ");
  update({.taskId = 8, .submitted = true, .finishDate = ServerTime{now}});
  // One day later the period of task 7 is over, while task 8 can be repeated without a new update.
  clock.syncSystemDate(now + 86400);
  EXPECT_EQ(offers(), "3 8 ");
  selfInfo().level = 11;
  EXPECT_EQ(offers(), "2 3 8 ");
  // This also forgets that task 1 was handed in, so it is offered again and task 3 has to wait.
  clearAllData();
  selfInfo().level = 10;
  EXPECT_EQ(offers(), "1 8 ");
  selfInfo().career = Career{11};
  EXPECT_EQ(offers(), "1 5 ");
}

TEST_F(TaskListTest, HandingInATaskClearsTheStateOfItsChain) {
  row(9).taskType = league;
  fill(*allTemplates::taskTemplateList, rows);
  recordEvent(tasks, playerInfo_taskDaily, "daily");
  tasks.club = {.taskId = 9, .amount = 3, .finish = 0};
  EXPECT_EQ(update({.taskId = 9}), "daily");
  tasks.club.taskId = 10;  // the server has already sent the next task
  update({.taskId = 9, .submitted = true});
  // The state is cleared although it already names task 10, so the number of the task handed in is
  // not compared with it.
  EXPECT_EQ(tasks.club.taskId, 0);
  EXPECT_EQ(tasks.club.finish, 0);
}
