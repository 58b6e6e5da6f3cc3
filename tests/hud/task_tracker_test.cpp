#include "core/events/player.h"
#include "core/trigger_type.h"
#include "protocol/tasks.h"
#include "tests/hud/world_screen.h"
#include "ui/kit/effects/effect.h"

struct TaskTrackerTest : HudTest {
  std::string ways;
  TaskTrackerTest() : HudTest(3) {
    triggers().add(TriggerEventType::walk, [this](const TriggerInfo& way) { ways += filled("%s %s", way.actionType, way.param(1)); });
  }
  void update(TaskUpdate::Task task) {
    world.server.say(MessageType::TASK_UPDATE, TaskUpdate{{task}});
    app().frames(61);
    ways.clear();
  }
};

TEST_F(TaskTrackerTest, LeadsThePlayerFromStepToStep) {
  update({.taskId = 2, .accepted = 1, .needCounts = "3"});
  EXPECT_EQ(text("taskItem/nameLabel"), "[主线]草精作乱");
  EXPECT_EQ(text("taskItem/styleLabel"), "0/3");
  tap("taskItem/bg");
  EXPECT_EQ(ways, "104 2001");  // to the monsters
  update({.taskId = 2, .needCounts = "1"});
  EXPECT_EQ(text("taskItem/styleLabel"), "2/3");
  update({.taskId = 2, .needCounts = "0"});
  tap("taskItem/bg");
  EXPECT_EQ(ways, "103 100301");  // back to the NPC who gave the task
  tap("hideBtn");
  EXPECT_TRUE(shown("taskItem"));  // the main task stays
  EXPECT_FALSE(shown("itemList"));
}

TEST_F(TaskTrackerTest, FollowsATaskThatWasJustAccepted) {
  app().frames(61);
  tap("taskItem/bg");
  EXPECT_EQ(ways, "103 100101");  // to the NPC who gives the task
  world.server.say(MessageType::TASK_UPDATE, TaskUpdate{{{.taskId = 1, .accepted = 1}}});
  ways.clear();
  tap("taskItem/bg");
  EXPECT_EQ(ways, "103 100301");  // to the goal of the accepted task
}

TEST_F(TaskTrackerTest, LeadsToTheNextTaskAfterASlowAndAfterAQuickTap) {
  app().frames(61);
  Point row = widget("taskItem").windowRect().centre();
  auto handIn = [this](int task) { world.server.say(MessageType::TASK_UPDATE, TaskUpdate{{{.taskId = task, .submitted = true}}}); };
  handIn(1);
  finger.press(row);
  app().frames(70);
  finger.lift();
  EXPECT_EQ(ways, "103 100301");  // to the NPC who gives the second task
  update({.taskId = 2, .accepted = 1, .needCounts = "3"});
  handIn(2);
  finger.tap(row);
  EXPECT_EQ(ways, "103 100301");  // to the NPC who gives the third task
}

TEST_F(TaskTrackerTest, PointsLessAndLessOftenWhileThePlayerIsIdle) {
  auto points = [this] {
    auto& row = scene().find("taskItem")->children();
    return std::ranges::any_of(row, [](auto& child) { return dynamic_cast<Effect*>(child.get()); });
  };
  auto timesIn = [&](int frames) {
    int times = 0;
    for (bool before = false, now = false; frames > 0; --frames, before = now, app().frames(1)) times += (now = points()) && !before;
    return times;
  };
  app().frames(61);
  ASSERT_TRUE(points());
  EXPECT_EQ(timesIn(3300), 3);
  EXPECT_EQ(timesIn(3300), 2);
  tap("taskItem/bg");  // a tap on the task shortens the pauses of the pointing finger again
  EXPECT_EQ(timesIn(3300), 3);
  for (bool walks : {true, false}) {  // walking also shortens the pauses
    selfOnMap()->isWalking = walks;
    app().frames(1);
  }
  EXPECT_EQ(timesIn(700), 1);

  globalManager.display->showTasks(false);
  selfInfo().dispatch(GlobalEventType::playerInfo_level);  // as in a dungeon, where the tracker is updated while it is hidden
  app().frames(61);
  globalManager.display->showTasks(true);
  EXPECT_EQ(timesIn(700), 1);
}
