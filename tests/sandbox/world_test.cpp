#include <climits>

#include "core/trigger_type.h"
#include "data/static/activities/activity_template.h"
#include "protocol/chat.h"
#include "protocol/daily.h"
#include "protocol/hero.h"
#include "protocol/items.h"
#include "protocol/system.h"
#include "protocol/tasks.h"
#include "sandbox/bag/bag.h"
#include "sandbox/fight/fight.h"
#include "sandbox/fight/monsters.h"
#include "sandbox/map/travel.h"
#include "sandbox/team/teams.h"
#include "tests/sandbox/fake_player.h"
#include "tests/sandbox/small_world.h"
#include "tests/support/strike.h"

namespace {

struct WorldTest : testing::Test, SmallWorld {
  sandbox::Sandbox game;
  Clock clock{game};
  WorldTest() { game.world.bots.botsPerMap = 0; }
};

TEST_F(WorldTest, AHeroTakesAQuestWinsAndGrows) {
  FakePlayer anna(clock, "anna", "安娜");
  EXPECT_EQ(anna.mapId, CITY);
  anna.send(MessageType::TASK_ACCEPT, {QUEST});
  EXPECT_EQ(anna.expect(MessageType::TASK_UPDATE).tasks.at(0).needCounts, "3");

  anna.walk({{980, 100}, {1060, 100}, {1800, 200}});  // through the gap in the wall
  ASSERT_TRUE(anna.enterMap(TO_MEADOW));
  EXPECT_EQ(anna.mapId, MEADOW);
  anna.walk({{600, 500}});
  anna.enterMap(-1);  // enters again, to get all monsters around in one message
  auto hares = anna.receive(MessageType::MAP_MONSTER_INFO_UPDATE);
  ASSERT_TRUE(hares);
  ASSERT_GE(hares->monsters.size(), 3u);
  for (int left : {2, 1, 0}) {
    auto& hare = hares->monsters[left];
    anna.walk({{hare.x, hare.y}});
    EXPECT_TRUE(anna.killMonster(hare, HARE_TYPE, CUT));
    auto quest = anna.receive(MessageType::TASK_UPDATE);
    ASSERT_TRUE(quest);
    EXPECT_EQ(quest->tasks.at(0).needCounts, std::to_string(left));
  }
  auto drops = anna.receive(MessageType::TARGET_DROPITEM_ADD);
  ASSERT_TRUE(drops);
  anna.dropMessages();
  anna.send(MessageType::PLAYER_GET_DROPITEM, {drops->drops[0].dropId});
  EXPECT_TRUE(anna.receive(MessageType::TARGET_DROPITEM_REMOVE));
  EXPECT_GT(anna.expect(MessageType::UPDATE_SELF_MONEY).copper, 1000);

  EXPECT_TRUE(anna.handIn(QUEST));
  int swordAt = 0;
  auto gained = anna.expect(MessageType::ITEM_PLACE_UPDATE);
  for (auto& place : gained.slots)
    if (place.goods.templateId == SWORD) swordAt = place.goods.position;
  EXPECT_EQ(anna.expect(MessageType::UPDATE_PLAYER_LEVEL).level, 2);
  int before = anna.expect(MessageType::UPDATE_USER_INFO).attack;
  anna.send(MessageType::GOODS_FUSION, {swordAt});
  EXPECT_EQ(anna.expect(MessageType::UPDATE_USER_INFO).attack, before + 50);
  EXPECT_EQ(anna.expect(MessageType::PLAYER_STYLE_UPDATE, 0).look.styles.size(), 0u) << "the hero wears nothing yet";
  EXPECT_EQ(anna.expect(MessageType::PLAYER_STYLE_UPDATE).look.styles.at(0).id, SWORD);

  FakeClient again(clock);  // a login from another device
  again.send(MessageType::ACCOUNT_LOGIN, reconnectRequest(anna.id));
  auto login = again.receive(MessageType::LOGIN);
  ASSERT_TRUE(login);
  EXPECT_EQ(login->mapId, MEADOW);
  EXPECT_EQ(login->self.detail.figure.level, 2);
  EXPECT_EQ(login->self.detail.attack, before + 50);
  EXPECT_EQ(game.complaints.lines, std::vector<std::string>());
}

TEST_F(WorldTest, ASavedQuestFitsTheTablesAfterAChange) {
  struct Case {
    const char* change;
    sandbox::Quest saved;
    std::vector<int64_t> remaining;
  };
  FakePlayer anna(clock, "anna", "安娜");
  for (auto& [change, saved, remaining] : {Case{"fewer hares", {.remaining = {5}}, {3}},
                                           {"no second goal", {.remaining = {1, 2}}, {1}},
                                           {"no second mission", {.missionIndex = 1, .remaining = {2}}, {}}}) {
    SCOPED_TRACE(change);
    game.world.player(anna.id)->hero.quests = {{QUEST, saved}};
    game.world.removePlayer(*game.world.player(anna.id));
    anna.login("anna", anna.id);
    auto& quest = game.world.player(anna.id)->hero.quests.at(QUEST);
    EXPECT_EQ(quest.missionIndex, 0);
    EXPECT_EQ(quest.remaining, remaining);
  }
  EXPECT_TRUE(anna.handIn(QUEST));
}

TEST_F(WorldTest, PlayersSeeEachOtherComeWalkTalkAndGo) {
  FakePlayer anna(clock, "anna", "安娜"), bo(clock, "bo", "阿波");
  auto seen = anna.receive(MessageType::MAP_USER_ADD);
  ASSERT_TRUE(seen);
  EXPECT_EQ(seen->players.at(0).figure.nick, "阿波");
  bo.walk({{bo.place.x - 100, bo.place.y}});
  EXPECT_EQ(anna.expect(MessageType::PLAYER_MOVE).userId, bo.id);
  bo.send(MessageType::CHAT, {1, 0, "阿波", bo.id, "你好"});
  EXPECT_EQ(anna.expect(MessageType::CHAT).message, "你好");
  anna.walk({{anna.place.x, 100}, {300, 100}});
  bo.walk({{bo.place.x, 100}, {1750, 100}});  // out of anna's sight
  EXPECT_EQ(anna.expect(MessageType::MAP_USER_REMOVE).userIds, std::vector{bo.id});
  bo.walk({{900, 100}});
  EXPECT_TRUE(anna.receive(MessageType::MAP_USER_ADD));
  EXPECT_EQ(game.complaints.lines, std::vector<std::string>());
}

TEST_F(WorldTest, ASecondQuickTapIsRefusedWithoutAMessage) {
  FakePlayer anna(clock, "anna", "安娜");
  auto answerAfter = [&](int64_t between) {
    anna.send(MessageType::TEAM_CREATE);
    anna.send(MessageType::TEAM_QUIT);
    clock.advance(between);
    anna.dropMessages();
    anna.send(MessageType::TEAM_QUIT);
    return anna.expect(MessageType::SYS_MESS, 200).text;
  };
  EXPECT_EQ(answerAfter(150), "") << "a refusal without text releases the button";
  EXPECT_EQ(answerAfter(1000), "你还没有队伍");
}

TEST_F(WorldTest, ARequestCountsAsADeedUnlessItsSenderIsRefused) {
  constexpr ClientMessage<NoFields> REQUEST(MessageType::SYS_MESS);  // clients do not send it, so no server feature handles it
  auto quest = *allTemplates::taskTemplateList->getTemplate(QUEST);
  quest.taskMissions[0].condition = TaskStaticInfo::C_FILLCOUNT;
  quest.taskMissions[0].data = {{REQUEST, 9}};
  fill(*allTemplates::taskTemplateList, {quest});
  FakePlayer anna(clock, "anna", "安娜"), bo(clock, "bo", "阿波");
  int64_t refusedId = 0;
  game.world.requests.on(REQUEST, [&](sandbox::Player&) { game.world.refuse(*game.world.player(refusedId), "不行"); });
  anna.send(MessageType::TASK_ACCEPT, {QUEST});
  auto missingAfterRefusalOf = [&](const FakePlayer& refused) {
    refusedId = refused.id;
    anna.send(REQUEST);
    clock.advance(100);
    return game.world.player(anna.id)->hero.quests.at(QUEST).remaining.at(0);
  };
  EXPECT_EQ(missingAfterRefusalOf(anna), 9);
  EXPECT_EQ(missingAfterRefusalOf(bo), 8);
}

TEST_F(WorldTest, AQuestDoneBeforeIsHandedInAsSoonAsItIsAccepted) {
  auto quest = *allTemplates::taskTemplateList->getTemplate(QUEST);
  quest.taskMissions[0].condition = TaskStaticInfo::C_FILLCOUNT;
  quest.taskMissions[0].data = {{MessageType::SKILL_LEARN, 1}};
  quest.taskMissions[0].finishNpc = quest.acceptNpc;
  auto questWithScene = quest;
  questWithScene.taskId = QUEST + 1;
  questWithScene.submitTriggers = {{.type = TriggerEventType::tips, .actionType = TriggerEventType::guideNpcTalk},
                                   {.type = TriggerEventType::walk, .actionType = TriggerEventType::walkToNpc}};
  fill(*allTemplates::taskTemplateList, {quest, questWithScene});
  FakePlayer anna(clock, "anna", "安娜");
  auto& hero = game.world.player(anna.id)->hero;
  hero.skills[CUT] = 2;
  anna.send(MessageType::TASK_ACCEPT, {QUEST});
  EXPECT_EQ(anna.expect(MessageType::SYS_MESS).text, "你早已做到了！");
  EXPECT_TRUE(hero.quests.at(QUEST).finishedAtSeconds);
  anna.send(MessageType::TASK_ACCEPT, {questWithScene.taskId});
  clock.advance(100);
  EXPECT_FALSE(hero.quests.at(questWithScene.taskId).finishedAtSeconds) << "the scene would cover the last words";
}

TEST_F(WorldTest, AttacksMayArriveLateAndAllAtOnceButNotTooOften) {
  FakePlayer anna(clock, "anna", "安娜");
  anna.send(MessageType::JUMP_MAP, {MEADOW});
  ASSERT_TRUE(anna.receiveMap());
  anna.walk({{600, 600}});
  auto& hare = game.world.openZone(MEADOW)->monsters.begin()->second;
  hare.hp = 1'000'000;
  hare.powers.attack = 0;
  auto strike = [&](int blows, int pauseMs) {
    for (int blow = 0; blow < blows; ++blow) {
      anna.send(MessageType::PLAYER_ATTACK, {hare.id, HARE_TYPE, CUT, 0, 0});
      clock.advance(pauseMs, 10);
    }
  };
  for (int round = 0; round < 3; ++round) {  // one attack a second, but the connection stalls for four seconds
    clock.advance(4000);
    strike(4, 10);
    strike(5, 1000);
  }
  EXPECT_EQ(game.complaints.lines, std::vector<std::string>());
  strike(20, 500);
  ASSERT_FALSE(game.complaints.lines.empty());
  EXPECT_EQ(game.complaints.lines[0], "安娜 strikes with a skill that is still cooling");
}

TEST_F(WorldTest, ASkillWhoseTargetHasJustDiedHitsTheMonstersBesideIt) {
  FakePlayer anna(clock, "anna", "安娜");
  anna.send(MessageType::USER_FLY, {MEADOW, 600, 600});
  ASSERT_TRUE(anna.receiveMap());
  auto& player = *game.world.player(anna.id);
  player.hero.skills[BITE] = 1;  // a skill that also hits monsters beside its target
  auto& fallen = player.zone->monsters.begin()->second;
  fallen.hp = 0;
  fallen.respawnsAtMs = INT64_MAX;
  fallen.walk = {{player.place}, 400, clock.ms};  // died at the hero's place, with the other hares around
  for (int skill : {CUT, BITE}) {
    anna.send(MessageType::PLAYER_ATTACK, {fallen.id, HARE_TYPE, skill, 0, 0});
    auto blow = anna.receive(MessageType::TARGET_ATTACK, 100);
    EXPECT_EQ(blow && blow->targets[0].id != fallen.id, skill == BITE);
  }
  anna.dropMessages();
  auto& bite = *allTemplates::skillTemplateList->getTemplate(BITE);
  game.world.fight.attackWithFollower(player, SceneObjType::pet, {}, bite, {fallen.id, HARE_TYPE, BITE, 0, 0});
  EXPECT_FALSE(anna.receive(MessageType::TARGET_ATTACK, 100)) << "a pet begins no fight";
}

TEST_F(WorldTest, StepsMayArriveLateAndAllAtOnceButNobodyLeaps) {
  constexpr int AT_ONCE = 1'000'000;  // px a second
  FakePlayer anna(clock, "anna", "安娜");
  auto& hero = *game.world.player(anna.id);
  clock.advance(15000);  // the connection stalls
  anna.walk({{600, 200}, {600, 1000}, {200, 1000}, {200, 200}, {800, 200}}, AT_ONCE);
  clock.advance(1000);
  EXPECT_EQ(hero.place, anna.place);

  game.world.travel.relocate(hero, {200, 1000});
  clock.advance(10000);                                       // and again
  anna.send(MessageType::PLAYER_MOVE_STEP, {{600, 800}, 0});  // sent before the client knows that the hero was moved
  clock.advance(100);
  EXPECT_EQ(hero.place.y, 1000);
  EXPECT_EQ(game.complaints.lines, std::vector<std::string>());

  clock.advance(20000);
  anna.send(MessageType::PLAYER_MOVE_STEP, {{780, 1000}, 0});
  clock.advance(100);
  EXPECT_EQ(game.complaints.lines, std::vector<std::string>{"安娜 is faster than it can be"});
}

TEST_F(WorldTest, AHeroStruckFromOutOfSightIsToldOfTheBlow) {
  FakePlayer anna(clock, "anna", "安娜"), bo(clock, "bo", "阿波");
  auto &hero = *game.world.player(anna.id), &archer = *game.world.player(bo.id);
  archer.place = {hero.place.x, hero.place.y + 3 * GlobalData::BROST_HEIGHT};
  hero.hp = 1;
  anna.dropMessages();
  strikeUntilHurt(game.world.fight, archer, hero, 1);
  int reportedHp = 1;
  while (auto attack = anna.receive(MessageType::TARGET_ATTACK)) reportedHp = attack->targets.at(0).hits[0].currentHP;
  EXPECT_EQ(reportedHp, 0);
}

TEST_F(WorldTest, HeroesWhoArriveTogetherStandSideBySide) {
  FakePlayer anna(clock, "anna", "安娜"), bo(clock, "bo", "阿波");
  auto &hero = *game.world.player(anna.id), &mate = *game.world.player(bo.id);
  game.world.travel.travelTo(hero, MEADOW, MapPoint{600, 600});
  game.world.travel.travelTo(mate, MEADOW, MapPoint{600, 640});
  EXPECT_GE(sandbox::distance(hero.place, mate.place), 70);
}

TEST_F(WorldTest, AMonsterThatWalksIntoSightIsShown) {
  FakePlayer anna(clock, "anna", "安娜");
  auto& zone = *game.world.openZone(MEADOW);
  game.world.travel.travelTo(*game.world.player(anna.id), zone, MapPoint{100, 600});
  anna.receiveMap();
  auto& hare = zone.monsters.begin()->second;
  hare.place = {1700, 600};
  hare.walk = {{hare.place, {1200, 600}}, 400, clock.ms};
  hare.wandersAtMs = INT64_MAX;
  anna.dropMessages();
  auto seen = anna.expect(MessageType::MAP_MONSTER_INFO_UPDATE, 3000);
  ASSERT_EQ(seen.monsters.size(), 1u);
  EXPECT_EQ(seen.monsters[0].monsterId, hare.id);
}

TEST_F(WorldTest, MonstersStrikeBackAndADeadHeroCanRevive) {
  FakePlayer anna(clock, "anna", "安娜");
  game.world.players.at(anna.id)->hp = 5;
  anna.send(MessageType::JUMP_MAP, {MEADOW});
  ASSERT_TRUE(anna.receiveMap());
  anna.walk({{600, 600}});
  auto hares = anna.receive(MessageType::MAP_MONSTER_INFO_UPDATE);
  ASSERT_TRUE(hares);
  game.world.players.at(anna.id)->hp = 5;
  auto& hare = hares->monsters[0];
  anna.walk({{hare.x, hare.y}});
  anna.send(MessageType::PLAYER_ATTACK, {hare.monsterId, HARE_TYPE, CUT, hare.x, hare.y});
  bool dead = false;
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
  EXPECT_EQ(anna.expect(MessageType::TARGET_UPDATE_BLOOD).currentHP, 205);
}

TEST_F(WorldTest, APackAttacksTogetherPiercesArmourAndItsUnhurtMonstersGoHome) {
  FakePlayer anna(clock, "anna", "安娜");
  anna.send(MessageType::USER_FLY, {MEADOW, 600, 600});
  ASSERT_TRUE(anna.receiveMap());
  auto& player = *game.world.player(anna.id);
  player.hp = player.powers.maxHP = 10000;
  player.powers.defense = 100'000;
  auto& pack = player.zone->monsters;
  auto& hare = pack.begin()->second;
  hare.hp = hare.powers.maxHP = 1000;
  strikeUntilHurt(game.world.fight, player, hare, 1);
  auto hunters = [&] { return std::ranges::count(pack, player.id, [](auto& each) { return each.second.targetId; }); };
  EXPECT_EQ(hunters(), std::ssize(pack));
  strikeUntilHurt(game.world.fight, hare, player, 0);
  EXPECT_LT(player.hp, 9980);
  game.world.fight.endFightUnlessHunted(player);
  EXPECT_EQ(hunters(), 1);
}

TEST_F(WorldTest, APackSpreadsAroundItsTarget) {
  FakePlayer anna(clock, "anna", "安娜");
  anna.send(MessageType::USER_FLY, {MEADOW, 600, 600});
  ASSERT_TRUE(anna.receiveMap());
  auto& player = *game.world.player(anna.id);
  player.hp = player.powers.maxHP = 10000;
  auto& pack = player.zone->monsters;
  ASSERT_GT(pack.size(), 2u);
  for (auto& [id, hare] : pack) {
    hare.place = {400, 600};
    hare.walk.path = {hare.place};
    hare.targetId = anna.id;
  }
  clock.advance(6000);  // until they stand around the hero
  EXPECT_LT(player.hp, 10000);
  for (auto& [id, one] : pack)
    for (auto& [otherId, other] : pack)
      if (id < otherId) EXPECT_GT(sandbox::distance(one.place, other.place), 40) << "no two monsters stand in one place";
}

TEST_F(WorldTest, ABadlyWoundedHeroDrinksAPotion) {
  FakePlayer anna(clock, "anna", "安娜");
  auto& player = *game.world.player(anna.id);
  auto& hare = game.world.openZone(MEADOW)->monsters.begin()->second;
  auto drunkWhenStruckAt = [&](int hp) {
    int carried = game.world.bag.count(player.hero, POTION);
    player.hp = hp;
    game.world.fight.strike(hare, {&player}, *sandbox::Fight::basicAttackOf(Career{0}), 1, player.place);
    return carried - game.world.bag.count(player.hero, POTION);
  };
  int half = player.powers.maxHP / 2;
  EXPECT_EQ(drunkWhenStruckAt(player.powers.maxHP), 0);
  player.hp = half;
  // Potions that the player takes by hand have a cooldown of their own.
  anna.send(MessageType::GOODS_BATCH_USE, {sandbox::Bag::FIRST_BAG_SLOT, 1});
  clock.advance(100);
  EXPECT_EQ(drunkWhenStruckAt(half), 1);
  EXPECT_GT(player.hp, half);
  EXPECT_EQ(drunkWhenStruckAt(half), 0) << "the last potion is still cooling down";
  clock.advance(allTemplates::goodsTemplateList->getTemplate(POTION)->coolDown);
  EXPECT_EQ(drunkWhenStruckAt(half), 1);
}

TEST_F(WorldTest, AMonsterLetsGoOfAHeroWhoStopsFightingAndHealsOnlyLater) {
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
  EXPECT_LT(hare.hp, 1000);
  clock.waitUntil([&] { return hare.hp == 1000; });
}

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

TEST_F(WorldTest, ABossAndItsHelpersTurnToTheHeroWhoGoesOnFighting) {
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
  boss.hp = 700'000;
  boss.powers.maxHP = 1'000'000;
  auto strikes = [&](const FakePlayer& one) {
    game.world.fight.strike(*game.world.player(one.id), {&boss}, *sandbox::Fight::basicAttackOf(Career{1}), 1, boss.place);
    clock.advance(1000);
  };
  auto hunters = [&](const FakePlayer& one) {
    return std::ranges::count(monsters, one.id, [](auto& each) { return each.second.targetId; });
  };
  strikes(anna);
  strikes(ben);
  EXPECT_EQ(hunters(anna), 3);
  int last = monsters.rbegin()->first;
  for (int i = 0; i < 8; ++i) strikes(ben);
  EXPECT_EQ(hunters(ben), 3);
  strikes(anna);
  clock.advance(3000);  // anna steps out of a ring
  game.world.player(ben.id)->hp = 1;
  clock.waitUntil([&] { return !game.world.player(ben.id)->isAlive(); });  // struck by one of them, which then stands still for a moment
  clock.advance(100);
  EXPECT_EQ(hunters(anna), 3) << "ben has fallen";
  EXPECT_EQ(monsters.rbegin()->first, last) << "a boss calls its helpers only once";
}

TEST_F(WorldTest, ABossIsDazedWhenTheHeroAvoidsItsLeap) {
  putKingOnMeadow();
  for (bool stepsAside : {false, true}) {
    FakePlayer anna(clock, stepsAside ? "ben" : "anna", stepsAside ? "阿本" : "安娜");
    anna.send(MessageType::USER_FLY, {MEADOW, 600, 600});
    ASSERT_TRUE(anna.receiveMap());
    auto& player = *game.world.player(anna.id);
    player.hp = player.powers.maxHP = 1'000'000;
    auto& boss = game.world.openZone(MEADOW)->monsters.begin()->second;
    clock.waitUntil([&] { return !boss.targetId; });  // it has noticed that the hero before has left
    boss.hp = boss.powers.maxHP = 1'000'000;
    boss.powers.hit = 1000;  // hardly ever misses
    strikeUntilHurt(game.world.fight, player, boss, 1);
    anna.expect(MessageType::TARGET_ATTACKED_WAITING, 15000);
    if (stepsAside) game.world.travel.relocate(player, {player.place.x, player.place.y + 200});
    clock.advance(2200);  // until the boss is in the air
    int hp = player.hp;
    clock.advance(1500);  // it lands, and strikes the hero or is dazed
    EXPECT_EQ(player.hp == hp, stepsAside);
    EXPECT_EQ(hp - player.hp >= player.powers.maxHP / 5, !stepsAside) << "whatever the armour";
    if (stepsAside) {
      anna.dropMessages();
      boss.hp = 400'000;
      strikeUntilHurt(game.world.fight, player, boss, 1);
      EXPECT_FALSE(anna.receive(MessageType::SCENE_WORD_SHOW, 1500)) << "a dazed boss begins no stage";
      EXPECT_TRUE(anna.receive(MessageType::SCENE_WORD_SHOW, 2000));
    }
    game.world.removePlayer(player);
    clock.advance(100);
  }
}

TEST_F(WorldTest, AKingTriesAgainSoonerWhenItMissesAHeroWhoHasTrainedMuch) {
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
    king.powers.attack = 0;
    king.hp = king.powers.maxHP / 10 * 9;
    strikeUntilHurt(game.world.fight, player, king, 1);
    anna.expect(MessageType::TARGET_ATTACKED_WAITING, 15000);
    game.world.travel.relocate(player, {player.place.x, player.place.y + 200});
    clock.advance(2500);  // until the king has missed
    king.hp = king.powers.maxHP / 10 * 4;
    strikeUntilHurt(game.world.fight, player, king, 1);
    EXPECT_EQ(anna.receive(MessageType::TARGET_ATTACKED_WAITING, 5000).has_value(), isStrong);
    int hp = player.hp;
    clock.advance(1500);
    EXPECT_GT(player.hp, hp * 9 / 10) << "the hero still has time to step aside";
    game.world.removePlayer(player);
    clock.advance(100);
  }
}

