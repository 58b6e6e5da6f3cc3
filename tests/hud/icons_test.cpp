/*
 * Checks the icons and windows of the HUD in a fake world: server messages, bus events and red dot
 * counts go in, and taps and widget lookups show what came of them. Icon states come from
 * suppliers that the tests register, so most tests run a few frames before they look. What a tap
 * or an automatic window opens is appended to one shared string, `calls`, in the order of the
 * calls, so a comparison with it checks order as well as content. Times are relative to the
 * server's clock, which some tests move.
 */
#include "core/events/icons.h"

#include "core/events/bonds.h"
#include "core/events/daily.h"
#include "core/events/gifts.h"
#include "core/events/global.h"
#include "core/events/player.h"
#include "core/events/scene.h"
#include "core/events/trigger.h"
#include "core/events/wheels.h"
#include "data/model/copies/copy_info.h"
#include "data/model/server_clock.h"
#include "data/model/system_date_info.h"
#include "data/model/tasks/tutorial_info.h"
#include "data/model/welfare/zhuan_pan_info.h"
#include "data/static/copies/copy_id.h"
#include "data/static/hero/new_module_level_config.h"
#include "data/static/tasks/task_template.h"
#include "data/static/world/pk_mode_type.h"
#include "hud/chores/chore_table.h"
#include "hud/quiet_moment.h"
#include "protocol/daily.h"
#include "tests/hud/fake_world.h"
#include "ui/kit/windows/ui_panel_container.h"
#include "ui/panel_tab.h"

namespace {

// Relies on the enumerators running from 0 without gaps and on newServerGift being the last one;
// an activity added behind it would not be switched on here. A test can call supply() again for
// one icon afterwards to give it a state of its own, as is done for `online`.
void runAllActivities() {
  for (int icon = 0; icon <= static_cast<int>(ActivityIcon::newServerGift); ++icon)
    menuIcons().supply(static_cast<ActivityIcon>(icon), [] { return IconState{true}; });
}

int64_t secondOfDay() { return models::systemDateInfo->getZeroPassTime(); }
// The end travels as a second of the day, not as a date: at 10:00:00, 600 seconds ahead is sent as
// 36000 + 600 = 36600. The third value, which stands before the end, is left at 0. The race test
// below sends full server times instead, so it does not use this helper.
void announce(FakeWorld& world, int id, WarTime::TimeType timeType, int64_t seconds) {
  world.server.send(MessageType::WAR_TIME, {id, timeType, 0, static_cast<int>(secondOfDay() + seconds)});
}

// Stands in for the feature behind a tab, and records how it is called.
std::string calls;
struct RecordingPage : BasePanel {
  RecordingPage() : BasePanel("") {}
  void jumpToTab(int page) override { calls += formatText("page %s ", page); }
};
// The tab number is logged before inTab() runs, so a page change that inTab() causes comes second
// in the log: "tab 1050 page 12 ". A tab opened without a page leaves just "tab 1055 ".
struct RecordingTab : PanelSlot<RecordingPage> {
  RecordingTab(BusEvent<> type, PanelTab::Id tab)
      : PanelSlot(type, [tab](RecordingPage& page) {
          calls += formatText("tab %s ", tab);
          inTab(tab)(page);
        }) {}
};

}  // namespace

// Level 60 is high enough for the icons tested here; the race test goes down to 59 to lose one.
// `listener` is a member, so it is destroyed before the world in the base class.
struct IconsTest : HudTest {
  struct Listener : Owner {
    void record() { calls += "event "; }
    void recordNumber(int number) { calls += formatText("event %s ", number); }
  } listener;
  // `calls` is global and would otherwise still hold the log of the test before.
  IconsTest() : HudTest(60, FakeWorld::TOWN) { calls.clear(); }
  // Converts the widget's own origin to window coordinates, so that positions stay comparable
  // whatever container an icon sits in.
  float x(const std::string& name) { return widget(name).toWindow({}).x; }
};

