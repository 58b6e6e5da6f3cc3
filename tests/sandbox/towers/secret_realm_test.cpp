/*
 * Takes one hero through a four-floor dungeon whose second floor has no mission: refused entries,
 * rewards, then a paid sweep of the floors already won.
 */
#include "data/static/copies/copy_template.h"
#include "tests/sandbox/copies/small_dungeons_test.h"

namespace {

TEST_F(SandboxCopies, TheSecretRealmIsClimbedInOrderAndSweptUpToTheBestFloor) {
  constexpr int ID = CopyId::MIJING;
  constexpr int MISSING_FLOOR = 2, UNKNOWN_COPY = 404;
  std::vector<CopyMissionTemplateInfo> floors;
  for (int id : {1, MISSING_FLOOR, 3, 4})
    floors.push_back({.copyId = id == MISSING_FLOOR ? UNKNOWN_COPY : ID,
                      .missionId = id,
                      .mapId = SmallWorld::MEADOW,
                      .copper = 10,
                      .firstAwards = {{SmallWorld::POTION, 1}}});
  fill(*allTemplates::copyMissionTemplateList, floors);
  fill(*allTemplates::copyTemplateList, {{.copyId = ID, .dayTimes = 9, .maxLevel = 99, .cost = 30, .missions = {1, 2, 3, 4}}});
  auto& player = hero("anna");
  // Floor 4 is now the next to win, so floor 3 gives its repeat reward of 2 and floor 4 gives 3,
  // with the potion of firstAwards.
  copies.progress(player).nextMissionId[ID] = 4;
  for (int floor : {MISSING_FLOOR, 4}) EXPECT_FALSE(copies.enter(player, ID, floor));
  EXPECT_EQ(copies.rewardOf(player, *sandbox::missionAt(ID, 3)).size(), 2u);
  EXPECT_EQ(copies.rewardOf(player, *sandbox::missionAt(ID, 4)).size(), 3u) << "the first victory pays more";

  player.hero.gold = 15;
  player.hero.copper = 0;
  anna.send(MessageType::COPY_SD_ENTRUST, {ID});
  anna.expect(MessageType::COPY_SD_ENTRUST);
  EXPECT_EQ(player.hero.gold, 0);
  // Floors 1 and 3 pay 10 copper each and floor 2 has no mission here. Floor 4, refused above, is
  // open after this sweep.
  EXPECT_EQ(player.hero.copper, 20);
  EXPECT_TRUE(copies.enter(player, ID, 4));
}

}  // namespace
