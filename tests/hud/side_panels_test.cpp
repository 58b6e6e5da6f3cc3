// The guide to growing stronger and the list of who is near. No button opens them: they wait for their events.
#include "core/events/guide.h"
#include "core/events/hud.h"
#include "core/trigger_type.h"
#include "core/triggers.h"
#include "data/model/companions/companions.h"
#include "data/model/goods/baoshi_info.h"
#include "tests/hud/world_screen.h"

namespace {
void openGuide() { bus().dispatch(GlobalEventType::scene_showFightUpPanel); }
void openNearby() { bus().dispatch(GlobalEventType::scene_showNearPlayerPanel); }

void bringCompany(World& world) {
  constexpr int HERB = 1001;
  world.server.say(MessageType::MAP_USER_ADD, MapUserAdd{{World::player(8), World::player(9)}});
  world.server.say(MessageType::MAP_COLLECT_UPDATE,
                   MapCollectUpdate{{{.collectId = 1, .exists = true, .templateId = HERB, .place = {940, 700}}}});
}
}  // namespace

using SidePanels = HudTest;

TEST_F(SidePanels, TheGuideGradesEachPowerAndLeadsToIt) {
  struct Case {
    int level, power;
    const char *grade, *progress;
  };
  for (auto [level, power, grade, progress] : {Case{12, 0, "尚未入门", "0/1500"},
                                               {79, 599, "初窥门径", "599/1500"},
                                               {80, 600, "略有小成", "600/4000"},
                                               {300, 20000, "登峰造极", "2万/8000"}}) {
    selfInfo().level = level;
    models::companions->of(CompanionKind::rider).fight = power;
    openGuide();
    EXPECT_EQ(text("card2/gradeLabel"), grade);
    EXPECT_EQ(text("card2/powerLabel"), progress);
    tap("closeBtn");
  }
  openGuide();
  constexpr int OPENS_A_PANEL = 5;
  static int followed;
  triggers().add(OPENS_A_PANEL, [](auto& way) { followed = way.actionType; });
  tap("card2/goBtn");
  EXPECT_EQ(followed, TriggerEventType::riderPanel);
  EXPECT_FALSE(shown("card2"));
}

TEST_F(SidePanels, TheListFollowsWhoIsNearAndChoosesForTheFinger) {
  openNearby();
  EXPECT_TRUE(shown("noPlayerLabel") && shown("noCollectLabel")) << "the own player is no company";
  bringCompany(world);
  app().frames(40);
  EXPECT_FALSE(shown("noPlayerLabel") || shown("noCollectLabel"));
  sceneInfo().scenePlayerList.removePlayer(8);
  app().frames(40);
  tap("playerList/chooseBtn");
  ASSERT_TRUE(sceneInfo().getCurrentSelectObjInfo());
  EXPECT_EQ(sceneInfo().getCurrentSelectObjInfo()->getObjId(), 9);
  EXPECT_FALSE(shown("playerList"));

  openNearby();
  app().frames(5);
  tap("collectList/chooseBtn");
  EXPECT_TRUE(app().until([&] { return world.server.count(MessageType::MAP_COLLECT_START) > 0; }));
}

TEST(SidePanelPictures, AreLegible) {
  std::optional<World> world;
  screenPicture("fights_up", HUD, [&] {
    world.emplace(70);
    for (int kind : CompanionKind::ALL) models::companions->of(kind).fight = 500 * (7 - kind);
    models::baoshiInfo->fight = 123456;
    openGuide();
  });
  world.reset();
  screenPicture("near_players", HUD, [&] {
    world.emplace(70);
    bringCompany(*world);
    openNearby();
  });
}
