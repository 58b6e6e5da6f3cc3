/*
 * Runs tutorial steps through the trigger handlers and checks which screen shows, what it holds
 * back and what happens when it ends. Dialogues, feature announcements, guides and pop-ups share
 * the screen layers, so much of the testing concerns waiting for one another and restoring those
 * layers. Another group follows a lesson across lost connections: the saved lesson, the task list
 * and the map's readiness together decide whether it is told again. Listeners in the fixture write
 * journeys down as text, so that both their order and their absence can be checked.
 */
#include "core/events/global.h"
#include "core/events/guide.h"
#include "core/events/player.h"
#include "core/events/scene.h"
#include "core/events/trigger.h"
#include "core/global_data.h"
#include "core/trigger_type.h"
#include "core/triggers.h"
#include "data/model/tasks/task_item_list.h"
#include "data/model/tasks/tutorial_info.h"
#include "data/models.h"
#include "data/static/hero/new_module_level_config.h"
#include "data/static/tasks/newly_guild_template.h"
#include "engine/services/services.h"
#include "features/tutorial/guide_actions.h"
#include "features/tutorial/install.h"
#include "guide/trigger_handlers.h"
#include "protocol/companions.h"
#include "protocol/system.h"
#include "protocol/tasks.h"
#include "tests/support/belongings.h"
#include "tests/support/self_state.h"
#include "ui/kit/windows/alert.h"
#include "world/install.h"

using namespace TriggerEventType;
using namespace GlobalEventType;

struct TutorialTest : BelongingsTest, Owner {
  static constexpr int TALK = 800200, MAYOR = 100101, FIRST_COPY_STEP = 304, FORGE_STEPS = 101;
  TutorialTest() : BelongingsTest({installWorld, installTutorial}) {
    // Without the handlers, the triggers that the tests run would reach no tutorial action.
    addTriggerHandlers();
    selfInfo().career = Career{1};
    bus().addEventListener(trigger_walkToNpc, &TutorialTest::walk, this);
    bus().addEventListener(trigger_flyToNpc, &TutorialTest::fly, this);
    bus().addEventListener(playerInfo_riderUpAndDown, &TutorialTest::ride, this);
  }
  void walk(int npcId) { journeys += "walks to " + std::to_string(npcId) + ". "; }
  void fly(int npcId) { journeys += "flies to " + std::to_string(npcId) + ". "; }
  void ride(bool mounts) { journeys += mounts ? "mounts. " : "dismounts. "; }
  void countClosedChat() { ++closedChatCount; }
  // Taps a spot away from the buttons, as a player does to move on, and gives the screens two
  // frames to react.
  void touch() {
    finger.tap(Point{480, 400});
    app().runFrames(2);
  }
  // Replays a lost connection and a new login in the order of the game: the screens close, the
  // data is cleared, and only then is the hero known again. Tasks and the map's readiness are left
  // to the caller, because their order varies.
  void reconnect() {
    constexpr int HERO = 7;
    serverSocket().close();
    bus().dispatch(scene_reConnect);
    clearAllData();
    app().runFrames(2);
    EXPECT_FALSE(has("dialogLabel"));
    // clearAllData comes before this, so the id is set again. Saved lessons are stored per user
    // id, and the tests that call reconnect use 7 as well.
    selfInfo().userId = HERO;
    serverSocket().connect("test", 1, *this, [](bool) {});
    serverSocket().step();
    bus().dispatch(scene_worldEntered);
  }
  // Runs one trigger at once, without the waiting that a list can contain.
  static void run(Type type, TriggerEventType::Action action, std::vector<int64_t> params) {
    triggers().handler({.type = type, .actionType = action, .params = params});
  }
  std::string journeys;
  int closedChatCount = 0;
};

TEST_F(TutorialTest, TheEndOfADialogueCanStartTheNextOne) {
  // The 5 at the end of the first dialogue's parameters matches the 5 of waitToNext: the end of
  // that dialogue releases the trigger behind it. The last dialogue has -1 and releases nothing.
  triggers().handlerList(
      {{tips, guideNpcTalk, 0, "", {TALK, 0, 0, 5}}, {tips, waitToNext, 0, "", {5}}, {tips, guideNpcTalk, 1, "", {800100, 0, 0, -1}}});
  EXPECT_EQ(text("nameLabel"), "小莲");
  tap("jumpBtn");
  EXPECT_EQ(text("nameLabel"), "老樵夫");
  // A dialogue takes the fixed interface off the screen; its last line has to put it back.
  EXPECT_FALSE(layers().fixUIContainer->parent());
  for (int line = 0; line < 3; ++line) touch();
  EXPECT_TRUE(layers().fixUIContainer->parent());
  EXPECT_EQ(journeys, "walks to 100301. ");
}