// Both icons sit in the pop-up behind moreIcon. The tap on washGoldIcon closes the pop-up, so it
// has to be opened again before the second look. When zhuanpanIcon goes, washGoldIcon must move to
// exactly the place that became free, and its glow must stay off after the tap.
TEST_F(IconsTest, AnIconIsShownWhileItsActivityRunsAndGlowsUntilItIsTapped) {
  bool wheel = true;
  menuIcons()
      .supply(ActivityIcon::zhuanpan, [&] { return IconState{wheel}; })
      .on(*models::zhuanPanInfo, GlobalEventType::zhuanpan_infoUpdate);
  menuIcons().supply(ActivityIcon::washGold, [] { return IconState{true}; });
  bus().addEventListener(GlobalEventType::scene_showWashGoldPanel, &Listener::record, &listener);
  app().runFrames(2);
  tap("moreIcon");
  float first = x("zhuanpanIcon");
  EXPECT_GT(x("washGoldIcon"), first);
  EXPECT_TRUE(isShown("washGoldIcon/glow"));
  tap("washGoldIcon");
  EXPECT_EQ(calls, "event ");
  tap("moreIcon");
  // The supplier reads `wheel` by reference; the event named in on() makes the HUD ask it again.
  wheel = false;
  models::zhuanPanInfo->dispatch(GlobalEventType::zhuanpan_infoUpdate);
  app().runFrames(2);
  EXPECT_FALSE(isShown("zhuanpanIcon"));
  EXPECT_EQ(x("washGoldIcon"), first);
  EXPECT_FALSE(isShown("washGoldIcon/glow"));
}

// A dot and a glow have separate thresholds: one `box` lights the dot and it takes two for the
// glow, while a single `boss` lights both. A dot with a second part, such as Dot::talents, is
// counted apart from its type, and that one must not reach the menu button.
TEST_F(IconsTest, DotsAndGlowsFollowTheRedDotCounts) {
  struct Case {
    Dot dot;
    int count;
    std::string icon;
    bool lit, glows;
  };
  for (auto& [dot, count, icon, lit, glows] : {Case{PopType::box, 1, "boxIcon", true, false},
                                               {PopType::box, 2, "boxIcon", true, true},
                                               {PopType::boss, 1, "worldBossIcon", true, true},
                                               {{PopType::arena, Dot::chaosBattle}, 1, "warIcon", true, false},
                                               {PopType::findTreasure, 1, "dailyIcon", true, false},
                                               {PopType::baoshi, 1, "menuBtn", true, false},
                                               {{PopType::pet, Dot::talents}, 1, "menuBtn", false, false}}) {
    // Without this, the dot that `baoshi` puts on menuBtn would still be lit in the last row,
    // which expects none.
    redDots().clear();
    redDots().set(dot, count);
    EXPECT_EQ(isShown(icon + "/dot"), lit) << icon;
    EXPECT_EQ(isShown(icon + "/glow"), glows) << icon;
  }
}

// The count for `strength` is set once and stays at 1; what changes is whether the furnace module
// is open. A count whose icon the player cannot see yet must not light the button, because nothing
// behind it would explain the dot.
TEST_F(IconsTest, TheMenuButtonHasADotOnlyForIconsThatAreShown) {
  redDots().set(PopType::strength, 1);
  for (bool announced : {false, true}) {
    models::tutorialInfo->setOpen(NewModule::furnace, announced);
    EXPECT_EQ(isShown("menuBtn/dot"), announced);
  }
}

