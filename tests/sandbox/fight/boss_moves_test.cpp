// What bosses do in a fight, and what they leave behind.
#include "protocol/behavior_type.h"
#include "protocol/daily.h"
#include "sandbox/copies/dungeon_bots.h"
#include "sandbox/fight/fight.h"
#include "sandbox/fight/monsters.h"
#include "sandbox/map/travel.h"
#include "tests/sandbox/game_tables_test.h"
#include "tests/sandbox/small_world_test.h"
#include "tests/support/strike.h"

namespace {

// Fills the monster table with a king and a helper. Only the king gets a map and a place, so it is
// the sole monster until it calls helpers, and tests find it with `monsters.begin()`. Tests call
// this before they open the meadow.
void putKingOnMeadow(int kingId = 7004) {
  constexpr int HELPER = 7003;
  MonsterTemplateInfo king, helper;
  king.monsterId = kingId;
  king.isBoss = true;
  king.totalHp = 1'000'000;
  king.level = 60;
  king.sceneId = SmallWorld::MEADOW;
  king.places = {{600, 600}};
  helper.monsterId = HELPER;
  fill(*allTemplates::monsterTemplateList, {king, helper});
}

TEST_F(SmallWorldTest, ABossAndItsHelpersTurnToTheHeroWhoGoesOnFighting) {
  putKingOnMeadow();
  FakePlayer anna(clock, "anna", "安娜"), ben(clock, "ben", "阿本");
  for (auto* one : {&anna, &ben}) {
    one->send(MessageType::USER_FLY, {MEADOW, 600, 600});
    ASSERT_TRUE(one->receiveMap());
    auto& player = *game.world.player(one->id);
    player.hp = player.powers.maxHP = 1'000'000;
  }
  auto& monsters = game.world.openZone(MEADOW)->monsters;
  auto& boss = monsters.begin()->second;
  // At 70 % of its health, the boss is far enough into the fight to call its helpers.
  boss.hp = 700'000;
  boss.powers.maxHP = 1'000'000;
  auto strikes = [&](const FakePlayer& one) {
    game.world.fight.strike({*game.world.player(one.id), *sandbox::Fight::basicAttackOf(Career{1})}, {&boss}, boss.place);
    clock.advance(1000);
  };
  // Counts the monsters that have this hero as their target; 3 are the boss and two helpers.
  auto hunters = [&](const FakePlayer& one) {
    return std::ranges::count(monsters, one.id, [](auto& each) { return each.second.targetId; });
  };
  strikes(anna);
  strikes(ben);
  // A single blow by ben does not turn them away from anna; the eight that follow do.
  EXPECT_EQ(hunters(anna), 3);
  // The highest id so far. It would change if the boss called more helpers.
  int last = monsters.rbegin()->first;
  for (int i = 0; i < 8; ++i) strikes(ben);
  EXPECT_EQ(hunters(ben), 3);
  // Keeps anna in the fight, so that the monsters have somebody to turn to when ben falls.
  strikes(anna);
  clock.advance(3000);  // anna steps out of a ring
  game.world.player(ben.id)->hp = 1;
  clock.waitUntil([&] { return !game.world.player(ben.id)->isAlive(); });  // struck by one of them, which then stands still for a moment
  clock.advance(100);
  EXPECT_EQ(hunters(anna), 3) << "ben has fallen";
  EXPECT_EQ(monsters.rbegin()->first, last) << "a boss calls its helpers only once";
  game.world.monsters.stopHunting(boss);
  clock.advance(100);
  EXPECT_EQ(monsters.size(), 1u) << "the helpers leave when the fight is over";
}

TEST_F(SmallWorldTest, ABossIsDazedWhenTheHeroAvoidsItsLeap) {
  putKingOnMeadow();
  for (bool stepsAside : {false, true}) {
    // Each round needs a new account, because the constructor creates the account's first hero.
    FakePlayer anna(clock, stepsAside ? "ben" : "anna", stepsAside ? "阿本" : "安娜");
    anna.send(MessageType::USER_FLY, {MEADOW, 600, 600});
    ASSERT_TRUE(anna.receiveMap());
    auto& player = *game.world.player(anna.id);
    player.hp = player.powers.maxHP = 1'000'000;
    auto& boss = game.world.openZone(MEADOW)->monsters.begin()->second;
    clock.waitUntil([&] { return !boss.targetId; });  // it has noticed that the hero before has left
    boss.hp = boss.powers.maxHP = 1'000'000;
    // A chance miss would look like a hero who has stepped aside.
    boss.powers.hit = 1000;  // hardly ever misses
    strikeUntilHurt(game.world.fight, player, boss, 1);
    anna.expect(MessageType::TARGET_ATTACKED_WAITING, 15000);
    if (stepsAside) game.world.travel.relocate(player, {player.place.x, player.place.y + 200});
    clock.advance(2200);  // until the boss is in the air
    int hp = player.hp;
    clock.advance(1500);  // it lands, and strikes the hero or is dazed
    EXPECT_EQ(player.hp == hp, stepsAside);
    // The leap takes at least a fifth of full health, here 200'000 of 1'000'000.
    EXPECT_EQ(hp - player.hp >= player.powers.maxHP / 5, !stepsAside) << "whatever the armour";
    if (stepsAside) {
      anna.dropMessages();
      // Low enough for a new stage, whose speech must wait until the boss has recovered: silent
      // for 1.5 s, then heard within the next 2 s.
      boss.hp = 400'000;
      strikeUntilHurt(game.world.fight, player, boss, 1);
      EXPECT_FALSE(anna.receive(MessageType::SCENE_WORD_SHOW, 1500)) << "a dazed boss begins no stage";
      EXPECT_TRUE(anna.receive(MessageType::SCENE_WORD_SHOW, 2000));
    }
    // Frees the boss of its target, for which the next round waits.
    game.world.removePlayer(player);
    clock.advance(100);
  }
}

TEST_F(SmallWorldTest, AKingTriesAgainSoonerWhenItMissesAHeroWhoHasTrainedMuch) {
  constexpr int KING_WITHOUT_RESTS = 6004;
  putKingOnMeadow(KING_WITHOUT_RESTS);
  for (bool isStrong : {true, false}) {
    FakePlayer anna(clock, isStrong ? "anna" : "ben", isStrong ? "安娜" : "阿本");
    anna.send(MessageType::USER_FLY, {MEADOW, 600, 600});
    ASSERT_TRUE(anna.receiveMap());
    auto& player = *game.world.player(anna.id);
    player.level = isStrong ? 60 : 30;
    player.powers.otherCombat = isStrong ? 100'000 : 10'000;  // much for a hero of level 30, but not for a king of level 60
    auto& king = player.zone->monsters.begin()->second;
    clock.waitUntil([&] { return !king.targetId; });  // it has noticed that the hero before has left
    anna.dropMessages();
    // With no attack of its own, the king can only take health by blows that cost a share of it.
    king.powers.attack = 0;
    // The division comes first, so 1'000'000 gives 900'000. Later 4 tenths, or 400'000, put the
    // king below half its health.
    king.hp = king.powers.maxHP / 10 * 9;
    strikeUntilHurt(game.world.fight, player, king, 1);
    anna.expect(MessageType::TARGET_ATTACKED_WAITING, 15000);
    game.world.travel.relocate(player, {player.place.x, player.place.y + 200});
    clock.advance(2500);  // until the king has missed
    king.hp = king.powers.maxHP / 10 * 4;
    strikeUntilHurt(game.world.fight, player, king, 1);
    // The strong hero sees the next warning within 5 s of the new blow; the weaker one gets a
    // longer pause.
    EXPECT_EQ(anna.receive(MessageType::TARGET_ATTACKED_WAITING, 5000).has_value(), isStrong);
    int hp = player.hp;
    // A warning is no blow yet: in this time the hero may lose less than a tenth of the health
    // left.
    clock.advance(1500);
    EXPECT_GT(player.hp, hp * 9 / 10) << "the hero still has time to step aside";
    game.world.removePlayer(player);
    clock.advance(100);
  }
}

TEST_F(SmallWorldTest, ABossDoesNotHitAHeroWhoHasArrivedAfterItsWarning) {
  putKingOnMeadow();
  FakePlayer anna(clock, "anna", "安娜"), ben(clock, "ben", "阿本");
  // Both are looked up before the fight, and ben is still on another map when the warning is
  // given.
  auto &fighter = *game.world.player(anna.id), &newcomer = *game.world.player(ben.id);
  anna.send(MessageType::USER_FLY, {MEADOW, 600, 600});
  ASSERT_TRUE(anna.receiveMap());
  for (auto* player : {&fighter, &newcomer}) player->hp = player->powers.maxHP = 1'000'000;
  auto& boss = game.world.openZone(MEADOW)->monsters.begin()->second;
  boss.hp = boss.powers.maxHP = 1'000'000;
  strikeUntilHurt(game.world.fight, fighter, boss, 1);
  anna.expect(MessageType::TARGET_ATTACKED_WAITING, 15000);
  ben.send(MessageType::USER_FLY, {MEADOW, 600, 600});
  ASSERT_TRUE(ben.receiveMap());
  // Puts ben exactly where the blow will land, so that only the late arrival can spare him.
  game.world.travel.relocate(newcomer, fighter.place);
  clock.advance(3000);
  // Anna must have lost at least a fifth: 1'000'000 - 200'000 = 800'000.
  EXPECT_LT(fighter.hp, 800'001);
  EXPECT_EQ(newcomer.hp, 1'000'000);
}

TEST_F(SmallWorldTest, AHeavyBlowCostsAHeroMoreTheFurtherTheAttackerIsAboveTheHero) {
  putKingOnMeadow();
  FakePlayer anna(clock, "anna", "安娜"), ben(clock, "ben", "阿本");
  auto& boss = game.world.openZone(MEADOW)->monsters.begin()->second;
  auto &equal = *game.world.player(anna.id), &weaker = *game.world.player(ben.id);
  equal.level = boss.level;
  weaker.level = boss.level - 15;
  for (auto* player : {&equal, &weaker}) player->hp = player->powers.maxHP = 1'000'000;
  // The blow takes 20 % of full health at equal level. Fifteen levels lower it takes 35 %, so
  // 350'000 of 1'000'000 are lost.
  game.world.fight.strike({boss, *sandbox::Fight::basicAttackOf(Career{0}), 1, 20}, {&equal, &weaker}, boss.place);
  EXPECT_EQ(equal.hp, 800'000);
  EXPECT_EQ(weaker.hp, 650'000);
}

TEST_F(SmallWorldTest, ABossInADungeonRestsHoweverFastItLosesHealthUnlessTheHeroIsStrong) {
  putKingOnMeadow();
  FakePlayer anna(clock, "anna", "安娜");
  anna.send(MessageType::USER_FLY, {MEADOW, 600, 600});
  ASSERT_TRUE(anna.receiveMap());
  auto& player = *game.world.player(anna.id);
  player.hp = player.powers.maxHP = 1'000'000;
  // Makes the meadow count as a dungeon for the boss's behaviour.
  player.zone->isInstance = true;
  auto& boss = player.zone->monsters.begin()->second;
  for (int enemyStrength : {1, 2}) {
    boss.enemyStrength = enemyStrength;
    boss.hp = boss.powers.maxHP = 1'000'000;
    strikeUntilHurt(game.world.fight, player, boss, 1);
    boss.hp = 490'000;  // the stage at half its health begins with a rest of 6 s
    // A strong hero is warned within 5 s, so the rest is left out. For the other, the two waits
    // together cover 10 s, enough for the rest of 6 s and the warning after it.
    EXPECT_EQ(anna.receive(MessageType::TARGET_ATTACKED_WAITING, 5000).has_value(), enemyStrength == 2);
    if (enemyStrength == 1) EXPECT_TRUE(anna.receive(MessageType::TARGET_ATTACKED_WAITING, 5000));
    // Ends the fight, so that the second round does not continue the stages of the first.
    game.world.monsters.stopHunting(boss);
    clock.advance(100);
    anna.dropMessages();
  }
}

TEST_F(SmallWorldTest, WhoFallsToABossRevivesNearbyAndFindsItWounded) {
  putKingOnMeadow();
  FakePlayer anna(clock, "anna", "安娜");
  anna.send(MessageType::USER_FLY, {MEADOW, 600, 600});
  ASSERT_TRUE(anna.receiveMap());
  auto& player = *game.world.player(anna.id);
  auto& boss = game.world.openZone(MEADOW)->monsters.begin()->second;
  boss.hp = 400'000;
  boss.powers.maxHP = 1'000'000;
  strikeUntilHurt(game.world.fight, player, boss, 1);
  clock.advance(1000);
  // With 1 health left, the first blow that hurts is deadly; here the boss is the attacker.
  player.hp = 1;
  strikeUntilHurt(game.world.fight, boss, player, 0);
  // A copy of the wounded boss's health, taken before the test heals it.
  int lastHp = boss.hp;
  anna.send(MessageType::PLAYER_RELIVE, {PlayerRevivalRequest::atPoint});
  ASSERT_TRUE(anna.receiveMap());
  EXPECT_LE(sandbox::distance(player.place, boss.home), 500);
  game.world.removePlayer(player);  // anna logs out
  clock.advance(100);
  boss.hp = boss.powers.maxHP;  // as after a while without a fight
  anna.login("anna");
  anna.send(MessageType::ACCOUNT_SELECT, {anna.id});
  ASSERT_TRUE(anna.enterMap(-1));
  // The hero is looked up anew, as the old player was removed at logout. The blow brings the boss
  // back to the health at which this hero left it.
  strikeUntilHurt(game.world.fight, *game.world.player(anna.id), boss, 1);
  clock.advance(100);
  EXPECT_LE(boss.hp, lastHp);
}

TEST_F(SmallWorldTest, ABossRepeatsNoStageForAHeroWhoComesBackToIt) {
  constexpr int SECOND_STAGE = 720161;  // at three quarters of its health
  putKingOnMeadow();
  FakePlayer anna(clock, "anna", "安娜"), ben(clock, "ben", "阿本");
  for (auto* client : {&anna, &ben}) {
    client->send(MessageType::USER_FLY, {MEADOW, 600, 600});
    ASSERT_TRUE(client->receiveMap());
  }
  auto &player = *game.world.player(anna.id), &mate = *game.world.player(ben.id);
  auto& boss = player.zone->monsters.begin()->second;
  boss.powers.maxHP = 1'000'000;
  // Sets the boss's health, lets the attacker wound it and counts how often the stage is announced
  // in the next 5 s. Ben is the listener for both attackers; the wait of 0 reads only what has
  // already arrived.
  auto countSpeeches = [&](sandbox::Player& attacker, int bossHp) {
    boss.hp = bossHp;
    attacker.hp = attacker.powers.maxHP = 1'000'000;
    strikeUntilHurt(game.world.fight, attacker, boss, 1);
    clock.advance(5000);
    int count = 0;
    while (auto words = ben.receive(MessageType::SCENE_WORD_SHOW, 0)) count += words->textId == SECOND_STAGE;
    return count;
  };
  EXPECT_EQ(countSpeeches(player, 700'000), 1);
  player.hp = 1;
  strikeUntilHurt(game.world.fight, boss, player, 0);
  clock.waitUntil([&] { return !boss.targetId; });
  anna.send(MessageType::PLAYER_RELIVE, {PlayerRevivalRequest::atPoint});
  ASSERT_TRUE(anna.receiveMap());
  // 740'000 is below three quarters again. Ben has not fought the boss before and gets the stage;
  // anna has had it and does not.
  EXPECT_EQ(countSpeeches(mate, 740'000), 1);
  EXPECT_EQ(countSpeeches(player, 740'000), 0);
  // The boss was set to 740'000, so it has returned to the wound that anna had left it with.
  EXPECT_LT(boss.hp, 700'000);
}

// People in the story quote these words.
TEST_F(SmallWorldTest, AKingSpeaksItsLastWordsEvenIfOneBlowKillsIt) {
  constexpr int LAST_WORDS = 720164;
  putKingOnMeadow();
  FakePlayer anna(clock, "anna", "安娜");
  anna.send(MessageType::USER_FLY, {MEADOW, 600, 600});
  ASSERT_TRUE(anna.receiveMap());
  auto& king = game.world.openZone(MEADOW)->monsters.begin()->second;
  // One blow now passes over all the stages in between.
  king.hp = 1;
  strikeUntilHurt(game.world.fight, *game.world.player(anna.id), king, 1);
  auto words = anna.receive(MessageType::SCENE_WORD_SHOW);
  ASSERT_TRUE(words);
  EXPECT_EQ(words->textId, LAST_WORDS);
}

TEST_F(SmallWorldTest, NobodyIsToldToStrikeADazedBossThatIsDead) {
  constexpr int KING_WITHOUT_LAST_WORDS = 6004, BOSS_IS_DEAD = 720104;
  putKingOnMeadow(KING_WITHOUT_LAST_WORDS);
  FakePlayer anna(clock, "anna", "安娜");
  anna.send(MessageType::USER_FLY, {MEADOW, 600, 600});
  ASSERT_TRUE(anna.receiveMap());
  auto& king = game.world.openZone(MEADOW)->monsters.begin()->second;
  game.world.fight.addBuff(king, sandbox::Fight::DAZED, 3000);
  king.hp = 1;
  strikeUntilHurt(game.world.fight, *game.world.player(anna.id), king, 1);
  // `expect` takes the oldest speech, so a call to strike the dazed king would be found here
  // instead.
  EXPECT_EQ(anna.expect(MessageType::SCENE_WORD_SHOW).textId, BOSS_IS_DEAD);
}

TEST_F(SmallWorldTest, ABossLeavesLootForAllWhoHaveHitIt) {
  putKingOnMeadow();
  FakePlayer anna(clock, "anna", "安娜"), bo(clock, "bo", "阿波"), eve(clock, "eve", "小夜");
  for (auto* client : {&anna, &bo, &eve}) {
    client->send(MessageType::USER_FLY, {MEADOW, 600, 600});
    ASSERT_TRUE(client->receiveMap());
  }
  auto& meadow = *game.world.openZone(MEADOW);
  auto& king = meadow.monsters.begin()->second;
  // Bo has hit the king, anna kills it and eve merely stands by. The set keeps one entry per
  // owner, however many drops there are.
  game.world.callHook(&sandbox::Feature::onMonsterHit, king, *game.world.player(bo.id), 1);
  game.world.callHook(&sandbox::Feature::onMonsterKilled, king, *game.world.player(anna.id));
  std::set<int64_t> owners;
  for (auto& [id, drop] : meadow.drops) owners.insert(drop.ownerId);
  EXPECT_EQ(owners, (std::set{anna.id, bo.id}));
}

TEST_F(GameTablesTest, ABossStrikesOnlyWhereItHasWarnedAndIsDazedIfItMisses) {
  constexpr int BOSS_MAP = 2202, MARK = 9101, POISON = 9115;
  player.level = 50;
  anna.send(MessageType::USER_FLY, {BOSS_MAP, 640, 570});
  ASSERT_TRUE(anna.receiveMap());
  auto& boss = player.zone->monsters.begin()->second;
  // Reads all waiting attacks and adds up the targets of this skill. A result of 0 means that the
  // skill was used and hit nobody, which differs from nullopt.
  auto countTargets = [&](int skillId) {  // nullopt if the boss has not used the skill
    std::optional<size_t> count;
    while (auto attack = anna.receive(MessageType::TARGET_ATTACK, 0))
      if (attack->skillId == skillId) count = count.value_or(0) + attack->targets.size();
    return count;
  };
  auto& blow = *sandbox::Fight::basicAttackOf(Career{1});
  // A dazed boss takes every blow as a power hit, so ten out of ten tell the daze from mere luck.
  auto countHardHits = [&] {  // of ten blows
    for (int i = 0; i < 10; ++i) game.world.fight.strike({player, blow}, {&boss}, boss.place);
    clock.advance(100);
    int count = 0;
    while (auto attack = anna.receive(MessageType::TARGET_ATTACK, 0))
      if (attack->attackerId == anna.id) count += attack->targets.at(0).hits.at(0).result == BehaviorType::powerHit;
    return count;
  };
  // The first two steps lead out of the mark, since 300 is more than 116 and 90 more than 74; with
  // the third, the hero stays in it.
  for (MapPoint step : {MapPoint{300, 0}, {0, -90}, {0, 0}}) {  // a mark is 116 px wide and 74 px high, from its middle
    SCOPED_TRACE(step.y);
    clock.advance(20'000);  // until the boss has calmed down
    MapPoint place{boss.home.x - 150, boss.home.y};
    player.powers.maxHP = player.hp = 1'000'000;  // so that the hero survives
    game.world.travel.setPlace(player, place);
    game.world.fight.strike({player, blow}, {&boss}, boss.place);
    // Waits up to 100 * 50 ms = 5 s for the mark. The loop also ends if the mark has no targets,
    // as 0 is a value too.
    for (int i = 0; i < 100 && !countTargets(MARK); ++i) clock.advance(50);
    game.world.travel.setPlace(player, {place.x + step.x, place.y + step.y});
    clock.advance(2100);  // until the boss strikes
    bool stays = step == MapPoint{};
    // Nullopt is not equal to 0, so the boss must have struck even when the hero has left the
    // mark.
    EXPECT_EQ(countTargets(POISON), stays ? 1 : 0);
    EXPECT_EQ(countHardHits() == 10, !stays);
  }
}

}  // namespace