TEST_F(TutorialTest, AnnouncementsAndDialoguesNeverHideEachOther) {
  selfInfo().level = NewModuleLevelConfig::spriteLevel - 1;
  // Makes the current level the starting point, so that only the step to the next level counts as
  // news.
  bus().dispatch(playerInfo_selfInfo);
  run(tips, guideNpcTalk, {TALK});
  ++selfInfo().level;
  selfInfo().dispatch(playerInfo_level);
  run(moduleEvent, moduleOpen, {NewModule::fazhen});
  app().runFrames(2);
  tap("jumpBtn");
  app().runFrames(2);
  EXPECT_EQ(text("nameLabel"), "新功能开启：精灵进阶（翅膀 → 精灵）");
  touch();
  // Lets the icon of the first feature finish its flight; the second announcement follows only
  // then.
  app().runFrames(90);
  EXPECT_EQ(text("nameLabel"), "新功能开启：法阵（翅膀 → 法阵）");
  EXPECT_FALSE(models::tutorialInfo->isOpen(NewModule::fazhen));
  run(tips, guideNpcTalk, {TALK});
  // The feature was still closed while its announcement was on show. A dialogue that cuts in must
  // open it at once, or the player would lose it.
  EXPECT_TRUE(models::tutorialInfo->isOpen(NewModule::fazhen));
  EXPECT_EQ(text("nameLabel"), "小莲");
}

TEST_F(TutorialTest, AnAnnouncementWaitsForTheEndOfAFight) {
  SelfState state;
  run(moduleEvent, moduleOpen, {NewModule::pet});
  // The announcement is requested only once, before the loop, so its appearance in the second
  // round proves that it was kept and not dropped.
  for (auto now : {RoleState::fighting, RoleState::common}) {
    state.setServerState(now);
    app().runFrames(2);
    EXPECT_EQ(has("hitArea"), now == RoleState::common) << "the next attacks of the player would close it unread";
  }
}

TEST_F(TutorialTest, ATaskDoesNotRepeatTheAnnouncementOfALevelUp) {
  selfInfo().level = NewModuleLevelConfig::fazhenLevel - 1;
  bus().dispatch(playerInfo_selfInfo);
  ++selfInfo().level;
  selfInfo().dispatch(playerInfo_level);
  app().runFrames(2);
  EXPECT_EQ(text("nameLabel"), "新功能开启：法阵（翅膀 → 法阵）");
  touch();
  app().runFrames(90);
  // Drops what is on screen and, as the check below shows, not the knowledge that the feature was
  // announced.
  bus().dispatch(scene_reConnect);  // even after a new login, the task does not repeat the announcement
  // Although this announcement is skipped, it must still report its end with the number 1;
  // otherwise waitToNext would hold the dialogue back for good.
  triggers().handlerList({{moduleEvent, moduleOpen, 0, "", {NewModule::fazhen, 0, 0, 1}},
                          {tips, waitToNext, 0, "", {1}},
                          {tips, guideNpcTalk, 1, "", {TALK}}});
  app().runFrames(3);
  EXPECT_EQ(text("nameLabel"), "小莲");
}

TEST_F(TutorialTest, TheStoryWaitsUntilThePlayerHasClosedAWindow) {
  auto window = Alert::tell("a gift");
  triggers().handlerList(
      {{moduleEvent, moduleOpen, 0, "", {NewModule::pet, 0, 0, 1}}, {tips, waitToNext, 0, "", {1}}, {tips, guideNpcTalk, 1, "", {TALK}}});
  app().runFrames(2);
  // The announcement waits behind the open window, and the dialogue waits behind the announcement.
  EXPECT_FALSE(has("hitArea"));
  window->dispose();
  app().runFrames(2);
  touch();
  // A window that opens during the icon's flight holds back the dialogue in the same way.
  window = Alert::tell("the new feature");
  runSeconds(2);
  // The story may not close the window itself. The test stops here if it did, because window is
  // used again below.
  ASSERT_TRUE(window);
  EXPECT_FALSE(has("jumpBtn"));
  window->dispose();
  app().runFrames(2);
  EXPECT_TRUE(has("jumpBtn"));
}

