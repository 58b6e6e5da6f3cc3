/*
 * Plays the server for three climbing modes and checks what their pages request and display.
 * Progress arrives as full mission ids, a mode's base plus a number, and feeds pages that showPage
 * places straight into the panel container. Most tests send progress, tap, then take the request
 * that results; others let time run to see when a dungeon is left. The last test compares whole
 * screens with stored pictures and fills the models itself.
 */
#include "core/global_manager.h"
#include "core/texts.h"
#include "data/model/copies/copy_info.h"
#include "data/static/copies/copy_id.h"
#include "data/static/copies/sweep_cost.h"
#include "features/towers/install.h"
#include "features/towers/purgatory_page.h"
#include "features/towers/secret_realm_page.h"
#include "features/towers/tribulation_page.h"
#include "features/towers/tribulation_panels.h"
#include "tests/hud/fake_world.h"
#include "ui/kit/windows/container_manager.h"
#include "ui/kit/windows/panel_slot.h"

namespace {
constexpr int TRIBULATION = 11000, REALM = 12000, TOWER = 13000;  // the id of a mission is one of these plus its number

template <class Page>
void showPage() {
  inMiddleOf (&ContainerManager::panelContainer)(*make<Page>());
}
}  // namespace

struct TowersTest : ScreenTest {
  // Must stay declared before server: members are initialised in this order, and the reference is
  // bound to a part of world.
  FakeWorld world{60};
  FakeServer& server = world.server;
  TowersTest() : ScreenTest({installNet, installWorld, installHud, installTowers}) {}
  // Both best and today are full ids such as 13041, not bare mission numbers.
  void sendProgress(int copyId, int best, int today) { server.send(MessageType::COPY_MAXMISSION, {copyId, best, today}); }
};

TEST_F(TowersTest, ClaimedChestsOfThePurgatoryMakeRoomForTheNextOnes) {
  showPage<SceneTryCopyLYPanel>();
  sendProgress(CopyId::LIANYU, TOWER + 41, TOWER + 41);
  // The mask 0b11 has the bits of the first two chests set, which moves the row on: its first
  // label then reads floor 20.
  server.send(MessageType::COPY_MISSION_AWARD_LIST, {CopyId::LIANYU, 0b11, 3});
  EXPECT_EQ(text("boxLabel0"), "20层");
  EXPECT_EQ(text("resetLabel"), "1次");
  EXPECT_EQ(widget("progressBar").percent(), 60);
  tap("img_box1");
  // The request carries a bare mission number, without the base 13000.
  EXPECT_EQ(server.takeRequest(MessageType::COPY_MISSION_AWARD_GET)->missionNumber, 31);
  tap("img_box3");  // a chest that the player has not reached
  EXPECT_EQ(server.takeRequestCount(MessageType::COPY_MISSION_AWARD_GET), 0);
}

TEST_F(TowersTest, TheTowerCanBeResetBeforeAFloorIsBeaten) {
  showPage<SceneTryCopyLYPanel>();
  // No progress was sent before this, so the page has to offer the reset without any record of a
  // floor.
  server.send(MessageType::COPY_MISSION_AWARD_LIST, {CopyId::LIANYU, 0, 1});
  tap("resetBtn");
  tap("nomalBtn1");
  EXPECT_EQ(server.takeRequestCount(MessageType::COPY_MISSION_RESET), 1);
}

TEST_F(TowersTest, ThePromptToLeaveClosesIfFurtherMonstersAppear) {
  server.send(MessageType::ENTER_COPY, {{CopyId::LIANYU, 1, TOWER + 150}});
  world.enterMap(FakeWorld::FIELD);
  server.send(MessageType::COPY_MJ_INFO, {150, 150});
  server.send(MessageType::COPY_MONSTER_COUNT, {0, 3});
  // Monsters are back, so the pending departure must be dropped; the six seconds that follow would
  // otherwise bring a QUIT_COPY.
  server.send(MessageType::COPY_MONSTER_COUNT, {3, 3});
  runSeconds(6);
  EXPECT_EQ(server.takeRequestCount(MessageType::QUIT_COPY), 0);
  server.send(MessageType::COPY_MONSTER_COUNT, {0, 3});
  // A repeated count of zero must not start a second departure: exactly one request is expected.
  server.send(MessageType::COPY_MONSTER_COUNT, {0, 3});
  runSeconds(6);
  EXPECT_EQ(server.takeRequestCount(MessageType::QUIT_COPY), 1);
}

