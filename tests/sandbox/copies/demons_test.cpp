// Dungeons against the kings of demons.
#include "data/static/copies/copy_template.h"
#include "protocol/world.h"
#include "sandbox/bag/bag.h"
#include "sandbox/copies/copies.h"
#include "sandbox/map/travel.h"
#include "tests/sandbox/copies/small_dungeons_test.h"
#include "tests/sandbox/game_tables_test.h"

namespace {

TEST_F(SandboxCopies, ADungeonWhoseTablesNameNoKingStaysEmpty) {
  constexpr int DIVING_KING = 20005, FOX_ILLUSIONS = 20006;
  std::vector<CopyTemplateInfo> rows;
  std::vector<CopyMissionTemplateInfo> missions;
  for (int id : {DIVING_KING, FOX_ILLUSIONS}) {
    // The entry in missions must match the missionId of the row below, or the dungeon would have
    // no mission. That row names no bossId, which is the case under test.
    rows.push_back({.copyId = id, .dayTimes = 1, .maxLevel = 99, .maxPlayer = 1, .copyTime = 600, .missions = {id}});
    missions.push_back({.copyId = id, .missionId = id, .mapId = SmallWorld::MEADOW, .needLevel = 1});
  }
  fill(*allTemplates::copyTemplateList, rows);
  fill(*allTemplates::copyMissionTemplateList, missions);
  for (int id : {DIVING_KING, FOX_ILLUSIONS}) {
    enterCopy(anna, id);
    clock.advance(2000);
    EXPECT_TRUE(copies.runOf(hero("anna")));
    quitCopy(anna);
  }
}

TEST_F(SandboxCopies, AKingWhoHasDivedComesBackToAHeroWhoWaits) {
  constexpr int DIVING_KING = 20005;
  fill(*allTemplates::copyTemplateList,
       {{.copyId = DIVING_KING, .dayTimes = 1, .maxLevel = 99, .maxPlayer = 1, .copyTime = 600, .missions = {DIVING_KING}}});
  fill(*allTemplates::copyMissionTemplateList,
       {{.copyId = DIVING_KING, .missionId = DIVING_KING, .mapId = SmallWorld::MEADOW, .needLevel = 1, .bossId = SmallWorld::HARE}});
  enterCopy(anna, DIVING_KING);
  clock.advance(2000);
  auto& player = hero("anna");
  // Looks up the last monster on every call instead of keeping a reference, so it still finds the
  // king if diving puts another entry in his place.
  auto king = [&]() -> auto& { return player.zone->monsters.rbegin()->second; };
  // Losing half of his health makes the king dive.
  king().hp /= 2;
  anna.dropMessages();
  clock.advance(2000);
  // The loop reads all waiting updates and keeps the last, so the client must end up with the
  // king's true maximum, whatever it was shown in between.
  int shownMaxHp = 0;
  while (auto shown = anna.receive(MessageType::MAP_MONSTER_INFO_UPDATE, 0)) shownMaxHp = shown->monsters[0].maxHP;
  EXPECT_EQ(shownMaxHp, king().powers.maxHP);
  EXPECT_FALSE(king().targetId);
  clock.waitUntil([&] { return king().targetId == player.id; });
  // The king has found the waiting hero, who now lies dead for 30 seconds. Three seconds after the
  // revival, the king must not have chosen him again.
  player.hp = 0;
  clock.advance(30'000);  // after which a client revives its hero
  player.hp = player.powers.maxHP;
  clock.advance(3000);
  EXPECT_FALSE(king().targetId) << "he does not fall upon a hero who has just revived";
}

TEST_F(GameTablesTest, ABrokenJarOfOilBurnsTheDemonsAroundIt) {
  constexpr int OIL_CAVE = 20003, JAR = 20023;
  player.level = 50;
  anna.send(MessageType::ENTER_COPY, {OIL_CAVE, 1});
  anna.receiveMap();
  clock.advance(3000);  // until the demons have come
  auto& monsters = player.zone->monsters;
  auto isJar = [](auto& entry) { return entry.second.row->monsterId == JAR; };
  auto& jar = std::ranges::find_if(monsters, isJar)->second;
  // Stops as soon as the jar breaks; the limit of 50 blows keeps the test from running for ever if
  // it does not. The jar is the only target, so any harm to the demons comes from the fire.
  for (int blow = 0; blow < 50 && jar.isAlive(); ++blow)
    game.world.fight.strike({player, *sandbox::Fight::basicAttackOf(Career{1})}, {&jar}, jar.place);
  clock.advance(1000);
  auto isUnhurt = [](auto& entry) { return entry.second.hp == entry.second.powers.maxHP; };
  // The broken jar still counts as a jar but is no longer at full health. With 4 jars, exactly 3
  // monsters may be unhurt, which means that every demon was burnt.
  EXPECT_EQ(std::ranges::count_if(monsters, isUnhurt), std::ranges::count_if(monsters, isJar) - 1) << "only the other jars are unhurt";
}

TEST_F(GameTablesTest, TheFoxKingHidesOnlyAfterHisBlowAndHisIllusionsAreWorthNothing) {
  constexpr int DUNGEON = 20006, FOX = 20006, ILLUSION = 20026;
  player.level = 62;
  ASSERT_TRUE(game.world.feature<sandbox::Copies>().enter(player, DUNGEON));
  ASSERT_TRUE(anna.receiveMap());
  // Finds the first living monster of a kind, or null. The search is repeated for each use because
  // the king is a different monster after he has hidden.
  auto find = [&](int kind) -> sandbox::Monster* {
    for (auto& [id, monster] : player.zone->monsters)
      if (monster.row->monsterId == kind && monster.isAlive()) return &monster;
    return nullptr;
  };
  defeat(player, *find(ILLUSION));
  // No item lies at or beyond the first box slot, so the defeated illusion has brought no loot.
  EXPECT_TRUE(player.hero.items.lower_bound(sandbox::Bag::FIRST_BOX_SLOT) == player.hero.items.end());
  player.hp = player.powers.maxHP = 1'000'000;  // so that the hero survives
  int64_t king = find(FOX)->id;
  strike(player, *find(FOX));
  ASSERT_TRUE(anna.receive(MessageType::TARGET_ATTACKED_WAITING, 5000));
  // The king is already winding up when his health is halved. He keeps his id for the next 1.9
  // seconds, in which his blow falls, and has a new one 3 seconds later, which shows that he has
  // hidden.
  find(FOX)->hp /= 2;
  clock.advance(1900, 100);
  EXPECT_EQ(find(FOX)->id, king);
  clock.advance(3000, 100);
  EXPECT_NE(find(FOX)->id, king);
  defeat(player, *find(FOX));
  // The illusions vanish together with their king.
  EXPECT_FALSE(find(ILLUSION));
}

TEST_F(GameTablesTest, AKingOfDemonsDoesNotStayAwayFromAHeroWhoWaits) {
  constexpr int BONE_RIDGE = 20002, ATTACK_BUTTON_RANGE = 600;
  auto& copies = game.world.feature<sandbox::Copies>();
  auto& run = *copies.openRun(BONE_RIDGE, 1);
  copies.join(run, player);
  anna.receiveMap();
  player.hp = player.powers.maxHP = 1'000'000;
  clock.advance(3000);
  // Starts a wave of the boss alone, so the test need not fight its way to him.
  copies.startWaves(run, {{{.monsterId = run.mission->bossId}}});
  clock.advance(3000);
  auto& king = bossNear(player);
  strike(player, king);
  MapPoint middle = run.zone.ground->middle();
  game.world.travel.relocate(player, {middle.x - 540, middle.y});
  // Makes sure that the king cannot reach the hero's surroundings by staying at home: he has to
  // leave it to come within 600.
  ASSERT_GT(sandbox::distance(king.home, player.place), ATTACK_BUTTON_RANGE);
  clock.advance(20'000);  // longer than monsters elsewhere hunt a hero who does not attack
  EXPECT_LT(sandbox::distance(king.place, player.place), ATTACK_BUTTON_RANGE);
}

TEST_F(GameTablesTest, TrainingDoesNotProlongAFightAgainstAKingOfDemonsWhoSuitsTheHeroAnyway) {
  constexpr int GOLDEN_SUMMIT = 20008;
  auto& copies = game.world.feature<sandbox::Copies>();
  auto& run = *copies.openRun(GOLDEN_SUMMIT, 1);
  copies.join(run, player);
  player.level = run.mission->needLevel;
  // Spawns the king for a hero with these powers and returns how many plain hits his health is
  // worth. The powers must be set before, as the king's health is fitted to them when he appears.
  auto countBlows = [&](int attack, int otherCombat) {
    player.powers = {.attack = attack, .otherCombat = otherCombat};
    return copies.spawn(run, {.monsterId = run.mission->bossId}, {})->hp / attack;
  };
  // Health has to grow in step with attack and ignore the other combat value. For example, 200,000
  // against 2000 and 300,000 against 3000 are both 100 blows.
  EXPECT_EQ(countBlows(2000, 0), countBlows(3000, 15'000));
}

}  // namespace