TEST_F(TutorialTest, FeaturesThatAreOpenAtTheLoginAreNotAnnounced) {
  for (int level : {int{NewModuleLevelConfig::clubLevel}, 1}) {  // level 1: a new hero with the id of a deleted one
    selfInfo().level = level;
    // Takes the level at login as given: at clubLevel the feature counts as open already, at level
    // 1 it is news.
    bus().dispatch(playerInfo_selfInfo);
    run(moduleEvent, moduleOpen, {NewModule::club});
    app().runFrames(2);
    EXPECT_EQ(has("hitArea"), level == 1);
  }
}

TEST_F(TutorialTest, WindowsAreVisibleWhileTheIconOfANewFeatureFlies) {
  run(moduleEvent, moduleOpen, {NewModule::pet});
  app().runFrames(2);
  // The announcement takes the window layer off the scene; the touch returns it although the icon
  // is still flying.
  EXPECT_FALSE(layers().panelContainer->onScene());
  touch();
  EXPECT_TRUE(layers().panelContainer->onScene());
}

TEST_F(TutorialTest, AnInterruptedTutorialStepBeginsAgainAtTheNextLogin) {
  constexpr int TASK = 1;
  selfInfo().userId = 7;
  // The plain list that comes with a login. It says that a task is submitted but, unlike
  // justHandedIn, not that this has just happened.
  auto receiveTasks = [] { models::taskItemList->apply(TaskUpdate{{{.taskId = TASK, .submitted = true}}}); };
  auto reachMap = [] { bus().dispatch(scene_mapReady); };
  auto completeStep = [&] {
    tap("jumpBtn");
    // The end of the step takes effect in a later frame; reconnecting earlier would count as an
    // interruption.
    app().runFrames(2);
  };

  // First round: the server confirms the task, and the step is cut off before its end. It returns
  // once, and after completion it stays away. Here the map is ready before the tasks arrive.
  models::tutorialInfo->rememberSubmission(TASK);
  models::taskItemList->apply(TaskUpdate{{{.taskId = TASK, .submitted = true, .kind = TaskUpdate::Task::justHandedIn}}});
  EXPECT_TRUE(has("dialogLabel"));
  reconnect();
  reachMap();
  receiveTasks();
  EXPECT_TRUE(has("dialogLabel"));
  completeStep();
  reconnect();
  reachMap();
  receiveTasks();
  EXPECT_FALSE(has("dialogLabel"));

  models::tutorialInfo->rememberSubmission(TASK);  // the connection is lost before the server has answered
  EXPECT_FALSE(has("dialogLabel"));
  reconnect();
  // Second round, in the opposite order: the tasks come first, and the step waits for the map.
  receiveTasks();
  reachMap();
  EXPECT_TRUE(has("dialogLabel"));
  completeStep();
  reconnect();
  receiveTasks();
  reachMap();
  EXPECT_FALSE(has("dialogLabel"));

  models::tutorialInfo->rememberSubmission(TASK);
  reconnect();
  receiveTasks();
  receiveTasks();  // once more, because the hero already knows what the step teaches
  reachMap();
  EXPECT_FALSE(has("dialogLabel"));
}

TEST_F(TutorialTest, ADialogueBetweenTwoMissionsBeginsAgainUntilThePlayerHasSeenItsEnd) {
  constexpr int TASK = 118;
  selfInfo().userId = 7;
  // Reports progress within a task that is not yet submitted; missionIndex is the mission now
  // reached.
  auto receiveTask = [](int missionIndex) { models::taskItemList->apply({{{.taskId = TASK, .missionIndex = missionIndex}}}); };
  auto login = [&](int missionIndex) {
    reconnect();
    receiveTask(missionIndex);
    bus().dispatch(scene_mapReady);
    app().runFrames(2);
  };
  login(0);
  // At mission 0 nothing has been completed, so there is no dialogue to make up for.
  EXPECT_FALSE(has("dialogLabel"));
  // The step from mission 0 to 1 during play starts the dialogue between them.
  receiveTask(1);
  EXPECT_TRUE(has("dialogLabel"));
  login(1);
  // The login reports the same index as before, so this dialogue comes from the remembered lesson
  // and not from progress.
  EXPECT_TRUE(has("dialogLabel"));
  layers().changeScene();  // the hero was defeated, and comes back to life
  app().runFrames(2);
  // Changing the scene removes the dialogue without counting as its end; it returns as soon as the
  // map is ready.
  EXPECT_FALSE(has("dialogLabel"));
  bus().dispatch(scene_mapReady);
  EXPECT_TRUE(has("dialogLabel"));
  tap("jumpBtn");
  app().runFrames(2);
  login(1);
  EXPECT_FALSE(has("dialogLabel"));

  models::tutorialInfo->rememberSubmission(TASK);  // the connection is lost before the server has answered
  login(2);
  // The index moved from 1 to 2 while offline. Together with the remembered submission, that shows
  // that the server accepted the mission.
  EXPECT_TRUE(has("dialogLabel"));

  constexpr int PATROL = 37;  // nothing is told between its missions
  // Progress in the patrol task must not overwrite the lesson still owed for task 118.
  for (int missionIndex : {0, 1}) models::taskItemList->apply({{{.taskId = PATROL, .missionIndex = missionIndex}}});
  login(2);
  EXPECT_TRUE(has("dialogLabel")) << "another task has only made progress";
}