TEST_F(TowersTest, TheTribulationSweepsTheLastMissionThatWasWon) {
  constexpr int MISSION_COUNT = 18;
  for (auto [level, won] : {std::pair{35, 3}, {60, 9}, {60, MISSION_COUNT}}) {  // mission 4 needs level 36
    selfInfo().level = level;
    // The progress names the mission after the last one won: with won = 9 the server sends 11010
    // and the sweep must ask for 11009. With won = 18 the id 11019 lies one past the final
    // mission.
    sendProgress(CopyId::DUJIE, TRIBULATION + won + 1, 0);
    showPage<SceneTryCopyDujiePanel>();
    // Turning back a chapter must not change which mission is swept.
    tap("prevBtn");
    tap("sweepBtn");
    EXPECT_EQ(server.takeRequest(MessageType::COPY_SD_START)->missionId, TRIBULATION + won);
    // Closes the page so that the next round finds only the widgets of its own page.
    layers().closeAllWindows();
  }
}

TEST_F(TowersTest, TheTribulationFightsTheNextMissionAndSweepsTheOneBefore) {
  sendProgress(CopyId::DUJIE, TRIBULATION + 12, 0);
  showPage<SceneTryCopyDujiePanel>();
  tap("fightBtn");
  EXPECT_EQ(server.takeRequest(MessageType::ENTER_COPY)->choice, 12);
  tap("sweepBtn");
  EXPECT_EQ(server.takeRequest(MessageType::COPY_SD_START)->missionId, TRIBULATION + 11);
  server.send(MessageType::COPY_SD_START, {CopyId::DUJIE, 1});
  // The server's answer that a sweep is running locks the button.
  EXPECT_FALSE(widget("sweepBtn").touchable());
  tap("item_panel1");  // a mission that was already passed
  EXPECT_FALSE(widget("fightBtn").touchable());
}

TEST_F(TowersTest, ALongSwipeTurnsTheChapterOfTheTribulation) {
  sendProgress(CopyId::DUJIE, TRIBULATION + 12, 0);
  showPage<SceneTryCopyDujiePanel>();
  // A frame has to run before the position of the item is read for the drag.
  app().runFrames(1);
  Point from = widget("item_panel4").windowRect().centre();
  // The limit for turning lies between these two distances: 140 stays on chapter 2, while 160 to
  // the right goes back to chapter 1.
  for (auto [way, chapter] : {std::pair{140.f, 2}, {160.f, 1}}) {
    finger.drag(from, from + Point{way, 0});
    app().runFrames(12);
    EXPECT_EQ(text("titleLabel"), texts("SceneTryCopyDujiePanel.text5", chapter));
  }
}

TEST_F(TowersTest, APassedTribulationIsLeftAfterTenSeconds) {
  PanelSlot<CopyDJCompletePanel>().open();
  // One second more than the countdown, so the request does not hang on the exact frame.
  runSeconds(11);
  EXPECT_EQ(server.takeRequestCount(MessageType::QUIT_COPY), 1);
  EXPECT_FALSE(has("quitBtn"));
}

TEST_F(TowersTest, TheSecretRealmIsClimbedInOrder) {
  EXPECT_EQ(secretRealmSweepCost(7, 54), 64);
  sendProgress(CopyId::MIJING, REALM + 5, REALM + 3);
  showPage<SceneTryCopyMJPanel>();
  app().runFrames(20);
  tap("enterBtn");
  // Entry follows today's progress, 3, and not the best one, 5.
  EXPECT_EQ(server.takeRequest(MessageType::ENTER_COPY)->choice, 3);
  // Today has now caught up with the best mission: entering sends nothing, and there is nothing
  // left to sweep.
  sendProgress(CopyId::MIJING, REALM + 5, REALM + 5);
  tap("enterBtn");
  EXPECT_EQ(server.takeRequestCount(MessageType::ENTER_COPY), 0);
  EXPECT_FALSE(widget("sweepBtn").touchable());
}

TEST(TowersPicture, PagesWithoutATabInTheHub) {
  auto checkPicture = [](const std::string& name, std::function<void()> open) {
    checkScreenPicture(name, {}, [&] {
      // No fixture is at work here, so tables, level and missions are prepared inside the callback
      // before the page is made.
      loadTables();
      selfInfo().level = 40;
      models::copyInfo->setMissions({CopyId::DUJIE, TRIBULATION + 4, 0});
      models::copyInfo->setMissions({CopyId::MIJING, REALM + 3, REALM + 2});
      open();
    });
  };
  checkPicture("tribulation", showPage<SceneTryCopyDujiePanel>);
  checkPicture("secret_realm", showPage<SceneTryCopyMJPanel>);
  checkPicture("tribulation_passed", [] {
    PanelSlot<CopyDJCompletePanel>().open();
    onLayer(&ContainerManager::fixUIContainer, {0, 400})(*make<CopyMJFollowPanel>());
    onLayer(&ContainerManager::fixUIContainer, {0, 300})(*make<CopyDJFollowPanel>());
  });
}
