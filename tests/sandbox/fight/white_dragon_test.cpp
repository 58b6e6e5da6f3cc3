/*
 * Fights the White Dragon through its stages and checks what it looks like to different heroes,
 * which advice or last words they read, and whether its moves can be survived. The hero is brought
 * to the boss first, then the health or quest state is set, and the clock lets the dragon act. In
 * the long fight the test plays the hero: it reads the marks on the ground, picks a free place and
 * goes there before the blow lands.
 */
#include "data/static/world/collect_template.h"
#include "data/static/world/monster_template.h"
#include "protocol/daily.h"
#include "sandbox/map/sight.h"
#include "sandbox/map/travel.h"
#include "tests/sandbox/game_tables_test.h"

namespace {

TEST_F(GameTablesTest, TheWhiteDragonSleepsOnlyForHeroesWhoHaveEndedItsWatch) {
  constexpr int DRAGON = 8004, QUEST = 36;
  FakePlayer ben{clock, "ben", "阿本"};
  // A finishing time other than zero marks the quest as done; Ben has no such entry and sees the
  // dragon awake.
  player.hero.quests[QUEST].finishedAtSeconds = 1;
  auto nameOfDragon = [&](FakePlayer& client) {
    goToBoss(client, DRAGON);
    auto& hero = *game.world.player(client.id);
    // The description depends on who looks, so one kind of dragon can show two templates.
    return allTemplates::monsterTemplateList->getTemplate(game.world.sight.describe(bossNear(hero), hero).templateId)->name;
  };
  EXPECT_EQ(nameOfDragon(anna), "沉睡的白龙王");
  EXPECT_EQ(nameOfDragon(ben), "白龙王");
}

TEST_F(GameTablesTest, WhoFallsToTheWhiteDragonReadsWhatHelpsInItsStage) {
  constexpr int DRAGON = 8004, LEAVE_RINGS = 720100, RUN_TO_DRAGON = 720105, RUN_TO_LAMP = 720106;
  for (auto [healthPercent, advice] : {std::pair{90, LEAVE_RINGS}, {60, RUN_TO_DRAGON}, {30, RUN_TO_LAMP}}) {
    goToBoss(anna, DRAGON);
    auto& dragon = bossNear(player);
    // Dividing first keeps the product small: 50,050 health at 60 percent gives 500 * 60 = 30,000.
    dragon.hp = dragon.powers.maxHP / 100 * healthPercent;
    strike(player, dragon);
    clock.advance(200);
    defeat(dragon, player);
    // The dragon must have let go of the hero before the next round sets another stage.
    clock.waitUntil([&] { return !dragon.targetId; });
    anna.send(MessageType::PLAYER_RELIVE, {PlayerRevivalRequest::atPoint});
    ASSERT_TRUE(anna.receiveMap());
    anna.dropMessages();
    EXPECT_EQ(anna.expect(MessageType::SCENE_WORD_SHOW, 2000).textId, advice);
  }
}

// Each blow takes a twentieth of the dragon's health, or much more. The hero always runs to where the ground is free.
TEST_F(GameTablesTest, TheWhiteDragonShowsEvenTheStrongestHeroAllItsMovesAndWhereToStand) {
  constexpr int DRAGON = 8004, LAMP = 1017, REFUGE_MARK = 9100, MARK = 9101, THUNDER = 9112, MIASMA = 9131, NIGHT = 9132;
  goToBoss(anna, DRAGON);
  auto& dragon = bossNear(player);
  player.powers.attack = dragon.powers.maxHP / 20;
  std::set<int> moves;
  std::vector<MapPoint> lamps;
  size_t hitCount = 0;
  // At most 600 steps of 100 ms, so a fight that does not end stops after a minute.
  for (int i = 0; i < 600 && dragon.isAlive(); ++i) {
    game.world.fight.strike({player, *sandbox::Fight::basicAttackOf(Career{1})}, {&dragon}, dragon.place);
    clock.advance(100);
    std::vector<MapPoint> marks, refuges{dragon.place};
    MapPoint sparedPlace;
    while (auto attack = anna.receive(MessageType::TARGET_ATTACK, 0)) {
      if (attack->skillId == MARK) marks.push_back({attack->x, attack->y});
      if (attack->skillId == REFUGE_MARK) sparedPlace = {attack->x, attack->y};
      // Ids up to MARK only announce where a blow will land; higher ones are the moves themselves,
      // whose targets are counted as hits.
      if (attack->skillId <= MARK) continue;
      moves.insert(attack->skillId);
      hitCount += attack->targets.size();
      game.world.travel.setPlace(player, dragon.place);
    }
    if (marks.empty()) continue;
    for (auto& [id, spot] : player.zone->spots)
      if (spot.row->templateId == LAMP) refuges.push_back(spot.place);
    // A spared place is the only refuge offered while it is shown, so the dragon's side and the
    // lamps no longer count.
    if (sparedPlace != MapPoint{}) refuges = {sparedPlace};
    auto isFree = [&](MapPoint place) {
      return std::ranges::none_of(marks, [&](MapPoint mark) { return sandbox::distance(mark, place) < 116; });
    };
    auto refuge = std::ranges::find_if(refuges, isFree);
    ASSERT_NE(refuge, refuges.end());
    for (auto& [id, spot] : player.zone->spots)
      EXPECT_TRUE(spot.respawnsAtMs || spot.place == sparedPlace || sandbox::distance(spot.place, sparedPlace) > 150)
          << "a tap would gather it";
    MapPoint mapSize = player.zone->ground->size();  // the screen shows 960 by 640 of it, with icons in the top right corner
    // The view follows the hero but stops at the map's edges. On a map 2000 wide with the hero at
    // 1000 it begins at 520, so a refuge at 1150 appears at 630.
    int x = refuge->x - std::clamp(player.place.x - 480, 0, mapSize.x - 960);
    int y = refuge->y - std::clamp(player.place.y - 320, 0, mapSize.y - 640);
    EXPECT_FALSE(x > 600 && y < 235) << x << "," << y;
    game.world.travel.setPlace(player, *refuge);
    // Lamps matter only once the miasma has been seen; the same one twice in a row fails the check
    // at the end.
    if (moves.contains(MIASMA)) lamps.push_back(*refuge);
  }
  EXPECT_FALSE(dragon.isAlive());
  EXPECT_EQ(std::ranges::adjacent_find(lamps), lamps.end()) << "each lamp shines only for one storm";
  EXPECT_EQ(moves, (std::set{THUNDER, MIASMA, NIGHT}));
  EXPECT_EQ(hitCount, 0u);
}

TEST_F(GameTablesTest, TheWhiteDragonFallsAsleepBeforeTheHeroWhoEndsItsWatch) {
  constexpr int DRAGON = 8004, QUEST = 36, LAST_WORDS = 720173;
  // One kill is left, so the first victory ends the quest and brings the last words; the second
  // round meets a finished quest.
  player.hero.quests[QUEST].remaining = {1};
  goToBoss(anna, DRAGON);
  for (bool isFirstTime : {true, false}) {
    auto& dragon = bossNear(player);
    clock.waitUntil([&] { return dragon.isAlive(); });
    anna.dropMessages();
    defeat(player, dragon);
    EXPECT_EQ(anna.expect(MessageType::SCENE_WORD_SHOW).textId == LAST_WORDS, isFirstTime);
    player.hero.quests[QUEST].finishedAtSeconds = 1;
  }
}

}  // namespace
