/*
 * Opens dialogues with NPCs for a hero of level 1 and checks which button they offer, which
 * request a tap sends and what closes them. The tests play the server themselves: setTasks
 * delivers a task update and setLevel a new level, and an open dialogue has to react to both
 * without being opened again.
 */
#include "core/global_manager.h"
#include "core/trigger_type.h"
#include "core/triggers.h"
#include "data/model/hero/self_player_info.h"
#include "data/model/tasks/task_item_list.h"
#include "engine/app/touches.h"
#include "protocol/tasks.h"
#include "tests/support/fake_server.h"
#include "tests/support/own_goods.h"
#include "tests/support/screen_test.h"
#include "tests/support/self_state.h"
#include "ui/kit/windows/alert.h"
#include "ui/kit/windows/container_manager.h"
#include "ui/rules/item_offers.h"

struct NpcTest : ScreenTest {
  enum { MAYOR = 100101, DOCTOR = 100102, TAILOR = 100105, WOODCUTTER = 100301 };
  FakeServer server;
  NpcTest() {
    loadTables();
    selfInfo().level = 1;
    selfInfo().career = Career{1};
  }
  void setTasks(std::vector<TaskUpdate::Task> list) { models::taskItemList->apply({std::move(list)}); }
  bool isOpen() { return has("npcName_field"); }
};

TEST_F(NpcTest, TheOnlyTaskIsOfferedAtOnce) {
  layers().showNpcPanel(MAYOR);
  EXPECT_EQ(text("btn"), "接受任务");
  tap("btn");
  EXPECT_EQ(server.takeRequest(MessageType::TASK_ACCEPT)->taskId, 1);
  EXPECT_TRUE(isOpen()) << "the answer may open the next dialogue";
  // The first request has no answer yet, so a second tap must not accept the task twice.
  tap("btn");
  EXPECT_EQ(server.takeRequestCount(MessageType::TASK_ACCEPT), 0);
  EXPECT_TRUE(app().runUntil([&] { return !isOpen(); })) << "the dialogue does not wait for a late answer";
}

TEST_F(NpcTest, ATaskIsHandedInToTheNpcWhereItEnds) {
  // A need of "0" means that nothing is left to do and the task can be handed in; "3" further down
  // means that it is still running.
  setTasks({{.taskId = 1, .missionIndex = 0, .needCounts = "0"}});
  layers().showNpcPanel(WOODCUTTER);
  EXPECT_EQ(text("btn"), "完成任务");
  tap("click_panel");
  EXPECT_EQ(server.takeRequest(MessageType::TASK_SUBMIT)->taskId, 1);
  setTasks({{.taskId = 1, .submitted = true}, {.taskId = 2, .missionIndex = 0, .needCounts = "3"}});
  layers().showNpcPanel(WOODCUTTER);
  EXPECT_FALSE(widget("btn").touchable()) << "the task is not done yet";
  // A tap on the panel acts like the button while the task can be handed in. With a running task
  // it only closes the dialogue.
  tap("click_panel");
  EXPECT_FALSE(isOpen());
  EXPECT_EQ(server.takeRequestCount(MessageType::TASK_SUBMIT), 0);
}

// The offer stays within reach above a dialogue but not above an alert. Closing the alert and then
// the dialogue leaves the offer in place.
TEST_F(NpcTest, AnOfferedItemCanBeUsedDuringTheDialogue) {
  auto canUse = [this] { return touches().canReach(widget("use_btn")); };
  showUseItemPanel(putGoods(30, 100001));
  layers().showNpcPanel(MAYOR);
  EXPECT_TRUE(canUse());
  Alert::ask(layers(), {.text = "?"});
  EXPECT_FALSE(canUse());
  tap("nomalBtn1");
  tap("closeBtn");
  EXPECT_FALSE(isOpen());
  EXPECT_TRUE(canUse());
}

TEST_F(NpcTest, AQuickTapDuringAFightHandsInATask) {
  SelfState hero;
  hero.setServerState(RoleState::fighting);
  setTasks({{.taskId = 1, .missionIndex = 0, .needCounts = "0"}});
  layers().showNpcPanel(WOODCUTTER);
  finger.hasTapGuard = true;
  tap("btn");
  EXPECT_EQ(server.takeRequestCount(MessageType::TASK_SUBMIT), 1);
}

// With a slow connection, the player may open the dialogue again before the server has answered.
TEST_F(NpcTest, ADialogueAboutATaskClosesWhenTheAnswerArrives) {
  layers().showNpcPanel(MAYOR);
  setTasks({{.taskId = 5, .missionIndex = 0, .needCounts = "3"}});
  EXPECT_TRUE(isOpen()) << "only another task has changed";
  // The dialogue is about task 1, so this update closes it, while the one for task 5 did not.
  setTasks({{.taskId = 1, .justAccepted = 1, .missionIndex = 0, .needCounts = "0"}});
  EXPECT_FALSE(isOpen());
  layers().showNpcPanel(WOODCUTTER);
  setTasks({{.taskId = 1, .submitted = true}});
  EXPECT_FALSE(isOpen());
}

TEST_F(NpcTest, ATaskAppearsWhenTheNewLevelArrivesAfterTheDialogueOpened) {
  // With both tasks done there is nothing to offer at level 1. The next task needs a higher level,
  // and its button must appear in the dialogue that is already open.
  setTasks({{.taskId = 1, .submitted = true}, {.taskId = 2, .submitted = true}});
  layers().showNpcPanel(WOODCUTTER);
  EXPECT_FALSE(has("btn"));
  selfInfo().setLevel(3);
  EXPECT_EQ(text("btn"), "接受任务");
}

TEST_F(NpcTest, ARowRunsItsFunctionAndClosesTheDialogue) {
  std::vector<int> run;
  // Takes the place of the real popup handler and records the action, so the row's function is
  // checked without opening the store.
  triggers().setHandler(TriggerEventType::popup, [&](const TriggerInfo& trigger) { run.push_back(trigger.actionType); });
  layers().showNpcPanel(DOCTOR);
  tap("list_view/row");
  EXPECT_EQ(run, std::vector<int>{TriggerEventType::npcStore});
  EXPECT_FALSE(isOpen());
}

TEST(NpcPicture, WordsAndATask) {
  for (auto [name, npc] :
       {std::pair{"npc_words", NpcTest::DOCTOR}, std::pair{"npc_task", NpcTest::MAYOR}, std::pair{"npc_greeting", NpcTest::TAILOR}})
    checkScreenPicture(name, {}, [npc = npc] {
      // A plain TEST does not run the constructor of NpcTest, so the same preparation is repeated
      // here.
      loadTables();
      selfInfo().level = 1;
      selfInfo().career = Career{1};
      layers().showNpcPanel(npc);
    });
}
