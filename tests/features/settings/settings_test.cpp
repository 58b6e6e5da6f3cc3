/*
 * Checks the settings window: its switches, the way back to town and logging out, with the
 * reminder of what is left to do today. The fixture opens the window first, and small listeners
 * take the place of the login screen and the town by noting the events that reach them. The
 * reminder collects its lines from providers when it is asked, so changes to tasks, dungeons,
 * level or red dots show in the next text.
 */
#include "core/events/modules.h"
#include "core/events/scene.h"
#include "core/events/trigger.h"
#include "core/global_data.h"
#include "core/logout_reminder.h"
#include "core/modules.h"
#include "core/texts.h"
#include "data/model/copies/copy_info.h"
#include "data/model/game_setting.h"
#include "data/model/hero/self_player_info.h"
#include "data/model/red_dots.h"
#include "data/model/tasks/task_item_list.h"
#include "data/static/copies/copy_template.h"
#include "data/static/tasks/task_static_info.h"
#include "data/static/tasks/task_template.h"
#include "engine/services/services.h"
#include "features/settings/install.h"
#include "protocol/tasks.h"
#include "tests/support/models.h"
#include "tests/support/screen_test.h"

namespace {
struct LoginScreen : Owner {
  // Static, because the game owns the instance and a test reads the flag without it. The
  // constructor resets it, as the value would otherwise pass from one test to the next.
  static inline bool opened;
  LoginScreen() {
    opened = false;
    bus().addEventListener(ModuleType::startLib, &LoginScreen::open, this);
  }
  void open() { opened = true; }
};
void installLogin(Game& game) { game.install<LoginScreen>(); }

// Counts the requests to return to town; a test that needs it creates it as a local object.
struct Town : Owner {
  int returnCount = 0;
  Town() { bus().addEventListener(GlobalEventType::trigger_backCity, &Town::go, this); }
  void go() { ++returnCount; }
};
}  // namespace

struct SettingsTest : ScreenTest {
  SettingsTest() : ScreenTest({installSettings, installLogin}) {
    // Set before the window opens, which shows the account in its label.
    selfInfo().shortAccount = "qingxi";
    modules().open(ModuleType::setting);
  }
};

TEST_F(SettingsTest, ASwitchFlipsWhenTouchedAndIsStored) {
  EXPECT_EQ(text("nameLabel"), "当前账号：qingxi");
  const float xWhenOn = widget("musicToggle/slider").x();
  // Pressing is enough: the value is changed and stored before the finger is lifted.
  finger.press(widget("musicToggle/hitArea").windowRect().centre());
  EXPECT_FALSE(models::gameSetting->musicToggle);
  EXPECT_FALSE(storage().flag("musicToggle"));
  finger.move({5, 5});  // the switch stays flipped, although the finger is lifted elsewhere
  finger.lift();
  // The slider needs some frames to reach its new place.
  app().runFrames(6);
  EXPECT_LT(widget("musicToggle/slider").x(), xWhenOn);
  EXPECT_FALSE(widget("musicToggle/boardBg").enabled());
}

TEST_F(SettingsTest, LoggingOutWithNothingLeftToDoOpensTheLoginAtOnce) {
  tap("changeIdBtn");
  EXPECT_TRUE(LoginScreen::opened);
}

TEST_F(SettingsTest, LoggingOutRemindsOfWhatIsLeftToDoToday) {
  // Makes a provider that returns the same task count times. A task receives the text so far and
  // returns it with its own line added, here just the name.
  auto openTasks = [](const std::string& name, int count) {
    LogoutReminder::Task task{[name](auto& earlierLines) { return earlierLines + name; }};
    return [=] { return std::vector(count, task); };
  };
  logoutReminder().add(LogoutReminder::materialCopy, openTasks("copy ", 3));
  logoutReminder().add(LogoutReminder::openQuests, openTasks("quest ", 2));
  // Three copies are offered but two are shown, so a kind has at most two lines. Quests come first
  // although they were added later: the kind sets the order.
  EXPECT_EQ(logoutReminder().text(), "quest quest copy copy ");
  tap("changeIdBtn");
  // The button, the escape key and the event below close the reminder without logging out. The
  // event closes the settings as well, so they are opened again for the last try.
  tap("nomalBtn1");  // the player stays in the game
  tap("changeIdBtn");
  finger.pressKey("escape");
  EXPECT_FALSE(LoginScreen::opened);
  tap("changeIdBtn");
  bus().dispatch(GlobalEventType::scene_closeOtherPanel);  // sent when the hero reaches an NPC
  EXPECT_FALSE(has("nomalBtn1"));
  modules().open(ModuleType::setting);
  tap("changeIdBtn");
  tap("nomalBtn2");
  EXPECT_TRUE(LoginScreen::opened);
}