// canClaim is true from the start, so it is the remaining time alone that holds back the caption
// and the glow. The supplier computes secondsLeft anew at each call from the fixed `due`.
TEST_F(IconsTest, AfterTheCountdownTheIconOffersTheReward) {
  int64_t due = secondOfDay() + 3;
  menuIcons().supply(ActivityIcon::online,
                     [=] { return IconState{.isShown = true, .canClaim = true, .secondsLeft = due - secondOfDay()}; });
  // At 60 frames a second, 70 frames are a little more than one second, so 3 seconds have become
  // 2.
  app().runFrames(70);
  EXPECT_EQ(text("onlineIcon/caption"), "00:00:02");
  EXPECT_FALSE(isShown("onlineIcon/glow"));
  EXPECT_TRUE(app().runUntil([&] { return text("onlineIcon/caption") == "可领取"; }));
  EXPECT_TRUE(isShown("onlineIcon/glow"));
}

// Five days are 5 * 86400 = 432000 seconds, and the limit itself is already outside: 431000
// seconds after the merger the icon is shown, 432000 seconds after it is not. A merger that lies
// ahead and ServerTime::never give no icon either. The visible case comes first, so the next one
// also proves that the icon is taken away again.
TEST_F(IconsTest, TheIconForMergedServersIsShownForFiveDays) {
  ServerTime now = serverTime();
  for (auto [merged, celebrated] : {std::pair{now - 431000, true}, {now - 432000, false}, {now + 10, false}, {ServerTime::never, false}}) {
    globalData.combinedTime = merged;
    bus().dispatch(GlobalEventType::global_systemHour);
    app().runFrames(2);
    EXPECT_EQ(isShown("combinedIcon"), celebrated) << merged - now;
  }
}

// With all activities running, the row is too short for the last icons. newServerGift ends up in
// the pop-up, so moreIcon has to carry its dot and glow; `online` can be claimed and therefore
// keeps a place outside. Tapping an icon in the pop-up must close it, which is why top() is
// expected to be empty.
TEST_F(IconsTest, TheLastIconsAreInAPopUpUnlessTheyOfferAReward) {
  runAllActivities();
  menuIcons().supply(ActivityIcon::online, [] { return IconState{.isShown = true, .canClaim = true}; });
  redDots().set(PopType::newServerGift, 1);
  bus().addEventListener(GlobalEventType::scene_show_newServerGift, &Listener::record, &listener);
  app().runFrames(2);
  EXPECT_TRUE(isShown("onlineIcon"));
  EXPECT_FALSE(isShown("newServerGiftIcon"));
  EXPECT_TRUE(isShown("moreIcon/dot"));
  EXPECT_TRUE(isShown("moreIcon/glow"));
  tap("moreIcon");
  tap("newServerGiftIcon");
  EXPECT_EQ(calls, "event ");
  EXPECT_FALSE(globalManager.uiClickContainer->top());
  EXPECT_FALSE(isShown("moreIcon/glow"));
}

// All activities run so that the row is full. Selecting the monster brings up boss_Panel, and
// moreIcon must begin to the right of its right edge.
TEST_F(IconsTest, IconsLeaveRoomForThePortraitOfABoss) {
  runAllActivities();
  app().runFrames(2);
  world.addMonster(1, 2005, 1000);
  sceneInfo().setCurrentSelectObjInfo(sceneInfo().sceneMonsterList.getMonster(1));
  EXPECT_GT(widget("moreIcon").windowRect().x, widget("boss_Panel").windowRect().right());
}

