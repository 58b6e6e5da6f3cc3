#include "core/global_data.h"
#include "core/global_manager.h"
#include "core/trigger_type.h"
#include "core/triggers.h"
#include "data/model/hero/role_state_info.h"
#include "data/model/hero/self_player_info.h"
#include "data/model/tasks/task_item_list.h"
#include "protocol/tasks.h"
#include "tests/support/screen_test.h"
#include "tests/support/server_end.h"
#include "ui/kit/windows/container_manager.h"

struct NpcTest : ScreenTest {
  enum { MAYOR = 100101, DOCTOR = 100102, TAILOR = 100105, WOODCUTTER = 100301 };
  ServerEnd server;
  NpcTest() {
    loadTables();
    selfInfo().level = 1;
    selfInfo().career = 1;
  }
  void tasks(std::vector<TaskUpdate::Task> list) { models::taskItemList->apply({std::move(list)}); }
  bool open() { return scene().find("npcName_field"); }
};

TEST_F(NpcTest, TheOnlyTaskIsOfferedAtOnce) {
  layers().showNpcPanel(MAYOR);
  EXPECT_EQ(text("btn"), "接受任务");
  tap("btn");
  EXPECT_EQ(server.heard<TaskRequest>(MessageType::TASK_ACCEPT)->taskId, 1);
  EXPECT_TRUE(open()) << "the answer may open the next dialogue";
  tap("btn");
  EXPECT_EQ(server.count(MessageType::TASK_ACCEPT), 0);
  app().frames(30);
  EXPECT_FALSE(open()) << "the dialogue does not wait for a late answer";
}

TEST_F(NpcTest, ATaskIsHandedInToTheNpcWhereItEnds) {
  tasks({{.taskId = 1, .missionIndex = 0, .needCounts = "0"}});
  layers().showNpcPanel(WOODCUTTER);
  EXPECT_EQ(text("btn"), "完成任务");
  tap("click_panel");
  EXPECT_EQ(server.heard<TaskRequest>(MessageType::TASK_SUBMIT)->taskId, 1);
  tasks({{.taskId = 1, .submitted = true}, {.taskId = 2, .missionIndex = 0, .needCounts = "3"}});
  layers().showNpcPanel(WOODCUTTER);
  EXPECT_FALSE(widget("btn").touchable()) << "the task is not done yet";
  tap("click_panel");
  EXPECT_FALSE(open());
  EXPECT_EQ(server.count(MessageType::TASK_SUBMIT), 0);
}

TEST_F(NpcTest, AQuickTapDuringAFightHandsInATask) {
  RoleStateInfo hero;
  hero.setServerState(RoleState::fighting);
  globalData.selfStateInfo = &hero;
  tasks({{.taskId = 1, .missionIndex = 0, .needCounts = "0"}});
  layers().showNpcPanel(WOODCUTTER);
  finger.hurried = true;
  tap("btn");
  finger.hurried = false;
  globalData.selfStateInfo = nullptr;
  EXPECT_EQ(server.count(MessageType::TASK_SUBMIT), 1);
}

// With a slow connection, the player may open the dialogue again before the server has answered.
TEST_F(NpcTest, ADialogueAboutATaskClosesWhenTheAnswerArrives) {
  layers().showNpcPanel(MAYOR);
  tasks({{.taskId = 5, .missionIndex = 0, .needCounts = "3"}});
  EXPECT_TRUE(open()) << "only another task has changed";
  tasks({{.taskId = 1, .accepted = 1, .missionIndex = 0, .needCounts = "0"}});
  EXPECT_FALSE(open());
  layers().showNpcPanel(WOODCUTTER);
  tasks({{.taskId = 1, .submitted = true}});
  EXPECT_FALSE(open());
}

TEST_F(NpcTest, ATaskAppearsWhenTheNewLevelArrivesAfterTheDialogueOpened) {
  tasks({{.taskId = 1, .submitted = true}, {.taskId = 2, .submitted = true}});
  layers().showNpcPanel(WOODCUTTER);
  EXPECT_FALSE(scene().find("btn"));
  selfInfo().setLevel(3);
  EXPECT_EQ(text("btn"), "接受任务");
}

TEST_F(NpcTest, ARowRunsItsFunctionAndClosesTheDialogue) {
  std::vector<int> run;
  triggers().add(TriggerEventType::popup, [&](const TriggerInfo& trigger) { run.push_back(trigger.actionType); });
  layers().showNpcPanel(DOCTOR);
  tap("list_view/row");
  EXPECT_EQ(run, std::vector<int>{TriggerEventType::npcStore});
  EXPECT_FALSE(open());
}

TEST(NpcPicture, WordsAndATask) {
  for (auto [name, npc] :
       {std::pair{"npc_words", NpcTest::DOCTOR}, std::pair{"npc_task", NpcTest::MAYOR}, std::pair{"npc_greeting", NpcTest::TAILOR}})
    screenPicture(name, {}, [npc = npc] {
      loadTables();
      selfInfo().level = 1;
      selfInfo().career = 1;
      layers().showNpcPanel(npc);
    });
}