TEST_F(TutorialTest, ADialogueThatEndsWhenTheHeroReachesAnNpcDoesNotComeAgain) {
  constexpr int LAST_TASK = 118;
  models::taskItemList->apply({{{.taskId = LAST_TASK, .submitted = true, .kind = TaskUpdate::Task::justHandedIn}}});
  EXPECT_TRUE(has("dialogLabel"));
  // The panel of the NPC ends the dialogue. That counts as seen, so a map becoming ready
  // afterwards must not bring it back.
  layers().showNpcPanel(MAYOR);
  app().runFrames(2);
  bus().dispatch(scene_mapReady);
  EXPECT_FALSE(has("dialogLabel"));
}

TEST_F(TutorialTest, TheLogOutClosesAllTutorialScreensWithoutTheirActions) {
  struct Case {
    Type type;
    TriggerEventType::Action action;
    std::vector<int64_t> params;
    const char* screen;
  };
  for (auto& [type, action, params, screen] :
       {Case{moduleEvent, newGuide, {FORGE_STEPS}, "clickGuide"}, Case{tips, taskTip, {480, 320, 6}, "guidePointer"},
        Case{tips, guideNpcTalk, {TALK, 0, 0, -1}, "dialogLabel"}, Case{tips, guideNpcCopyTalk, {300101}, "speechBubble"},
        Case{moduleEvent, moduleOpen, {NewModule::pet}, "hitArea"}, Case{popup, panelFlyToNpc, {MAYOR}, "banner"},
        Case{tips, guideRider, {MAYOR}, "arrow"}}) {
    run(type, action, params);
    app().runFrames(2);
    EXPECT_TRUE(has(screen)) << screen;
    bus().dispatch(scene_reConnect);
    app().runFrames(200);  // an action that was still waiting would run now
    EXPECT_FALSE(has(screen)) << screen;
    EXPECT_FALSE(has("guideHighlight")) << screen;
    // Dialogues and announcements take layers off the screen while they are open. Closing them
    // from outside must put these back, or the next login would start without its interface.
    for (const Node* layer : {layers().fixUIContainer.get(), layers().panelContainer.get(), layers().tipContainer.get()})
      EXPECT_TRUE(layer->parent()) << screen;
    EXPECT_TRUE(layers().mapContainer->touchable()) << screen;
  }
  // No hero may set out because a screen was closed by the logout: an end that is forced must skip
  // the journey.
  EXPECT_EQ(journeys, "");
}

TEST_F(TutorialTest, TheClickGuideClosesTheChat) {
  bus().addEventListener(global_closeChatPanel, &TutorialTest::countClosedChat, this);
  run(moduleEvent, newGuide, {FORGE_STEPS});
  EXPECT_EQ(closedChatCount, 1);
}

TEST_F(TutorialTest, ThePromptForALostConnectionIsNotCoveredByTheTutorial) {
  run(moduleEvent, newGuide, {FORGE_STEPS});
  layers().showDisconnectPanel("断线");
  // The guide gives way to the prompt altogether.
  EXPECT_FALSE(has("clickGuide"));
  layers().hideDisconnectPanel();
  run(moduleEvent, moduleOpen, {NewModule::pet});
  app().runFrames(2);
  layers().showDisconnectPanel("断线");
  // The announcement has removed the window layer at this point, yet the button of the prompt must
  // still be there.
  EXPECT_TRUE(has("nomalBtn1"));
}