// Five events are announced but three icons appear: BANGZHAN has 0 seconds left and 99 is no known
// event. After 2 seconds TANBAO (17) ends, HUDIE (19) moves into its place and shows 90 - 2 = 88
// seconds, that is 00:01:28. DATI (2) glows only once it is running, not while it is merely
// announced.
TEST_F(IconsTest, EventIconsAppearCountDownAndDisappear) {
  using Event = ActivityIconList;
  announce(world, Event::DATI, WarTime::announced, 600);
  announce(world, Event::TANBAO, WarTime::running, 2);
  announce(world, Event::HUDIE, WarTime::running, 90);
  announce(world, Event::BANGZHAN, WarTime::running, 0);
  announce(world, 99, WarTime::running, 90);
  EXPECT_EQ(globalManager.display->activityIconsView->children().size(), 3u);
  float second = x("activityIcon17");
  EXPECT_TRUE(app().runUntil([&] { return !isShown("activityIcon17"); }));
  EXPECT_EQ(x("activityIcon19"), second);
  EXPECT_EQ(text("activityIcon19/txtTime"), "00:01:28");
  EXPECT_FALSE(isShown("activityIcon2/glow"));
  announce(world, Event::DATI, WarTime::running, 600);
  EXPECT_TRUE(isShown("activityIcon2/glow"));
  EXPECT_EQ(x("activityIcon19"), second);
  // The expected positions fit steps of 80 to the left. With 2 places taken, the icon in second
  // place moves 2 * 80 = 160. With 6 taken, it becomes the first of a new row, which is one step
  // to the right of second place.
  bus().dispatch(GlobalEventType::quickIcon_rowChanged, 2);
  EXPECT_EQ(x("activityIcon19"), second - 160);
  bus().dispatch(GlobalEventType::quickIcon_rowChanged, 6);
  EXPECT_EQ(x("activityIcon19"), second + 80) << "begins a second row, because it would cover the tasks";

  // Event icons are hidden in a dungeon. HUDIE is ended while they are hidden, so the return to
  // the town checks that hiding does not keep an ended event alive, while DATI must still be there
  // for the taps below.
  globalData.currentCopyId = 10002;
  world.enterMap(FakeWorld::FIELD);
  EXPECT_FALSE(isShown("activityIcon2"));
  world.server.send(MessageType::BROADCAST_QUIT_MAP, {Event::HUDIE});
  globalData.currentCopyId = -1;
  world.enterMap(FakeWorld::TOWN);
  EXPECT_FALSE(isShown("activityIcon19"));
  RecordingTab calendar(ModuleType::matter, PanelTab::matter);
  bus().addEventListener(GlobalEventType::scene_selectMatterItem, &Listener::recordNumber, &listener);
  // The icon and its time are tapped separately, because both have to react. The tab must open
  // before the event that selects item 2, and the panel is closed after each tap so that the next
  // one opens it anew.
  for (const char* part : {"activityIcon2/icon", "activityIcon2/txtTime"}) {
    tap(part);
    EXPECT_EQ(std::exchange(calls, ""), "tab 1002 event 2 ") << part;
    globalManager.uiPanelContainer->close();
  }
}

// An end of 86400 is midnight, and it arrives before the client knows the time. If it were turned
// into a fixed moment on arrival, it would be reckoned from the wrong clock; secondsLeft() must
// come out right once SYS_DATE has followed. `now` is read first, before the clock is cleared.
TEST_F(IconsTest, AnEventReportedBeforeTheServersTimeEndsAtTheRightTime) {
  auto now = static_cast<int>(serverTime());
  models::systemDateInfo->clearAllData();
  models::systemDateInfo->syncSystemDate(0);
  models::systemDateInfo->clearAllData();
  world.server.send(MessageType::WAR_TIME, {ActivityIconList::DATI, WarTime::running, 0, 86400});
  world.server.send(MessageType::SYS_DATE, {now});
  app().runFrames(2);
  EXPECT_EQ(models::activityIcons->getTemplate(ActivityIconList::DATI)->secondsLeft(), secondsToMidnight());
}

// This event sends its start and end as full server times: it began 300 seconds ago and ends in
// 300. Other parts of the client read the end from copyInfo, so a hidden icon must not keep the
// message from being stored.
TEST_F(IconsTest, TheTimeOfARaceIsStoredAlsoBelowTheLevelOfItsIcon) {
  selfInfo().level = 59;
  int end = static_cast<int>(serverTime()) + 300;
  world.server.send(MessageType::WAR_TIME, {ActivityIconList::LINGSHI_2, WarTime::running, end - 600, end});
  EXPECT_EQ(models::copyInfo->lingjingInfo.lJHuaTime, ServerTime{end});
  EXPECT_EQ(models::activityIcons->getTemplate(ActivityIconList::LINGSHI_2)->secondsLeft(), 300);
  EXPECT_FALSE(isShown("activityIcon28"));
}

