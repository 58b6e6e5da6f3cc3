/*
 * Checks what blows do to heroes and monsters and what the players' clients are told of them. An
 * attack goes in either as a client message, with the simulated clock moved on afterwards, or as a
 * direct call of the world's fight object, whose wounds the tests read at once from the target's
 * hp. The live objects of the world are changed by hand to set up a case, so their order of
 * changes matters: health and powers are set before the blow. Where chance plays a part, many
 * blows are added up.
 */
#include "protocol/fight.h"

#include "data/static/hero/skill_template.h"
#include "data/static/world/map_template.h"
#include "data/static/world/monster_template.h"
#include "sandbox/fight/fight.h"
#include "sandbox/powers.h"
#include "tests/sandbox/game_tables_test.h"
#include "tests/sandbox/small_world_test.h"
#include "tests/sandbox/trial_server_test.h"
#include "tests/support/strike.h"

namespace {

TEST_F(SmallWorldTest, AttacksMayArriveLateAndAllAtOnceButNotTooOften) {
  FakePlayer anna(clock, "anna", "安娜");
  anna.send(MessageType::JUMP_MAP, {MEADOW});
  ASSERT_TRUE(anna.receiveMap());
  anna.walk({{600, 600}});
  auto& hare = game.world.openZone(MEADOW)->monsters.begin()->second;
  // The hare has to outlive all 47 blows of this test, and with no attack it cannot fell the hero
  // meanwhile.
  hare.hp = 1'000'000;
  hare.powers.attack = 0;
  auto strike = [&](int blows, int pauseMs) {
    for (int blow = 0; blow < blows; ++blow) {
      anna.send(MessageType::PLAYER_ATTACK, {hare.id, HARE_TYPE, CUT, 0, 0});
      clock.advance(pauseMs, 10);
    }
  };
  // A round lasts 4000 + 4 * 10 + 5 * 1000 = 9040 ms and holds nine blows, so the average stays
  // near one a second although four of them arrive within 40 ms.
  for (int round = 0; round < 3; ++round) {  // one attack a second, but the connection stalls for four seconds
    clock.advance(4000);
    strike(4, 10);
    strike(5, 1000);
  }
  EXPECT_EQ(game.complaints.lines, std::vector<std::string>());
  // Twenty blows at half a second each are twice the allowed pace for ten seconds, which uses up
  // any slack left from the stalls.
  strike(20, 500);
  ASSERT_FALSE(game.complaints.lines.empty());
  EXPECT_EQ(game.complaints.lines[0], "安娜 strikes with a skill that is still cooling");
}

TEST_F(SmallWorldTest, ASkillWhoseTargetHasJustDiedHitsTheMonstersBesideIt) {
  FakePlayer anna(clock, "anna", "安娜");
  anna.send(MessageType::USER_FLY, {MEADOW, 600, 600});
  ASSERT_TRUE(anna.receiveMap());
  auto& player = *game.world.player(anna.id);
  player.hero.skills[BITE] = 1;  // a skill that also hits monsters beside its target
  auto& fallen = player.zone->monsters.begin()->second;
  fallen.hp = 0;
  // Without this the hare could come back to life during the test and be a valid target again.
  fallen.respawnsAtMs = INT64_MAX;
  fallen.walk = {{player.place}, 400, clock.ms};  // died at the hero's place, with the other hares around
  for (int skill : {CUT, BITE}) {
    anna.send(MessageType::PLAYER_ATTACK, {fallen.id, HARE_TYPE, skill, 0, 0});
    auto blow = anna.receive(MessageType::TARGET_ATTACK, 100);
    // For CUT there may be no blow, or one that names the dead hare first; for BITE there must be
    // a blow whose first target is another monster.
    EXPECT_EQ(blow && blow->targets[0].id != fallen.id, skill == BITE);
  }
  anna.dropMessages();
  auto& bite = *allTemplates::skillTemplateList->getTemplate(BITE);
  game.world.fight.attackWithFollower(player, SceneObjType::pet, {}, bite, {fallen.id, HARE_TYPE, BITE, 0, 0});
  EXPECT_FALSE(anna.receive(MessageType::TARGET_ATTACK, 100)) << "a pet begins no fight";
}

TEST_F(SmallWorldTest, AHeroStruckFromOutOfSightIsToldOfTheBlow) {
  FakePlayer anna(clock, "anna", "安娜"), bo(clock, "bo", "阿波");
  auto &hero = *game.world.player(anna.id), &archer = *game.world.player(bo.id);
  archer.place = {hero.place.x, hero.place.y + 3 * GlobalData::BROST_HEIGHT};
  hero.hp = 1;
  anna.dropMessages();
  strikeUntilHurt(game.world.fight, archer, hero, 1);
  // Starts at the health set above, so the test fails if no message comes. The last message
  // counts, because blows that did no harm may be reported before the one that hurt.
  int reportedHp = 1;
  while (auto attack = anna.receive(MessageType::TARGET_ATTACK)) reportedHp = attack->targets.at(0).hits[0].currentHP;
  EXPECT_EQ(reportedHp, 0);
}

TEST_F(TrialServerTest, ARevivedHeroCannotBeHurtForAMomentInABattle) {
  auto &fallen = *world.player(anna.id), &foe = *world.player(bo.id);
  // Returns the health lost in ten blows, so that a single blow without effect does not decide the
  // result. It wounds the hero for real, so health must be checked before it is called.
  auto woundsOfTenBlows = [&] {
    int before = fallen.hp;
    for (int i = 0; i < 10; ++i) world.fight.strike({foe, *sandbox::Fight::basicAttackOf(MAN)}, {&fallen}, fallen.place);
    return before - fallen.hp;
  };
  world.give(fallen, {sandbox::gold(10)});
  constexpr auto BACK = PlayerRevivalRequest::atPoint, HERE = PlayerRevivalRequest::inPlace;
  for (auto [side, kind] : {std::pair{0, BACK}, {1, BACK}, {1, HERE}}) {  // side 0: in the open world; side 1: in a battle
    fallen.side = side;
    fallen.hp = 0;
    // Protection left over from the round before would otherwise hide a revival that gives none.
    fallen.invulnerableUntilMs = 0;
    anna.send(MessageType::PLAYER_RELIVE, {kind});
    // A revival at the point is answered with a map, which has to be received; one in place needs
    // only a moment of time.
    if (kind == BACK) anna.receiveMap();
    else clock.advance(100);
    ASSERT_TRUE(fallen.isAlive());
    EXPECT_EQ(fallen.hp == fallen.powers.maxHP, side != 0) << "full health only in a battle, as for the bots";
    EXPECT_EQ(woundsOfTenBlows() > 0, side == 0);
  }
  // The last round leaves the hero protected in a battle, so this ends only when the protection
  // runs out.
  clock.waitUntil([&] { return woundsOfTenBlows() > 0; });
}

TEST_F(GameTablesTest, AHealingSkillAtFullLifeHealsTheNextWounds) {
  constexpr int HEALING = 103;
  player.hero.skills[HEALING] = 1;
  anna.send(MessageType::PLAYER_ATTACK, {anna.id, SceneObjType::player, HEALING, 0, 0});
  clock.advance(1000, 100);
  int maxHp = player.powers.maxHP;
  // The skill was used at full health and is still at work when the wound appears. With a maximum
  // of 1000 the hero goes from 500 to 600.
  player.hp = maxHp / 2;
  clock.advance(3000, 100);  // the skill heals for a while
  EXPECT_EQ(player.hp, maxHp / 2 + maxHp / 10);
}

// Otherwise, healing would replace stepping aside.
TEST_F(GameTablesTest, AHeavyBlowHitsForSureAndSpoilsHealing) {
  constexpr int HEALING = 103, MIN_DAMAGE_PERCENT = 20;
  player.hero.skills[HEALING] = 3;  // restores three tenths
  // Dodging this well would let an ordinary blow miss, so the wound below shows that a minimum
  // damage also makes the blow certain.
  player.powers.dodge = 10'000;
  int tenth = player.powers.maxHP / 10;
  // Returns whole tenths of the full health gained in three seconds; the integer division drops
  // the rest.
  auto healAndCountTenths = [&] {
    int hp = player.hp;
    anna.send(MessageType::PLAYER_ATTACK, {anna.id, SceneObjType::player, HEALING, 0, 0});
    clock.advance(3000, 100);
    return (player.hp - hp) / tenth;
  };
  healAndCountTenths();
  auto& wolf = game.world.monsters.spawn(*player.zone, allTemplates::monsterTemplateList->getTemplates()[0], player.place);
  auto strikeHeavily = [&](int minDamagePercent) {
    game.world.fight.strike({wolf, *sandbox::Fight::basicAttackOf(Career{0}), 1, minDamagePercent}, {&player}, player.place);
  };
  strikeHeavily(MIN_DAMAGE_PERCENT);
  // The blow takes at least a fifth. The 9 covers the remainder lost in computing a tenth: of 1009
  // health, 808 may be left, and the limit is 809.
  EXPECT_LE(player.hp, 8 * tenth + 9);
  EXPECT_TRUE(anna.expect(MessageType::BUFF_UPDATE).buffs.at(0).added);
  player.hp = 5 * tenth;
  EXPECT_EQ(healAndCountTenths(), 1);
  EXPECT_FALSE(anna.expect(MessageType::BUFF_UPDATE, 15'000).buffs.at(0).added);

  clock.advance(30'000, 100);  // until the skill can be used again
  // A minimum of 100 percent takes the whole health, so the hero falls with a fresh wound and has
  // to be revived.
  strikeHeavily(100);
  anna.send(MessageType::PLAYER_RELIVE, {PlayerRevivalRequest::inPlace});
  clock.advance(100);
  player.hp = 5 * tenth;
  EXPECT_EQ(healAndCountTenths(), 3) << "the wound ends with the revival";
}

TEST_F(GameTablesTest, AStrongSkillHurtsMonstersMoreThanOtherPlayers) {
  constexpr int BLAZE = 105;
  game.world.bots.botsPerMap = 0;
  FakeClient bo(clock);
  auto& rival = *game.world.players.at(bo.enter("bo", "阿波")->userId);
  auto& zone = *game.world.openZone(MapTemplateList::CITY_MAPID);
  auto& monster = game.world.monsters.spawn(zone, allTemplates::monsterTemplateList->getTemplates()[0], player.place);
  player.powers = {.maxHP = 1000, .attack = 1000};
  // Gives the target a huge life and no other powers, then averages a hundred blows. The life is
  // restored on each call, so the results can be compared.
  auto averageBlow = [&](sandbox::Fighter& target, const SkillTemplateInfo& skill) {
    constexpr int BLOWS = 100, LIFE = 1'000'000'000;
    target.powers = {LIFE};
    target.hp = LIFE;
    for (int blow = 0; blow < BLOWS; ++blow) game.world.fight.strike({player, skill}, {&target}, target.place);
    return (LIFE - target.hp) / BLOWS;
  };
  auto& plain = *sandbox::Fight::basicAttackOf(Career{1});
  auto& great = *allTemplates::skillTemplateList->getTemplate(BLAZE);
  // If the plain attack averages 1000, the strong skill must average above 2000 on the monster but
  // below 2000 on the rival.
  EXPECT_GT(averageBlow(monster, great), 2 * averageBlow(monster, plain));
  EXPECT_LT(averageBlow(rival, great), 2 * averageBlow(rival, plain));
}

TEST_F(GameTablesTest, EachAttributeCountsInAFight) {
  using sandbox::Powers;
  struct {
    const char* name;
    // A pointer to the member lets one loop set any attribute. Going by the labels, sunder is the
    // defence against physical blows and criHurt the one against magic, which is why the last case
    // changes the career.
    int Powers::* attribute;
    bool ofTheAttacker;
    Career career = CareerType::career1;
  } cases[] = {{"命中", &Powers::hit, true},
               {"暴击", &Powers::critical, true},
               {"伤害加成", &Powers::hurt, true},
               {"闪避", &Powers::dodge, false},
               {"坚韧", &Powers::tenacity, false},
               {"物理防御", &Powers::sunder, false},
               {"法术防御", &Powers::criHurt, false, CareerType::career2}};
  auto& row = allTemplates::monsterTemplateList->getTemplates()[0];
  auto& target = game.world.monsters.spawn(*game.world.openZone(row.sceneId), row, {});
  auto damage = [&] {
    // 2000 blows with an attack of 200 come to roughly 400,000, so the life leaves room for
    // critical hits, and the many blows even out chance.
    constexpr int LIFE = 1'000'000, BLOWS = 2000;
    target.hp = LIFE;
    for (int i = 0; i < BLOWS; ++i) game.world.fight.strike({player, *sandbox::Fight::basicAttackOf(Career{1})}, {&target}, player.place);
    return LIFE - target.hp;
  };
  for (auto& each : cases) {
    player.hero.career = each.career;
    // Both sides start afresh in each case, or the attribute of the case before would still count.
    player.powers = {.maxHP = 1000, .attack = 200};
    target.powers = {.maxHP = 1000};
    int before = damage();
    (each.ofTheAttacker ? player.powers : target.powers).*each.attribute = 80;
    EXPECT_EQ(damage() > before, each.ofTheAttacker) << each.name;
  }
}

}  // namespace
