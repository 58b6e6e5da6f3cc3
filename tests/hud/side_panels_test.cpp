// The panel that shows how to gain combat power, and the list of players and objects nearby.
#include "core/events/guide.h"
#include "core/events/hud.h"
#include "core/texts.h"
#include "core/trigger_type.h"
#include "core/triggers.h"
#include "data/model/companions/companions.h"
#include "data/model/goods/baoshi_info.h"
#include "data/model/people/team_data.h"
#include "tests/hud/fake_world.h"

namespace {
void openGuide() { bus().dispatch(GlobalEventType::scene_showFightUpPanel); }
void openNearby() { bus().dispatch(GlobalEventType::scene_showNearPlayerPanel); }

// Puts players 8 and 9 and one herb near the hero, by the same kind of messages a server would
// send.
void addNeighbours(FakeWorld& world) {
  constexpr int HERB = 1001;
  world.server.send(MessageType::MAP_USER_ADD, {{FakeWorld::playerRecord(8), FakeWorld::playerRecord(9)}});
  world.server.send(MessageType::MAP_COLLECT_UPDATE, {{{.collectId = 1, .exists = true, .templateId = HERB, .place = {940, 700}}}});
}
}  // namespace

using SidePanels = HudTest;

TEST_F(SidePanels, TheGuideGradesEachPowerAndLeadsToIt) {
  struct Case {
    int level, power;
    const char *grade, *progress;
  };
  // The target after the slash depends on the level: 1500 at 79, but 4000 at 80. The grade follows
  // the power rather than the share of the target, as 599 and 600 show. A locked feature has no
  // progress, and a power beyond the target is not cut off: 20000 appears as 2万/8000.
  for (auto [level, power, grade, progress] : {Case{12, 0, "32级开启", ""},
                                               {40, 767, "略有小成", "767/768"},
                                               {79, 599, "初窥门径", "599/1500"},
                                               {80, 600, "略有小成", "600/4000"},
                                               {300, 20000, "登峰造极", "2万/8000"}}) {
    selfInfo().level = level;
    models::companions->of(CompanionKind::rider).fight = power;
    openGuide();
    EXPECT_EQ(text("card2/gradeLabel"), grade);
    EXPECT_EQ(text("card2/powerLabel"), progress);
    // Closed in each round, so that the guide is opened anew with the next values.
    tap("closeBtn");
  }
  openGuide();
  // Static, so that the handler needs no capture and the variable still exists if the handler is
  // called after the test.
  static int followed;
  triggers().setHandler(TriggerEventType::popup, [](auto& way) { followed = way.actionType; });
  tap("card2/goBtn");
  EXPECT_EQ(followed, TriggerEventType::riderPanel);
  EXPECT_FALSE(isShown("card2"));
}

TEST_F(SidePanels, TheListShowsWhatIsNearAndATapSelectsIt) {
  openNearby();
  EXPECT_TRUE(isShown("noPlayerLabel")) << "the local player is not listed";
  EXPECT_TRUE(isShown("noCollectLabel"));
  addNeighbours(world);
  // The open list takes up new neighbours after some frames, not at once.
  EXPECT_TRUE(app().runUntil([&] { return !isShown("noPlayerLabel"); }));
  EXPECT_FALSE(isShown("noCollectLabel"));
  // With player 8 gone, the first row belongs to player 9, whom the tap must select.
  sceneInfo().scenePlayerList.removePlayer(8);
  app().runFrames(40);
  tap("playerList/chooseBtn");
  ASSERT_TRUE(sceneInfo().getCurrentSelectObjInfo());
  EXPECT_EQ(sceneInfo().getCurrentSelectObjInfo()->getObjId(), 9);
  EXPECT_FALSE(isShown("playerList"));

  openNearby();
  app().runFrames(5);
  tap("collectList/chooseBtn");
  // The request to gather may come some time after the tap, so this waits for it instead of
  // checking at once.
  EXPECT_TRUE(app().runUntil([&] { return world.server.takeRequestCount(MessageType::MAP_COLLECT_START) > 0; }));
}

TEST_F(SidePanels, PlayersNearbyCanBeInvitedAndTheTeamCanBeLeft) {
  tap("mapBtn");
  tap("nearBtn");
  EXPECT_FALSE(isShown("worldMap"));
  EXPECT_FALSE(isShown("leaveBtn"));
  // Nobody is near yet, so the tap must send nothing.
  tap("inviteBtn");
  EXPECT_EQ(world.server.takeRequestCount(MessageType::TEAM_INVITE), 0);
  addNeighbours(world);
  app().runFrames(40);
  tap("inviteBtn");
  // A single tap invites both neighbours, with one request for each.
  EXPECT_EQ(world.server.takeRequestCount(MessageType::TEAM_INVITE), 2);
  world.server.send(MessageType::TEAM_UPDATE,
                    {.teamId = 1, .leaderId = FakeWorld::SELF, .members = {{.userId = 8, .nick = "青禾"}, {.userId = 9, .nick = "小明"}}});
  EXPECT_EQ(text("teamLabel"), texts("NearPlayerPanel.team", "青禾、小明"));
  // Both neighbours are in the team by now, so nobody is left to invite.
  tap("inviteBtn");
  EXPECT_EQ(world.server.takeRequestCount(MessageType::TEAM_INVITE), 0);
  tap("leaveBtn");
  // Confirms the question that leaveBtn opens.
  tap("nomalBtn1");
  EXPECT_EQ(world.server.takeRequestCount(MessageType::TEAM_QUIT), 1);
}

TEST(SidePanelPictures, AreLegible) {
  // The worlds are built inside the callbacks, once checkScreenPicture has prepared the screen.
  // The variable lives outside so that a world still exists when the picture is taken.
  std::optional<FakeWorld> world;
  checkScreenPicture("fights_up", HUD, [&] {
    world.emplace(70);
    // Gives each kind a different power; kind 2, for example, gets 2500.
    for (auto kind : CompanionKind::ALL) models::companions->of(kind).fight = 500 * (7 - kind);
    models::baoshiInfo->fight = 123456;
    openGuide();
  });
  // The first world must be gone before the screen for the second picture is prepared.
  world.reset();
  checkScreenPicture("near_players", HUD, [&] {
    world.emplace(70);
    addNeighbours(*world);
    models::teamData->apply(
        TeamUpdate{.teamId = 1,
                   .members = {{.userId = 8, .nick = "踏雪寻梅"}, {.userId = 9, .nick = "醉卧沙场"}, {.userId = 10, .nick = "铁马冰河"}}});
    openNearby();
  });
}