// While a lesson runs, no window may open. Afterwards playerInfo_selfInfo opens the contest within
// 3 seconds, and the same event must not open it again on that day. `operators` is there to log a
// "tab 1055" if the running activities opened as well.
TEST_F(IconsTest, EachDailyWindowOpensOnceADay) {
  RecordingTab contests(ModuleType::open, PanelTab::open);
  RecordingTab operators(ModuleType::operateActive, PanelTab::operateActive);
  runAllActivities();
  globalData.openTime = serverTime() - 86400;
  TaskTemplateInfo lesson;
  lesson.taskId = 1;
  models::tutorialInfo->startLesson(lesson);
  bus().dispatch(GlobalEventType::playerInfo_selfInfo);
  runSeconds(3);
  EXPECT_EQ(calls, "") << "the window would cover what the lesson points at";
  models::tutorialInfo->finishLesson();
  for (auto opened : {"tab 1050 page 12 ", ""}) {  // nothing opens when the player is back after a lost connection
    bus().dispatch(GlobalEventType::playerInfo_selfInfo);
    runSeconds(3);
    EXPECT_EQ(std::exchange(calls, ""), opened);
    globalManager.uiPanelContainer->close();
  }
  // Moves the clock to the next day without a new playerInfo_selfInfo, so the window now waits for
  // a longer pause: nothing after 5 seconds, page 11 by 5 + 26 = 31.
  models::systemDateInfo->syncSystemDate(static_cast<int>(serverTime()) + 86400);
  for (auto opened : {"tab 1050 page 11 ", ""}) {  // after midnight, only the contest of the new day opens
    selfInfo().moneyInfo.dispatch(GlobalEventType::playerInfo_gold);
    runSeconds(5);
    EXPECT_EQ(calls, "") << "the player has just done something";
    runSeconds(26);
    EXPECT_EQ(std::exchange(calls, ""), opened);
    globalManager.uiPanelContainer->close();
  }
}

// The opening lies an hour ahead, so there is no first day of contests yet.
TEST_F(IconsTest, NoContestOpensBeforeTheServerDoes) {
  RecordingTab contests(ModuleType::open, PanelTab::open);
  globalData.openTime = serverTime() + 3600;
  runSeconds(5);
  EXPECT_EQ(calls, "");
}

// Thirty days after the opening, the contests are over and the running activities take their turn.
// First a monster close by holds the window back. The new map leaves it behind, but a pause has to
// follow: 15 seconds are too short, 15 + 20 = 35 are enough.
TEST_F(IconsTest, TheRunningActivitiesOpenWhenTheContestsAreOverAndNoEnemyIsNear) {
  constexpr int SNAKE = 1, SNAKE_KIND = 2003, VALLEY = 2006;
  RecordingTab operators(ModuleType::operateActive, PanelTab::operateActive);
  runAllActivities();
  globalData.openTime = serverTime() - 30 * 86400;
  world.addMonster(SNAKE, SNAKE_KIND, 100);
  runSeconds(5);
  EXPECT_EQ(calls, "");
  world.enterMap(VALLEY);
  runSeconds(15);
  EXPECT_EQ(calls, "") << "the player may only be catching breath";
  runSeconds(20);
  EXPECT_EQ(calls, "tab 1055 ");
}

