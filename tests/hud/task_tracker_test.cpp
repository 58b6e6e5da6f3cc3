#include "core/events/player.h"
#include "core/trigger_type.h"
#include "protocol/tasks.h"
#include "tests/hud/fake_world.h"
#include "ui/kit/effects/effect.h"

struct TaskTrackerTest : HudTest {
  using Walks = std::vector<std::pair<int, int64_t>>;  // to whom, and the id
  static constexpr int NPC = TriggerEventType::walkToNpc, MONSTER = TriggerEventType::walkToMonster;
  Walks walks;
  TaskTrackerTest() : HudTest(3) {
    triggers().setHandler(TriggerEventType::walk, [this](const TriggerInfo& way) { walks.emplace_back(way.actionType, way.param(1)); });
  }
  void update(TaskUpdate::Task task) {
    world.server.send(MessageType::TASK_UPDATE, {{task}});
    app().runFrames(61);
    walks.clear();
  }
};

TEST_F(TaskTrackerTest, LeadsThePlayerFromStepToStep) {
  update({.taskId = 2, .justAccepted = 1, .needCounts = "3"});
  EXPECT_EQ(text("taskItem/nameLabel"), "[主线]草精作乱");
  EXPECT_EQ(text("taskItem/styleLabel"), "0/3");
  tap("taskItem/bg");
  EXPECT_EQ(walks, (Walks{{MONSTER, 2001}}));
  update({.taskId = 2, .needCounts = "1"});
  EXPECT_EQ(text("taskItem/styleLabel"), "2/3");
  update({.taskId = 2, .needCounts = "0"});
  tap("taskItem/bg");
  EXPECT_EQ(walks, (Walks{{NPC, 100301}}));  // back to the NPC who gave the task
  tap("hideBtn");
  EXPECT_TRUE(isShown("taskItem"));  // the main task stays
  EXPECT_FALSE(isShown("itemList"));
}

TEST_F(TaskTrackerTest, FollowsATaskThatWasJustAccepted) {
  app().runFrames(61);
  tap("taskItem/bg");
  EXPECT_EQ(walks, (Walks{{NPC, 100101}}));  // to the NPC who gives the task
  world.server.send(MessageType::TASK_UPDATE, {{{.taskId = 1, .justAccepted = 1}}});
  walks.clear();
  tap("taskItem/bg");
  EXPECT_EQ(walks, (Walks{{NPC, 100301}}));  // to the goal of the accepted task
}

TEST_F(TaskTrackerTest, LeadsToTheNextTaskAfterASlowAndAfterAQuickTap) {
  app().runFrames(61);
  Point row = widget("taskItem").windowRect().centre();
  auto handIn = [this](int task) { world.server.send(MessageType::TASK_UPDATE, {{{.taskId = task, .submitted = true}}}); };
  handIn(1);
  finger.press(row);
  app().runFrames(70);
  finger.lift();
  EXPECT_EQ(walks, (Walks{{NPC, 100301}}));  // to the NPC who gives the second task
  update({.taskId = 2, .justAccepted = 1, .needCounts = "3"});
  handIn(2);
  finger.tap(row);
  EXPECT_EQ(walks, (Walks{{NPC, 100301}}));  // to the NPC who gives the third task
}

TEST_F(TaskTrackerTest, PointsLessAndLessOftenWhileThePlayerIsIdle) {
  auto isPointing = [this] {
    auto& row = scene().find("taskItem")->children();
    return std::ranges::any_of(row, [](auto& child) { return dynamic_cast<Effect*>(child.get()); });
  };
  auto countPointersIn = [&](int frames) {
    int count = 0;
    bool wasPointing = false;
    for (int frame = 0; frame < frames; ++frame) {
      if (isPointing() && !wasPointing) ++count;
      wasPointing = isPointing();
      app().runFrames(1);
    }
    return count;
  };
  app().runFrames(61);
  ASSERT_TRUE(isPointing());
  EXPECT_EQ(countPointersIn(3300), 3);
  EXPECT_EQ(countPointersIn(3300), 2);
  tap("taskItem/bg");  // a tap on the task shortens the pauses of the pointing finger again
  EXPECT_EQ(countPointersIn(3300), 3);
  for (bool walks : {true, false}) {  // walking also shortens the pauses
    selfOnMap()->isWalking = walks;
    app().runFrames(1);
  }
  EXPECT_EQ(countPointersIn(700), 1);

  globalManager.display->showTasks(false);
  selfInfo().dispatch(GlobalEventType::playerInfo_level);  // as in a dungeon, where the tracker is updated while it is hidden
  app().runFrames(61);
  globalManager.display->showTasks(true);
  EXPECT_EQ(countPointersIn(700), 1);
}
