/*
 * Follows monsters from the moment they pick a target through the chase, the place they take
 * beside it and the blows, until they let go, walk home and heal. The tests set places, paths and
 * targets on the live objects, let the simulated clock run so that the monsters act by themselves,
 * and then read their places or the messages to the clients. A monster's place and its walk are
 * set together, since both describe where it is. Bosses are ordinary table rows marked as bosses,
 * or the real ones of the game tables.
 */
#include "data/static/tasks/task_template.h"
#include "data/static/world/monster_template.h"
#include "protocol/items.h"
#include "sandbox/bag/bag.h"
#include "sandbox/fight/fight.h"
#include "sandbox/map/travel.h"
#include "sandbox/tasks/quests.h"
#include "sandbox/team/teams.h"
#include "tests/sandbox/game_tables_test.h"
#include "tests/sandbox/small_world_test.h"
#include "tests/support/strike.h"

namespace {

TEST_F(SmallWorldTest, MonstersStrikeBackAndADeadHeroCanRevive) {
  FakePlayer anna(clock, "anna", "安娜");
  game.world.players.at(anna.id)->hp = 5;
  anna.send(MessageType::JUMP_MAP, {MEADOW});
  ASSERT_TRUE(anna.receiveMap());
  anna.walk({{600, 600}});
  auto hares = anna.receive(MessageType::MAP_MONSTER_INFO_UPDATE);
  ASSERT_TRUE(hares);
  // Set once more just before the fight, so that a few bites are enough whatever happened to the
  // health on the way.
  game.world.players.at(anna.id)->hp = 5;
  auto& hare = hares->monsters[0];
  anna.walk({{hare.x, hare.y}});
  anna.send(MessageType::PLAYER_ATTACK, {hare.monsterId, HARE_TYPE, CUT, hare.x, hare.y});
  bool dead = false;
  // Ends with the blow that reports the hero dead, or when no blow arrives within five seconds,
  // which fails the check below.
  while (auto attack = anna.receive(MessageType::TARGET_ATTACK, 5000))
    if (attack->targets[0].id == anna.id && attack->targets[0].state & RoleState::dead) {
      dead = true;
      break;
    }
  ASSERT_TRUE(dead);
  game.world.give(*game.world.player(anna.id), {sandbox::experience(60)});  // a new level does not revive a dead hero
  EXPECT_EQ(anna.expect(MessageType::UPDATE_PLAYER_LEVEL).currentHP, 0);
  anna.send(MessageType::PLAYER_RELIVE, {PlayerRevivalRequest::inPlace});
  EXPECT_GT(anna.expect(MessageType::PLAYER_RELIVE).currentHP, 5);
  anna.dropMessages();
  game.world.players.at(anna.id)->hp = 5;
  anna.send(MessageType::GOODS_USE, {sandbox::Bag::FIRST_BAG_SLOT});
  // The item in the first bag slot restores 200, so 5 becomes 205.
  EXPECT_EQ(anna.expect(MessageType::TARGET_UPDATE_BLOOD).currentHP, 205);
}

TEST_F(SmallWorldTest, APackAttacksTogetherPiercesArmourAndItsUnhurtMonstersGoHome) {
  FakePlayer anna(clock, "anna", "安娜");
  anna.send(MessageType::USER_FLY, {MEADOW, 600, 600});
  ASSERT_TRUE(anna.receiveMap());
  auto& player = *game.world.player(anna.id);
  player.hp = player.powers.maxHP = 10000;
  // Such a defence would swallow the hare's whole attack; the check below still asks for more than
  // 20 of 10000 health to be lost.
  player.powers.defense = 100'000;
  auto& pack = player.zone->monsters;
  auto& hare = pack.begin()->second;
  hare.hp = hare.powers.maxHP = 1000;
  strikeUntilHurt(game.world.fight, player, hare, 1);
  // Counts the monsters that have the hero as their target; the signed result is compared with the
  // signed size of the pack.
  auto hunters = [&] { return std::ranges::count(pack, player.id, [](auto& each) { return each.second.targetId; }); };
  EXPECT_EQ(hunters(), std::ssize(pack));
  strikeUntilHurt(game.world.fight, hare, player, 0);
  EXPECT_LT(player.hp, 9980);
  // The whole pack was hunting after one hare was hurt. Now only that one may keep its target, and
  // the unhurt ones give up.
  game.world.fight.endFightUnlessHunted(player);
  EXPECT_EQ(hunters(), 1);
}

TEST_F(SmallWorldTest, APackSpreadsAroundItsTarget) {
  FakePlayer anna(clock, "anna", "安娜");
  anna.send(MessageType::USER_FLY, {MEADOW, 600, 600});
  ASSERT_TRUE(anna.receiveMap());
  auto& player = *game.world.player(anna.id);
  player.hp = player.powers.maxHP = 10000;
  auto& pack = player.zone->monsters;
  ASSERT_GT(pack.size(), 2u);
  // All hares start on one point with the same target, so only their own walking can part them.
  // The path is cut to that point, or an old walk could carry them elsewhere.
  for (auto& [id, hare] : pack) {
    hare.place = {400, 600};
    hare.walk.path = {hare.place};
    hare.targetId = anna.id;
  }
  clock.advance(6000);  // until they stand around the hero
  EXPECT_LT(player.hp, 10000);
  // Comparing only a smaller id with a larger one checks each pair once and never a hare with
  // itself, whose distance would be 0.
  for (auto& [id, one] : pack)
    for (auto& [otherId, other] : pack)
      if (id < otherId) EXPECT_GT(sandbox::distance(one.place, other.place), 40) << "no two monsters stand in one place";
}

TEST_F(SmallWorldTest, AMonsterLetsGoOfAHeroWhoStopsFightingAndHealsOnlyLater) {
  FakePlayer anna(clock, "anna", "安娜");
  anna.send(MessageType::USER_FLY, {MEADOW, 600, 600});
  ASSERT_TRUE(anna.receiveMap());
  auto& player = *game.world.player(anna.id);
  auto& hare = player.zone->monsters.begin()->second;
  hare.hp = hare.powers.maxHP = 1000;
  auto& cut = *sandbox::Fight::basicAttackOf(Career{1});
  auto petBites = [&] {
    game.world.fight.attackWithFollower(player, SceneObjType::pet, {}, cut, {hare.id, HARE_TYPE, CUT, hare.place.x, hare.place.y});
  };
  // At the end ten seconds have passed since the hero's last blow but only five since the pet's.
  // In an instance the pet's bite keeps the monster fighting; elsewhere only the hero's own blows
  // do.
  auto staysForThePet = [&](bool inCopy) {
    player.zone->isInstance = inCopy;
    strikeUntilHurt(game.world.fight, player, hare, 1);
    clock.advance(5000);
    petBites();
    clock.advance(5000);
    return hare.targetId == anna.id;
  };
  EXPECT_TRUE(staysForThePet(true));
  clock.advance(70000);  // until both have calmed down
  EXPECT_FALSE(staysForThePet(false));
  EXPECT_FALSE(player.state & RoleState::fighting) << "the pet stops fighting together with the hero";
  anna.dropMessages();
  petBites();  // the client sent this attack before it knew that the fight was over
  EXPECT_FALSE(anna.receive(MessageType::TARGET_ATTACK, 10000));
  // Still wounded after the wait above, the hare heals fully only some time later.
  EXPECT_LT(hare.hp, 1000);
  clock.waitUntil([&] { return hare.hp == 1000; });
}

TEST_F(SmallWorldTest, AMonsterWithoutAWayHomeIsPutThere) {
  FakePlayer anna(clock, "anna", "安娜");
  anna.send(MessageType::USER_FLY, {MEADOW, 1200, 600});
  ASSERT_TRUE(anna.receiveMap());
  auto& hare = game.world.player(anna.id)->zone->monsters.begin()->second;
  hare.place = {1100, 600};
  hare.walk.path = {hare.place};  // behind the wall
  // The hunt is ended directly. No path leads home from behind the wall, so the hare can get there
  // only by being moved.
  game.world.monsters.stopHunting(hare);
  clock.waitUntil([&] { return sandbox::distance(hare.place, hare.home) < 100; });
}

TEST_F(SmallWorldTest, ABossStandsBesideItsTarget) {
  FakePlayer anna(clock, "anna", "安娜");
  auto& player = *game.world.player(anna.id);
  // This is a copy, so marking it as a boss leaves the shared table as it was for other tests.
  auto row = *allTemplates::monsterTemplateList->getTemplate(HARE);
  row.isBoss = true;
  auto& boss = game.world.monsters.spawn(*player.zone, row, {500, 600});
  boss.powers.attack = 0;
  boss.targetId = anna.id;
  struct Case {
    const char* what;
    MapPoint hero, boss;
    // How far to the right of the hero the boss must end, at the hero's own height. A hero at 500
    // with 95 expects the boss at 595; with -95, at 405.
    int aside;
  };
  for (auto& [what, hero, from, aside] : {Case{"the hero walks up to it", {500, 600}, {510, 600}, 95},
                                          {"the hero is behind it", {500, 600}, {490, 700}, -95},
                                          {"the hero is before it", {500, 700}, {500, 600}, 95},
                                          {"it comes from above", {500, 600}, {500, 400}, 95},
                                          {"it comes from below", {500, 600}, {490, 800}, -95},
                                          {"the hero goes on while it comes", {500, 600}, {595, 680}, 95},
                                          {"a wall is there", {940, 600}, {950, 600}, -95},
                                          {"a wall begins there", {915, 600}, {925, 600}, -95}}) {
    player.place = hero;
    boss.place = from;
    // The former case's walk must not go on from the new starting place.
    boss.walk.path = {from};
    clock.advance(4000);  // until the boss stands
    EXPECT_EQ(boss.place, (MapPoint{hero.x + aside, hero.y})) << what;
  }
}

TEST_F(SmallWorldTest, ABossGoesOnStrikingWhenItCannotMakeRoomForACompanion) {
  // The boss stands 95 beside its target, and 980 - 95 = 885 is just where the companion stands.
  // The wall closes the other side, so no free place is left.
  constexpr MapPoint BEFORE_THE_WALL{980, 600}, IN_THE_OPEN{885, 600};
  FakePlayer anna(clock, "anna", "安娜"), ben(clock, "ben", "阿本");
  auto &player = *game.world.player(anna.id), &companion = *game.world.player(ben.id);
  auto row = *allTemplates::monsterTemplateList->getTemplate(HARE);
  row.isBoss = true;
  auto& boss = game.world.monsters.spawn(*player.zone, row, IN_THE_OPEN);
  boss.targetId = anna.id;
  player.hp = player.powers.maxHP = 10'000;
  player.place = BEFORE_THE_WALL;
  companion.place = IN_THE_OPEN;
  clock.advance(10'000);
  EXPECT_LT(player.hp, 10'000);
}

TEST_F(SmallWorldTest, ABossWaitsForAHeroWhoRunsToItAndStopsWhenItIsHeld) {
  FakePlayer anna(clock, "anna", "安娜");
  auto& player = *game.world.player(anna.id);
  auto row = *allTemplates::monsterTemplateList->getTemplate(HARE);
  row.isBoss = true;
  auto& boss = game.world.monsters.spawn(*player.zone, row, {600, 600});
  boss.powers.attack = 0;
  boss.targetId = anna.id;
  player.place = {200, 600};
  player.path = {player.place, {520, 600}};
  anna.dropMessages();
  clock.advance(2000);
  // The boss goes by the end of the hero's path, not by where he is now: 520 + 95 = 615. It walks
  // there once and then waits.
  EXPECT_EQ(boss.place, (MapPoint{615, 600}));
  EXPECT_TRUE(anna.receive(MessageType::MAP_MONSTER_MOVE));
  EXPECT_FALSE(anna.receive(MessageType::MAP_MONSTER_MOVE)) << "it stands at the right place already";

  // Without the path the hero stands short of 520, so the boss has to set out again.
  player.path.clear();
  EXPECT_FALSE(anna.expect(MessageType::MAP_MONSTER_MOVE).path.points.empty());
  clock.advance(100);
  game.world.monsters.holdStill(boss, 1000);
  // An empty path tells the client that the monster stopped on its way.
  EXPECT_TRUE(anna.expect(MessageType::MAP_MONSTER_MOVE).path.points.empty());
}

TEST_F(GameTablesTest, ABossMakesRoomForACompanionButNotAgainWhenHeFollows) {
  constexpr int BOAR_KING = 2005, FOLLOWING_DISTANCE = 67;  // where the client ends a walk to a target
  FakePlayer ben{clock, "ben", "阿本"};
  for (auto* client : {&anna, &ben}) goToBoss(*client, BOAR_KING);
  auto& boss = bossNear(player);
  auto placeOfBossAfter = [&](MapPoint placeOfBen) {
    // Ben is placed first, then the blow draws the boss to the hero, and four seconds give it time
    // to settle.
    game.world.travel.setPlace(*game.world.player(ben.id), placeOfBen);
    strike(player, boss);
    clock.advance(4000);
    return boss.place;
  };
  // Ben first stands where he arrived and then exactly where the boss settled, which makes it step
  // aside by more than 100.
  MapPoint first = placeOfBossAfter(ben.place), second = placeOfBossAfter(first);
  EXPECT_GT(sandbox::distance(first, second), 100);
  // Now Ben comes only as close as the client's walk ends, 67 beside the boss. If that made it
  // move too, it would flee from a follower forever.
  EXPECT_EQ(placeOfBossAfter({second.x + FOLLOWING_DISTANCE, second.y}), second);
}

TEST_F(GameTablesTest, WhoIsFelledBesideATeamMateStillGetsTheKill) {
  constexpr int QUEST = 26, KING = 6004;
  FakePlayer ben{clock, "ben", "阿本"};
  auto& mate = *game.world.player(ben.id);
  game.world.feature<sandbox::Teams>().unite(anna.id, ben.id);
  game.world.quests.start(player, *allTemplates::taskTemplateList->getTemplate(QUEST));
  for (auto* client : {&anna, &ben}) goToBoss(*client, KING);
  auto& king = bossNear(player);
  // The team mate strikes first so that the king has someone to fight after felling the hero;
  // otherwise the fight could end before the kill.
  strike(mate, king);
  clock.advance(1000);  // until the king fights him
  defeat(king, player);
  anna.dropMessages();
  anna.send(MessageType::PLAYER_RELIVE, {PlayerRevivalRequest::atPoint});
  ASSERT_TRUE(anna.receiveMap());
  defeat(mate, king);
  // Zero kills remain although the hero was revived elsewhere and the mate struck the last blow.
  EXPECT_EQ(player.hero.quests.at(QUEST).remaining, std::vector<int64_t>{0});
}

}  // namespace