// On auto-fight an ordinary monster nearby does not disturb the quiet, but a boss does, even one
// farther away on the map. The last message is sent directly instead of through enterMap(), so the
// client is still loading when it is asked.
TEST_F(IconsTest, NoWindowOpensByItselfNearABossOnAutoFightEither) {
  constexpr int SNAKE_KIND = 2003, DRAGON_KIND = 8004, ALTAR = 2101;
  selfOnMap()->stateInfo.setAfk();
  world.addMonster(1, SNAKE_KIND, 100);
  EXPECT_TRUE(isQuietMoment());
  world.addMonster(2, DRAGON_KIND, 100);
  EXPECT_FALSE(isQuietMoment());
  world.enterMap(ALTAR);
  EXPECT_FALSE(isQuietMoment()) << "the boss is farther away";
  world.server.send(MessageType::MAP_ENTER, {FakeWorld::TOWN, 900, 700});
  EXPECT_FALSE(isQuietMoment()) << "it would cover the loading screen";
}

TEST_F(IconsTest, NoWindowOpensByItselfNearAPlayerWhoCanBeAttacked) {
  constexpr int RIVAL = 8, VALLEY = 2006;
  world.enterMap(VALLEY);
  world.server.send(MessageType::MAP_USER_ADD, {{FakeWorld::playerRecord(RIVAL)}});
  EXPECT_TRUE(isQuietMoment());
  // Both heroes need the mode: the rival was already in view before, and the moment still counted
  // as quiet.
  for (int id : {FakeWorld::SELF, RIVAL}) sceneInfo().scenePlayerList.getPlayer(id)->figureInfo->pvpMode = PKmodeType::CLUB;
  EXPECT_FALSE(isQuietMoment());
}

// A finger resting on the screen holds the window back. Once the window has come up, a tap that
// lands on its close button right away must be ignored, because the player aimed at what was there
// before. The limit of 60 * 60 frames is one minute.
TEST_F(IconsTest, ADailyWindowIgnoresATouchThatWasMeantForSomethingElse) {
  RecordingTab contests(ModuleType::open, PanelTab::open);
  globalData.openTime = serverTime() - 86400;
  bus().dispatch(GlobalEventType::playerInfo_selfInfo);
  finger.press({480, 320});
  runSeconds(5);
  EXPECT_EQ(calls, "") << "the player is about to tap something";
  finger.lift();
  app().runUntil([] { return !calls.empty(); }, 60 * 60);
  finger.hasTapGuard = true;
  finger.tap(globalManager.uiPanelContainer->at<Widget>("closeBtn"));
  EXPECT_TRUE(globalManager.uiPanelContainer->getCurrentPanel());
}

// Each row checks the level named by the preview and, separately, riderBtn, which depends on
// stages[2] alone and not on the level. 领取 marks something to collect, 开启 something that opens. At
// level 45 nothing is left to announce, so tipIcon must be hidden.
TEST_F(IconsTest, ThePreviewNamesWhatComesNext) {
  struct Case {
    int level;
    std::array<int, 8> stages;
    std::string next;
  };
  for (auto& [level, stages, next] : {Case{1, {}, "5级领取"},
                                      {6, {0, 0, 1}, "10级领取"},
                                      {31, {0, 0, 0, 0, 0, 1}, "32级开启"},
                                      {33, {}, "35级开启"},
                                      {44, {0, 1, 1}, "45级开启"},
                                      {45, {}, ""}}) {
    selfInfo().setLevel(level);
    selfInfo().companionStages = stages;
    app().runFrames(2);
    EXPECT_EQ(isShown("tipIcon") ? text("txtTip") : "", next) << level;
    EXPECT_EQ(isShown("riderBtn"), stages[2] > 0) << level;
  }
  // The last row left the hero at level 45, where there is no tipIcon to tap.
  selfInfo().setLevel(33);
  tap("tipIcon");
  EXPECT_TRUE(isShown("bubble"));
  runSeconds(5);
  EXPECT_FALSE(isShown("bubble"));
}