TEST_F(TutorialTest, AStepIntoADungeonCompletesItsTaskAndLeadsBackToTheNpc) {
  run(moduleEvent, newGuide, {FIRST_COPY_STEP});
  layers().showNpcPanel(MAYOR);
  // While the step is on show, the panel of the NPC stays closed.
  EXPECT_FALSE(has("npcName_field"));
  touch();  // ignored, because the step has only just appeared
  EXPECT_EQ(server.takeRequestCount(MessageType::TASK_CLIENT), 0);
  app().runFrames(20);
  touch();  // a tap beside the target also completes the step
  EXPECT_EQ(server.takeRequest(MessageType::TASK_CLIENT).value().taskId, 43);
  // The way back is stored as a trigger for leaving the dungeon; its parameter 1 names the NPC to
  // return to.
  EXPECT_EQ(selfInfo().outCopyTrigger.at(0).param(1), 100106);
  EXPECT_FALSE(has("clickGuide"));
}

TEST_F(TutorialTest, TheRidingLessonNeedsASwipeUpward) {
  run(tips, guideRider, {0});
  // Three drags that must fail: downward, none at all, and 50 upward. The drag of 52 below passes,
  // so the limit lies just above 50.
  for (float way : {-120.f, 0.f, 50.f}) finger.drag({480, 300}, {480, 300 + way});
  EXPECT_EQ(journeys, "");
  finger.drag({480, 300}, {480, 352});
  EXPECT_EQ(journeys, "mounts. ");

  selfInfo().setIsHorse(true);
  run(tips, guideRider, {0});
  // A hero who already rides is taken off the mount first, so that the lesson can be practised.
  EXPECT_EQ(journeys, "mounts. dismounts. ");
  for (int tap = 0; tap < 4; ++tap) touch();
  EXPECT_EQ(journeys, "mounts. dismounts. mounts. ") << "after some taps, the hero mounts without a swipe";
}

TEST_F(TutorialTest, ACompanionIsRequestedOnceAndItsPopUpCountsDown) {
  run(moduleEvent, acceptPet, {1});
  app().runFrames(30);
  touch();  // ignored, because it was meant for what the pop-up covers
  EXPECT_TRUE(app().runUntil([&] { return text("accept_btn") == "领取3"; }));
  // Nobody taps the button: the pop-up closes by itself at the end of its countdown, and that must
  // send the one request.
  EXPECT_TRUE(app().runUntil([&] { return !has("accept_btn"); }));
  EXPECT_EQ(server.takeRequestCount(MessageType::RIDER_UPDATE), 1);
}

TEST_F(TutorialTest, TheWelcomeOpensOnlyOnce) {
  bus().dispatch(scene_showWelcome);
  bus().dispatch(scene_showWelcome);
  tap("accept_btn");
  // One tap leaves no button behind, so the second event did not stack another welcome on the
  // first.
  EXPECT_FALSE(has("accept_btn"));
  EXPECT_EQ(server.takeRequestCount(MessageType::WELCOME_AWARD), 1);
  EXPECT_NE(globalData.welcomeState, 2) << "otherwise the next map would open it again";
}

TEST(ClickGuide, TargetsKeepTheirDistanceFromTheEdgesOfTheWindow) {
  struct Case {
    int action;
    Point corner;
  };
  // The window has 176 by 128 to spare over 960 by 640. Action 203 shifts the corner by all of it:
  // 800 + 176 = 976 and 100 + 128 = 228. Action 208 shifts only x, 708 adds half the height (100 +
  // 64 = 164), and 3 takes half of both (800 + 88 = 888).
  for (auto [action, corner] : {Case{203, {976, 228}}, Case{208, {976, 100}}, Case{708, {976, 164}}, Case{3, {888, 164}}}) {
    Rect target = GuideAction::tapArea({.x = 800, .y = 100, .w = 80, .h = 60, .callbackType = action}, {1136, 768});
    EXPECT_EQ((Point{target.x, target.y}), corner) << action;
  }
}

TEST_F(TutorialTest, ADialogueComesAgainAfterACrashUnlessItHadEnded) {
  constexpr int TASK = 1;
  auto file = files::userFolder() + "/storage.json";
  // Opens the file again before reading, so the number is what a crash would leave on disk and not
  // what is held in memory.
  auto savedLesson = [&] {
    storage().open(file);
    return storage().number(formatText("lesson_%s", selfInfo().userId));
  };
  models::taskItemList->apply({{{.taskId = TASK, .submitted = true, .kind = TaskUpdate::Task::justHandedIn}}});
  app().runFrames(1);
  EXPECT_EQ(savedLesson(), TASK);
  tap("jumpBtn");
  app().runFrames(2);
  // Zero stands for no lesson owed; the end of the dialogue must reach the disk as well.
  EXPECT_EQ(savedLesson(), 0);
}
