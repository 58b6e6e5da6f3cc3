#include "core/global_manager.h"
#include "core/texts.h"
#include "data/model/copies/copy_info.h"
#include "data/static/copies/copy_id.h"
#include "data/static/copies/sweep_cost.h"
#include "features/towers/install.h"
#include "features/towers/purgatory_page.h"
#include "features/towers/secret_realm_page.h"
#include "features/towers/trial_page.h"
#include "features/towers/trial_panels.h"
#include "tests/hud/world_screen.h"
#include "ui/kit/windows/container_manager.h"
#include "ui/kit/windows/panel_slot.h"

namespace {
constexpr int TRIAL = 11000, REALM = 12000, TOWER = 13000;  // the id of a mission is one of these plus its number

template <class Page>
void showPage() {
  inMiddleOf (&ContainerManager::panelContainer)(*make<Page>());
}
}  // namespace

struct TowersTest : ScreenTest {
  World world{60};
  ServerEnd& server = world.server;
  TowersTest() : ScreenTest({installNet, installWorld, installHud, installTowers}) {}
  bool there(std::string_view path) { return ScreenTest::scene().find(path); }
  void reached(int copyId, int best, int today) { server.say(MessageType::COPY_MAXMISSION, CopyMaxmission{copyId, best, today}); }
};

TEST_F(TowersTest, ClaimedChestsOfThePurgatoryMakeRoomForTheNextOnes) {
  showPage<SceneTryCopyLYPanel>();
  reached(CopyId::LIANYU, TOWER + 41, TOWER + 41);
  server.say(MessageType::COPY_MISSION_AWARD_LIST, CopyMissionAwardList{CopyId::LIANYU, 0b11, 3});
  EXPECT_EQ(text("boxLabel0") + text("resetLabel"), "20层1次");
  EXPECT_EQ(widget("progressBar").percent(), 60);
  tap("img_box1");
  EXPECT_EQ(server.heard<CopyMissionAwardGetRequest>(MessageType::COPY_MISSION_AWARD_GET)->mission, 31);
  tap("img_box3");  // a chest that the player has not reached
  EXPECT_EQ(server.count(MessageType::COPY_MISSION_AWARD_GET), 0);
}

TEST_F(TowersTest, TheTowerCanBeResetBeforeAFloorIsBeaten) {
  showPage<SceneTryCopyLYPanel>();
  server.say(MessageType::COPY_MISSION_AWARD_LIST, CopyMissionAwardList{CopyId::LIANYU, 0, 1});
  tap("resetBtn");
  tap("nomalBtn1");
  EXPECT_EQ(server.count(MessageType::COPY_MISSION_RESET), 1);
}

TEST_F(TowersTest, ThePromptToLeaveClosesIfFurtherMonstersAppear) {
  server.say(MessageType::ENTER_COPY, EnterCopy{{CopyId::LIANYU, 1, TOWER + 150}});
  world.enter(World::FIELD);
  server.say(MessageType::COPY_MJ_INFO, CopyMjInfo{150, 150});
  for (int late : {3, 0}) {
    server.say(MessageType::COPY_MONSTER_COUNT, CopyMonsterCount{0, 3});
    server.say(MessageType::COPY_MONSTER_COUNT, CopyMonsterCount{late, 3});
    app().frames(6 * 60);
    EXPECT_EQ(server.count(MessageType::QUIT_COPY), late ? 0 : 1);
  }
}

TEST_F(TowersTest, TheTrialFightsTheNextMissionAndSweepsTheOneBefore) {
  reached(CopyId::DUJIE, TRIAL + 12, 0);
  showPage<SceneTryCopyDujiePanel>();
  tap("fightBtn");
  EXPECT_EQ(server.heard<EnterCopyRequest>(MessageType::ENTER_COPY)->mission, 12);
  tap("sweepBtn");
  EXPECT_EQ(server.heard<CopySdStartRequest>(MessageType::COPY_SD_START)->missionId, TRIAL + 11);
  server.say(MessageType::COPY_SD_START, CopySdStart{CopyId::DUJIE, 1});
  EXPECT_FALSE(widget("sweepBtn").touchable());
  tap("item_panel1");  // a mission that was already passed
  EXPECT_FALSE(widget("fightBtn").touchable());
}

TEST_F(TowersTest, ALongSwipeTurnsTheChapterOfTheTrial) {
  reached(CopyId::DUJIE, TRIAL + 12, 0);
  showPage<SceneTryCopyDujiePanel>();
  app().frames(1);
  Point from = widget("item_panel4").windowRect().centre();
  for (auto [way, chapter] : {std::pair{140.f, 2}, {160.f, 1}}) {
    finger.drag(from, from + Point{way, 0});
    app().frames(12);
    EXPECT_EQ(text("titleLabel"), texts("SceneTryCopyDujiePanel.text5", chapter));
  }
}

TEST_F(TowersTest, APassedTrialIsLeftAfterTenSeconds) {
  PanelSlot<CopyDJCompletePanel>().open();
  app().frames(11 * 60);
  EXPECT_EQ(server.count(MessageType::QUIT_COPY), 1);
  EXPECT_FALSE(there("quitBtn"));
}

TEST_F(TowersTest, TheSecretRealmIsClimbedInOrder) {
  EXPECT_EQ(secretRealmSweepCost(7, 54), 64);
  reached(CopyId::MIJING, REALM + 5, REALM + 3);
  showPage<SceneTryCopyMJPanel>();
  app().frames(20);
  tap("enterBtn");
  EXPECT_EQ(server.heard<EnterCopyRequest>(MessageType::ENTER_COPY)->mission, 3);
  reached(CopyId::MIJING, REALM + 5, REALM + 5);
  tap("enterBtn");
  EXPECT_EQ(server.count(MessageType::ENTER_COPY), 0);
  EXPECT_FALSE(widget("sweepBtn").touchable());
}

TEST(TowersPicture, PagesWithoutATabInTheHub) {
  auto shoot = [](const std::string& name, std::function<void()> open) {
    screenPicture(name, {}, [&] {
      loadTables();
      selfInfo().level = 40;
      models::copyInfo->setMissions({CopyId::DUJIE, TRIAL + 4, 0});
      models::copyInfo->setMissions({CopyId::MIJING, REALM + 3, REALM + 2});
      open();
    });
  };
  shoot("trial", showPage<SceneTryCopyDujiePanel>);
  shoot("secret_realm", showPage<SceneTryCopyMJPanel>);
  shoot("trial_passed", [] {
    PanelSlot<CopyDJCompletePanel>().open();
    onLayer(&ContainerManager::fixUIContainer, {0, 400})(*make<CopyMJFollowPanel>());
    onLayer(&ContainerManager::fixUIContainer, {0, 300})(*make<CopyDJFollowPanel>());
  });
}