// chore6 needs a count of 5: it is absent at 4 and appears with "（5次）" at 5. The tap on chore10 is
// compared by its beginning only, so the test does not depend on which monster is chosen.
TEST_F(IconsTest, ChoresFollowTheRedDotCountsAndOpenTheirPages) {
  bus().addEventListener(GlobalEventType::trigger_walkToMonster, &Listener::recordNumber, &listener);
  RecordingTab guild(ModuleType::league, PanelTab::league);
  selfInfo().uniteId = 1;
  selfInfo().vipLevel = 6;
  models::copyInfo->getCopyInfo(CopyId::EXPEDITION).setMission(0, 1);
  redDots().set(PopType::arenaFight, 4);
  redDots().set(PopType::leagueBoss, 2);
  EXPECT_TRUE(app().runUntil([&] { return has("chore11"); }));
  EXPECT_EQ(text("chore1/styleLabel"), "（1/2）");
  EXPECT_FALSE(isShown("chore6"));
  // The reference keeps the row alive, so that it can still be asked whether it was disposed.
  // Rebuilding the list for a number nobody sees would exchange the row under the player's finger.
  Ref<Widget> row(&widget("chore11"));
  redDots().set(PopType::leagueBoss, 1);  // the task tracker does not show this number
  app().runFrames(75);
  EXPECT_FALSE(row->isDisposed());
  tap("chore10/bg");
  EXPECT_TRUE(std::exchange(calls, "").starts_with("event "));
  tap("chore11/bg");
  EXPECT_EQ(calls, "tab 1030 page 4 ");
  redDots().set(PopType::arenaFight, 5);
  suppliedChores().supply(Chore::child, [] { return true; });
  EXPECT_TRUE(app().runUntil([&] { return has("chore13"); }));
  EXPECT_EQ(text("chore6/styleLabel"), "（5次）");
}

// A tap beside the list closes it and keeps both reminders. A tap on a reminder removes that one
// alone: the count falls from 2 to 1, and reminder12 is out of sight because the list has closed,
// not because it was used up.
TEST_F(IconsTest, ATappedReminderOpensItsWindowAndIsRemoved) {
  RecordingTab oath(ModuleType::oath, PanelTab::oath);
  bus().addEventListener(GlobalEventType::showTaoYuanPanel, &Listener::record, &listener);
  redDots().remind(Reminder::sign, true);
  redDots().remind(Reminder::taoYuanCopy, true);
  bus().dispatch(GlobalEventType::quickIcon_warmTips);
  finger.tap(Point{5, 5});
  EXPECT_FALSE(isShown("reminder12"));
  EXPECT_EQ(redDots().getShowCount(), 2);
  bus().dispatch(GlobalEventType::quickIcon_warmTips);
  tap("reminder22/bg");
  EXPECT_EQ(calls, "tab 1104 event ");  // the tab opens first, because the event opens a pop-up in front of it
  EXPECT_EQ(redDots().getShowCount(), 1);
  EXPECT_FALSE(isShown("reminder12"));
}

TEST(IconsPicture, Looks) {
  auto crowded = [] {
    FakeWorld world(60, FakeWorld::TOWN);
    layers().setCheckDisconnect(false);
    runAllActivities();
    globalData.combinedTime = serverTime() - 1;
    for (auto type : {PopType::copy1, PopType::sign, PopType::wash, PopType::newServerGift, PopType::boss}) redDots().set(type, 1);
    // The time type alternates with the id: 2 and 20 get 0, while 7, 15, 17 and 19 get 1, so the
    // picture holds both kinds.
    for (int id : {2, 7, 15, 17, 19, 20}) announce(world, id, WarTime::TimeType{id % 2}, 600);
    app().runFrames(61);
  };
  checkScreenPicture("icons", HUD, crowded);
  checkScreenPicture("icons_more", HUD, [&] {
    crowded();
    Finger().tap(layers().fixUIContainer->at<Widget>("moreIcon"));
  });
  checkScreenPicture("reminders", HUD, [] {
    // Starts at 1 and relies on childSkillFree being the last reminder.
    for (int row = 1; row <= static_cast<int>(Reminder::childSkillFree); ++row) redDots().remind(static_cast<Reminder>(row), true);
    bus().dispatch(GlobalEventType::quickIcon_warmTips);
  });
}