TEST_F(WorldTest, ABossDoesNotHitAHeroWhoHasArrivedAfterItsWarning) {
  putKingOnMeadow();
  FakePlayer anna(clock, "anna", "安娜"), ben(clock, "ben", "阿本");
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
  game.world.travel.relocate(newcomer, fighter.place);
  clock.advance(3000);
  EXPECT_LT(fighter.hp, 800'001);
  EXPECT_EQ(newcomer.hp, 1'000'000);
}

TEST_F(WorldTest, AHeavyBlowCostsAHeroMoreTheFurtherTheAttackerIsAboveTheHero) {
  putKingOnMeadow();
  FakePlayer anna(clock, "anna", "安娜"), ben(clock, "ben", "阿本");
  auto& boss = game.world.openZone(MEADOW)->monsters.begin()->second;
  auto &equal = *game.world.player(anna.id), &weaker = *game.world.player(ben.id);
  equal.level = boss.level;
  weaker.level = boss.level - 15;
  for (auto* player : {&equal, &weaker}) player->hp = player->powers.maxHP = 1'000'000;
  game.world.fight.strike(boss, {&equal, &weaker}, *sandbox::Fight::basicAttackOf(Career{0}), 1, boss.place, 20);
  EXPECT_EQ(equal.hp, 800'000);
  EXPECT_EQ(weaker.hp, 650'000);
}

TEST_F(WorldTest, ABossInADungeonRestsHoweverFastItLosesHealthUnlessTheHeroIsStrong) {
  putKingOnMeadow();
  FakePlayer anna(clock, "anna", "安娜");
  anna.send(MessageType::USER_FLY, {MEADOW, 600, 600});
  ASSERT_TRUE(anna.receiveMap());
  auto& player = *game.world.player(anna.id);
  player.hp = player.powers.maxHP = 1'000'000;
  player.zone->isInstance = true;
  auto& boss = player.zone->monsters.begin()->second;
  for (int enemyStrength : {1, 2}) {
    boss.enemyStrength = enemyStrength;
    boss.hp = boss.powers.maxHP = 1'000'000;
    strikeUntilHurt(game.world.fight, player, boss, 1);
    boss.hp = 490'000;  // the stage at half its health begins with a rest of 6 s
    EXPECT_EQ(anna.receive(MessageType::TARGET_ATTACKED_WAITING, 5000).has_value(), enemyStrength == 2);
    if (enemyStrength == 1) EXPECT_TRUE(anna.receive(MessageType::TARGET_ATTACKED_WAITING, 5000));
    game.world.monsters.stopHunting(boss);
    clock.advance(100);
    anna.dropMessages();
  }
}

TEST_F(WorldTest, WhoFallsToABossRevivesNearbyAndFindsItWounded) {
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
  player.hp = 1;
  strikeUntilHurt(game.world.fight, boss, player, 0);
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
  strikeUntilHurt(game.world.fight, *game.world.player(anna.id), boss, 1);
  clock.advance(100);
  EXPECT_LE(boss.hp, lastHp);
}

TEST_F(WorldTest, ABossRepeatsNoStageForAHeroWhoComesBackToIt) {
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
  EXPECT_EQ(countSpeeches(mate, 740'000), 1);
  EXPECT_EQ(countSpeeches(player, 740'000), 0);
  EXPECT_LT(boss.hp, 700'000);
}

// People in the story quote these words.
TEST_F(WorldTest, AKingSpeaksItsLastWordsEvenIfOneBlowKillsIt) {
  constexpr int LAST_WORDS = 720164;
  putKingOnMeadow();
  FakePlayer anna(clock, "anna", "安娜");
  anna.send(MessageType::USER_FLY, {MEADOW, 600, 600});
  ASSERT_TRUE(anna.receiveMap());
  auto& king = game.world.openZone(MEADOW)->monsters.begin()->second;
  king.hp = 1;
  strikeUntilHurt(game.world.fight, *game.world.player(anna.id), king, 1);
  auto words = anna.receive(MessageType::SCENE_WORD_SHOW);
  ASSERT_TRUE(words);
  EXPECT_EQ(words->textId, LAST_WORDS);
}

TEST_F(WorldTest, AHeroKeepsALevelThatNowNeedsMoreExperience) {
  int64_t id = FakeClient(clock).enter("anna", "安娜")->userId;
  clock.advance(100);
  game.store.hero(id)->level = 3;
  FakeClient anna(clock);
  anna.login("anna");
  anna.send(MessageType::ACCOUNT_SELECT, {id});
  EXPECT_EQ(anna.expect(MessageType::LOGIN).self.exp, 1060);
}

TEST_F(WorldTest, AHeroInsideANewWallIsMovedToFreeGround) {
  FakePlayer anna(clock, "anna", "安娜");
  for (auto asleep : {IN_THE_WALL, SHUT_IN}) {
    game.world.player(anna.id)->place = asleep;
    anna.login("anna", anna.id);
    anna.enterMap(-1);
    EXPECT_NE(anna.place, asleep);
    anna.walk({{anna.place.x - 200, anna.place.y - 100}});
  }
  EXPECT_EQ(game.complaints.lines, std::vector<std::string>());
}

TEST_F(WorldTest, FriendsWhoArriveAtOnePlaceStandBesideEachOther) {
  FakePlayer anna(clock, "anna", "安娜"), bo(clock, "bo", "阿波");
  EXPECT_GE(sandbox::distance(anna.place, bo.place), 75);
  for (auto* player : {&anna, &bo}) {
    player->send(MessageType::USER_FLY, {MEADOW, 500, 600});
    player->receiveMap();
  }
  EXPECT_GE(sandbox::distance(anna.place, bo.place), 75);
}

TEST_F(WorldTest, AFlightToAPlaceOutsideTheMapEndsOnTheMap) {
  FakePlayer anna(clock, "anna", "安娜");
  anna.send(MessageType::USER_FLY, {MEADOW, INT_MIN, INT_MIN});
  ASSERT_TRUE(anna.receiveMap());
  EXPECT_TRUE(game.world.openZone(MEADOW)->ground->isFree(anna.place));
}

// A client may ask for another journey before it knows that its hero is travelling, or dead.
TEST_F(WorldTest, AHeroWhoIsTravellingOrDeadStartsNoOtherJourney) {
  FakePlayer anna(clock, "anna", "安娜");
  anna.dropMessages();
  anna.send(MessageType::JUMP_MAP, {MEADOW});
  anna.send(MessageType::MAP_ENTER, {TO_MEADOW});
  ASSERT_TRUE(anna.receiveMap());
  EXPECT_FALSE(anna.receive(MessageType::MAP_ENTER));
  game.world.player(anna.id)->hp = 0;
  anna.send(MessageType::USER_FLY, {CITY, 600, 600});
  EXPECT_FALSE(anna.receive(MessageType::MAP_ENTER));
  EXPECT_EQ(game.complaints.lines, std::vector<std::string>());
}

TEST_F(WorldTest, HerbsCanBeGatheredAndGrowAgain) {
  FakePlayer anna(clock, "anna", "安娜");
  anna.send(MessageType::JUMP_MAP, {MEADOW});
  anna.receiveMap();
  anna.walk({{420, 200}});
  auto herbs = anna.receive(MessageType::MAP_COLLECT_UPDATE);
  ASSERT_TRUE(herbs);
  int herb = herbs->points[0].collectId;
  anna.dropMessages();
  anna.send(MessageType::MAP_COLLECT_START, {herb, HERB});
  anna.send(MessageType::PLAYER_COLLECT);  // after a stall of the connection, both requests arrive together
  EXPECT_EQ(anna.expect(MessageType::MAP_COLLECT_FAIL).collectId, herb) << "otherwise the client counts the herb as gathered";
  anna.send(MessageType::MAP_COLLECT_START, {herb, HERB});
  clock.advance(2000);
  anna.send(MessageType::PLAYER_COLLECT);
  EXPECT_FALSE(anna.expect(MessageType::MAP_COLLECT_UPDATE).points.at(0).exists);
  EXPECT_TRUE(anna.expect(MessageType::MAP_COLLECT_UPDATE, 30000).points.at(0).exists);
  EXPECT_EQ(game.complaints.lines, std::vector<std::string>()) << "a stalled connection is not the client's fault";
}

TEST_F(WorldTest, AHerbIsForAllWhoGatherItAtTheSameTimeExceptRivals) {
  FakePlayer anna(clock, "anna", "安娜"), bo(clock, "bo", "阿波"), rival(clock, "cai", "小蔡");
  int herb = 0;
  for (auto* player : {&anna, &bo, &rival}) {
    player->send(MessageType::USER_FLY, {MEADOW, 420, 200});
    player->receiveMap();
    herb = game.world.player(player->id)->zone->spots.begin()->first;
    player->send(MessageType::MAP_COLLECT_START, {herb, HERB});
    clock.advance(1000);
  }
  game.world.player(rival.id)->side = 1;
  auto copper = [&](const FakePlayer& player) { return game.world.player(player.id)->hero.copper; };
  int64_t before = copper(rival);
  anna.send(MessageType::PLAYER_COLLECT);
  clock.advance(100);
  for (auto* player : {&anna, &bo}) EXPECT_GT(copper(*player), before);
  EXPECT_EQ(copper(rival), before);
}

TEST_F(WorldTest, ImpossibleRequestsAreComplainedAbout) {
  FakePlayer anna(clock, "anna", "安娜");
  auto step = [&](int distance) { anna.send(MessageType::PLAYER_MOVE_STEP, {{anna.place.x + distance, anna.place.y}, 0}); };
  auto send = [&]<class Request>(ClientMessage<Request> type, const std::type_identity_t<Request>& request) {
    return [&anna, type, request] { anna.send(type, request); };
  };
  struct Case {
    const char* complaint;
    std::function<void()> sin;
  };
  const Case cases[] = {
      {"is faster than it can be", [&] { step(900); }},
      {"walks through a wall", [&] { step(100); }},
      {"takes gate 1, which is not there", send(MessageType::MAP_ENTER, {TO_MEADOW})},
      {"travels to map 5, which is not there", send(MessageType::JUMP_MAP, {5})},
      {"strikes with skill 7, which it has not learned", send(MessageType::PLAYER_ATTACK, AttackRequest{1, 11, 7, 0, 0})},
      {"uses what is not in its bag", send(MessageType::GOODS_USE, {1})},
      {"puts something where it does not belong", send(MessageType::GOODS_MOVE, {30, 5, 1})},
      {"sells what it cannot sell", send(MessageType::GOODS_SELL, {30, 1})},
      {"takes quest 9, which does not exist", send(MessageType::TASK_ACCEPT, TaskRequest{9})},
      {"hands in quest 1, which it does not have", send(MessageType::TASK_SUBMIT, {QUEST})},
  };
  for (auto& one : cases) {
    game.complaints.lines.clear();
    anna.enterMap(-1);
    one.sin();
    clock.advance(100);
    EXPECT_EQ(game.complaints.lines, std::vector<std::string>{std::string("安娜 ") + one.complaint});
  }
}

TEST_F(WorldTest, BotsWalkHuntAndTalk) {
  game.world.bots.botsPerMap = 4;
  FakePlayer anna(clock, "anna", "安娜");
  anna.send(MessageType::JUMP_MAP, {MEADOW});
  auto around = anna.receiveMap();
  ASSERT_TRUE(around);
  EXPECT_GT(around->players.size(), 1u);
  EXPECT_TRUE(anna.receive(MessageType::PLAYER_MOVE, 60000));
  EXPECT_TRUE(anna.receive(MessageType::CHAT, 300000));

  for (auto& one : game.world.bots.roster()) game.world.bots.removeFromMap(one.id);
  anna.dropMessages();
  anna.send(MessageType::JUMP_MAP, {MEADOW});
  EXPECT_GT(anna.receiveMap()->players.size(), 1u) << "other bots have taken their place";
}

TEST_F(WorldTest, BotsLeaveAMonsterToTheHumanPlayerWhoAttacksIt) {
  game.world.bots.botsPerMap = 4;
  FakePlayer anna(clock, "anna", "安娜");
  anna.send(MessageType::JUMP_MAP, {MEADOW});
  ASSERT_TRUE(anna.receiveMap());
  auto& player = *game.world.player(anna.id);
  auto& hares = player.zone->monsters;
  auto& hunter = *std::ranges::find_if(player.zone->players, [](auto& each) { return each.first >= sandbox::FIRST_BOT_ID; })->second;
  for (auto& [id, hare] : hares) {
    hare.hp = hare.powers.maxHP = 100'000;
    hare.place = hare.home = hunter.place;
    hare.walk.path = {hare.place};
  }
  auto hunted = [&] { return std::ranges::find_if(hares, [](auto& each) { return each.second.targetId >= sandbox::FIRST_BOT_ID; }); };
  for (int seconds = 0; seconds < 300 && hunted() == hares.end(); ++seconds) clock.advance(1000);
  ASSERT_NE(hunted(), hares.end());
  auto& prey = hunted()->second;
  game.world.fight.strike(player, {&prey}, *sandbox::Fight::basicAttackOf(Career{1}), 1, prey.place);
  EXPECT_EQ(prey.targetId, anna.id);
  int left = prey.hp;
  clock.advance(6000);  // longer than bots pause between two blows
  EXPECT_EQ(prey.hp, left);
}

TEST_F(WorldTest, ABossStandsBesideItsTarget) {
  FakePlayer anna(clock, "anna", "安娜");
  auto& player = *game.world.player(anna.id);
  auto row = *allTemplates::monsterTemplateList->getTemplate(HARE);
  row.isBoss = true;
  auto& boss = game.world.monsters.spawn(*player.zone, row, {500, 600});
  boss.powers.attack = 0;
  boss.targetId = anna.id;
  struct Case {
    const char* what;
    MapPoint hero, boss;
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
    boss.walk.path = {from};
    clock.advance(4000);  // until the boss stands
    EXPECT_EQ(boss.place, (MapPoint{hero.x + aside, hero.y})) << what;
  }
}

TEST_F(WorldTest, ABossWaitsForAHeroWhoRunsToItAndStopsWhenItIsHeld) {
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
  EXPECT_EQ(boss.place, (MapPoint{615, 600}));
  EXPECT_TRUE(anna.receive(MessageType::MAP_MONSTER_MOVE));
  EXPECT_FALSE(anna.receive(MessageType::MAP_MONSTER_MOVE)) << "it stands at the right place already";

  player.path.clear();
  EXPECT_FALSE(anna.expect(MessageType::MAP_MONSTER_MOVE).path.points.empty());
  clock.advance(100);
  game.world.monsters.holdStill(boss, 1000);
  EXPECT_TRUE(anna.expect(MessageType::MAP_MONSTER_MOVE).path.points.empty());
}

TEST_F(WorldTest, AMonsterWithoutAWayHomeIsPutThere) {
  FakePlayer anna(clock, "anna", "安娜");
  anna.send(MessageType::USER_FLY, {MEADOW, 1200, 600});
  ASSERT_TRUE(anna.receiveMap());
  auto& hare = game.world.player(anna.id)->zone->monsters.begin()->second;
  hare.place = {1100, 600};
  hare.walk.path = {hare.place};  // behind the wall
  game.world.monsters.stopHunting(hare);
  clock.waitUntil([&] { return sandbox::distance(hare.place, hare.home) < 100; });
}

TEST_F(WorldTest, AVictoryCountsForTheQuestsOfTheTeamAndOfAllWhoHaveHitTheMonster) {
  FakePlayer anna(clock, "anna", "安娜"), bo(clock, "bo", "阿波");
  bo.send(MessageType::TASK_ACCEPT, {QUEST});
  clock.advance(100);
  auto missing = [&] { return game.world.player(bo.id)->hero.quests.at(QUEST).remaining.at(0); };
  auto& hare = game.world.openZone(MEADOW)->monsters.begin()->second;
  auto annaWins = [&] { game.world.callHook(&sandbox::Feature::onMonsterKilled, hare, *game.world.player(anna.id)); };
  fill(*allTemplates::activityTemplateList, {{.templateId = 8, .count = 2, .activity = 15}});
  bo.dropMessages();
  annaWins();
  EXPECT_EQ(missing(), 3);
  EXPECT_FALSE(bo.receive(MessageType::BRISK_INFO));
  game.world.feature<sandbox::Teams>().unite(anna.id, bo.id);
  game.world.travel.relocate(*game.world.player(bo.id), {1900, 1000});
  annaWins();
  EXPECT_EQ(missing(), 2) << "at the other end of the map";
  EXPECT_TRUE(bo.receive(MessageType::BRISK_INFO)) << "the daily activity counts as well";
  bo.send(MessageType::TEAM_QUIT);
  clock.advance(100);
  game.world.callHook(&sandbox::Feature::onMonsterHit, hare, *game.world.player(bo.id), 1);
  annaWins();
  EXPECT_EQ(missing(), 1);
  game.world.player(bo.id)->level = 20;
  annaWins();
  EXPECT_EQ(missing(), 1) << "the levels differ too much";
}

TEST_F(WorldTest, ABossLeavesLootForAllWhoHaveHitIt) {
  putKingOnMeadow();
  FakePlayer anna(clock, "anna", "安娜"), bo(clock, "bo", "阿波"), eve(clock, "eve", "小夜");
  for (auto* client : {&anna, &bo, &eve}) {
    client->send(MessageType::USER_FLY, {MEADOW, 600, 600});
    ASSERT_TRUE(client->receiveMap());
  }
  auto& meadow = *game.world.openZone(MEADOW);
  auto& king = meadow.monsters.begin()->second;
  game.world.callHook(&sandbox::Feature::onMonsterHit, king, *game.world.player(bo.id), 1);
  game.world.callHook(&sandbox::Feature::onMonsterKilled, king, *game.world.player(anna.id));
  std::set<int64_t> owners;
  for (auto& [id, drop] : meadow.drops) owners.insert(drop.ownerId);
  EXPECT_EQ(owners, (std::set{anna.id, bo.id}));
}

TEST_F(WorldTest, PotionsTakenByHandShareACooldownAlsoSeveralAtOnce) {
  FakePlayer anna(clock, "anna", "安娜");
  auto& player = *game.world.player(anna.id);
  auto drunk = [&](int count) {
    int carried = game.world.bag.count(player.hero, POTION);
    player.hp = 1;
    anna.send(MessageType::GOODS_BATCH_USE, {sandbox::Bag::FIRST_BAG_SLOT, count});
    clock.advance(100);
    return carried - game.world.bag.count(player.hero, POTION);
  };
  EXPECT_EQ(drunk(2), 2);
  EXPECT_EQ(drunk(2), 0);
  clock.advance(allTemplates::goodsTemplateList->getTemplate(POTION)->coolDown);
  EXPECT_EQ(drunk(1), 1);
}

}  // namespace