TEST_F(SettingsTest, TheButtonToReturnToTownDoesNothingInADungeon) {
  Town town;
  tap("resetBtn");
  EXPECT_EQ(town.returnCount, 1);
  tap("closeBtn");
  // A current copy id means that the hero is in a dungeon. The window is opened again there, and
  // the count must stay at 1.
  globalData.currentCopyId = CopyId::MATERIAL;
  modules().open(ModuleType::setting);
  tap("resetBtn");
  EXPECT_EQ(town.returnCount, 1);
}

TEST_F(SettingsTest, TheReminderListsTasksAndDungeons) {
  TaskTemplateInfo hunt{.taskId = 1, .title = "狩猎", .taskType = TaskStaticInfo::minor};
  // Five monsters are needed. The needCounts of "2" below is what remains, so the line shows 5 - 2
  // = 3 of 5.
  hunt.taskMissions = {{.condition = TaskStaticInfo::C_KILLMONSTER, .data = {{7, 5}}}};
  TaskTemplateInfo talk{.taskId = 2, .title = "拜师", .taskType = TaskStaticInfo::chief};
  // A dialogue has nothing to count, so the task is ready to be handed in.
  talk.taskMissions = {{.condition = TaskStaticInfo::C_DIALOG}};
  // Offered from level 60 on, which is why it is missing from the first text.
  TaskTemplateInfo next{.taskId = 3, .maxLv = 99, .minLv = 60, .title = "远行", .taskType = TaskStaticInfo::chief};
  fill(*allTemplates::taskTemplateList, {hunt, talk, next});
  fill(*allTemplates::copyTemplateList, {{.copyId = CopyId::DEFENED, .dayTimes = 3}});
  models::taskItemList->apply({.tasks = {{.taskId = 1, .needCounts = "2"}, {.taskId = 2}}});
  models::copyInfo->initData({.counts = {{CopyId::DEFENED, 1}}});
  EXPECT_EQ(logoutReminder().text(), "[主线]拜师（可交付）\n[支线]狩猎(3/5)\n");
  // The new level brings the next main task and the dungeon line, where 1 of the 3 daily visits is
  // used. Main tasks stay ahead of minor ones.
  selfInfo().level = 60;
  EXPECT_EQ(logoutReminder().text(), "[主线]远行（可接取）\n[主线]拜师（可交付）\n[支线]狩猎(3/5)\n守护副本：已完成1/3\n");
  // With the tasks gone, the lines that come from red dots are left beside the dungeon. The boss
  // is listed before the treasure hunt although its dot is set second.
  fill(*allTemplates::taskTemplateList, {});
  models::taskItemList->clearAllData();
  redDots().set(PopType::findTreasure, 1);
  redDots().set(PopType::boss, 1);
  EXPECT_EQ(logoutReminder().text(), "还可以挑战VIP首领\n还可以寻宝\n守护副本：已完成1/3\n");
}

TEST(SettingsPicture, Looks) {
  checkScreenPicture("sign_out", {installSettings, installLogin}, [] {
    // Without a task in the reminder, the tap on the button would open the login and there would
    // be no window to picture.
    logoutReminder().add(LogoutReminder::arena, [] { return std::vector{LogoutReminder::task("SignOutTipsView.text3", 5)}; });
    logoutReminder().add(LogoutReminder::treasureHunt, [] { return std::vector{LogoutReminder::task("SignOutTipsView.text8")}; });
    modules().open(ModuleType::setting);
    finger.tap(*app().scene()->find<Widget>("changeIdBtn"));
  });
  checkScreenPicture("settings", {installSettings}, [] {
    selfInfo().shortAccount = "qingxi";
    models::gameSetting->setValue("showOtherPlayer", false);
    modules().open(ModuleType::setting);
  });
}
