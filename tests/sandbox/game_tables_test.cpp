// Tests whether the tables and maps built from assets/ work with the rules of the sandbox server, from the first quests on.
#include "data/static/copies/copy_id.h"
#include "data/static/copies/copy_template.h"
#include "data/static/hero/experience_template.h"
#include "data/static/hero/skill_template.h"
#include "data/static/table/table_loader.h"
#include "data/static/tasks/task_static_info.h"
#include "data/static/tasks/task_template.h"
#include "data/static/world/collect_template.h"
#include "data/static/world/gate_template.h"
#include "data/static/world/map_template.h"
#include "data/static/world/monster_template.h"
#include "data/static/world/npc_template.h"
#include "data/static/world/pk_mode_type.h"
#include "protocol/behavior_type.h"
#include "protocol/boxes.h"
#include "protocol/daily.h"
#include "protocol/forge.h"
#include "protocol/hero.h"
#include "protocol/outfits.h"
#include "protocol/system.h"
#include "protocol/tasks.h"
#include "protocol/treasure_hunt.h"
#include "sandbox/bag/bag.h"
#include "sandbox/character/growth.h"
#include "sandbox/child/children.h"
#include "sandbox/companions/companions.h"
#include "sandbox/copies/copies.h"
#include "sandbox/copies/dungeon_bots.h"
#include "sandbox/fight/monsters.h"
#include "sandbox/map/sight.h"
#include "sandbox/map/travel.h"
#include "sandbox/tasks/quests.h"
#include "sandbox/team/teams.h"
#include "tests/sandbox/fake_player.h"
#include "tests/support/strike.h"

TEST(GameTables, BeginnersOfEachCareerWinTheFirstQuests) {
  ASSERT_TRUE(loadTables()) << "build the target \"resources\", and start the test in the project's folder";

  for (int career = 1; career <= 6; ++career) {
    SCOPED_TRACE("career " + std::to_string(career));
    sandbox::Sandbox game;
    game.world.bots.botsPerMap = 0;
    Clock clock{game};
    FakePlayer hero(clock, "anna", "安娜", career);
    auto& player = *game.world.players.at(hero.id);
    for (int quest : {1, 2}) {
      hero.dropMessages();
      hero.send(MessageType::TASK_ACCEPT, {quest});
      EXPECT_EQ(hero.expect(MessageType::TASK_UPDATE).tasks.at(0).justAccepted, 1);
      auto& mission = allTemplates::taskTemplateList->getTemplate(quest)->taskMissions.at(0);
      for (auto& goal : mission.data)
        for (int64_t left = goal.count; left > 0; --left) {
          auto& row = *allTemplates::monsterTemplateList->getTemplate(goal.id);
          hero.dropMessages();
          auto home = sandbox::toMapPoint(row.places.at(0));
          hero.send(MessageType::USER_FLY, {row.sceneId, home.x, home.y});
          ASSERT_TRUE(hero.receiveMap());
          auto seen = hero.expect(MessageType::MAP_MONSTER_INFO_UPDATE).monsters;
          std::erase_if(seen, [&](auto& monster) { return monster.templateId != row.monsterId; });
          ASSERT_FALSE(seen.empty());
          auto prey = std::ranges::min(seen, {}, [&](auto& monster) { return sandbox::distance({monster.x, monster.y}, hero.place); });
          hero.send(MessageType::USER_FLY, {row.sceneId, prey.x, prey.y});
          ASSERT_TRUE(hero.receiveMap());
          EXPECT_GT(hero.killMonster(prey, row.serverMonsterType, sandbox::Fight::basicAttackOf(Career{career})->templateId), 0);
          EXPECT_GT(player.hp, player.powers.maxHP / 4);
        }
      ASSERT_EQ(game.complaints.lines, std::vector<std::string>());
      hero.dropMessages();
      EXPECT_TRUE(hero.handIn(quest));
    }
    EXPECT_GE(player.level, 2);
  }
}

TEST(GameTables, TheWayFromAGateToAnNpcDoesNotLeadThroughTheGateAgain) {
  constexpr double GATE_REACH = 150, TALK = 100;  // distances in px at which the client enters a gate and talks to an NPC
  ASSERT_TRUE(loadTables());
  sandbox::Sandbox game;
  Clock clock{game};
  FakePlayer hero(clock, "anna", "安娜");
  auto& player = *game.world.players.at(hero.id);
  for (auto& gate : allTemplates::gateTemplateList->getTemplates()) {
    game.world.travel.travelTo(player, gate.nextMapId);
    game.world.travel.travelTo(player, gate.mapId);
    for (auto& npc : allTemplates::npcTemplateList->getTemplates()) {
      if (npc.mapId != gate.mapId) continue;
      MapPoint place{npc.sceneX, npc.sceneY};
      double way = sandbox::distance(player.place, place);
      for (double walked = 0; walked < way - TALK; walked += 10)
        ASSERT_GT(sandbox::distance(sandbox::pointBetween(player.place, place, walked / way), {gate.x, gate.y}), GATE_REACH) << npc.name;
    }
  }
}

TEST(GameTables, AHeroOfTheTrialServerBeginsRichAndAtAHighLevel) {
  ASSERT_TRUE(loadTables());
  sandbox::Sandbox game;
  Clock clock{game};
  auto login = FakeClient(clock, sandbox::TRIAL_SERVER).enter("anna", "安娜");
  ASSERT_TRUE(login);
  EXPECT_GE(login->self.detail.figure.level, 60);
  EXPECT_GT(login->self.money.gold, 10000);
  auto& hero = *game.world.hero(login->userId);
  constexpr int FIRST_QUEST = 1, LAST_QUEST = 118, CHILD_QUEST = 98;
  for (int quest : {FIRST_QUEST, LAST_QUEST, CHILD_QUEST}) EXPECT_TRUE(hero.quests[quest].finishedAtSeconds) << quest;
  EXPECT_LT(std::ssize(hero.items), hero.bagSize) << "the materials of all features have to leave room in the bag";
  EXPECT_EQ(game.complaints.lines, std::vector<std::string>());
}

struct HeroInGameTables : testing::Test {
  static void SetUpTestSuite() { ASSERT_TRUE(loadTables()); }

  sandbox::Sandbox game;
  Clock clock{game};
  FakePlayer anna{clock, "anna", "安娜"};
  sandbox::Player& player = *game.world.player(anna.id);

  void strike(sandbox::Fighter& attacker, sandbox::Fighter& target) {  // until a blow hits
    auto& skill = *sandbox::Fight::basicAttackOf(Career{attacker.kind == SceneObjType::player ? 1 : 0});
    int hp = target.hp;
    while (target.hp == hp) game.world.fight.strike(attacker, {&target}, skill, 1, target.place);
  }
  void defeat(sandbox::Fighter& attacker, sandbox::Fighter& target) {
    target.hp = 1;
    strike(attacker, target);
  }
  // The hero can stand any attack there.
  void goToBoss(FakePlayer& client, int bossId) {
    auto& hero = *game.world.player(client.id);
    auto& row = *allTemplates::monsterTemplateList->getTemplate(bossId);
    MapPoint home = sandbox::toMapPoint(row.places.at(0));
    game.world.growth.addExperience(hero, allTemplates::experienceTemplateList->totalExpAt(row.level));
    hero.hp = hero.powers.maxHP = 1'000'000;
    client.dropMessages();
    client.send(MessageType::USER_FLY, {row.sceneId, home.x - 100, home.y});
    ASSERT_TRUE(client.receiveMap());
  }
  static sandbox::Monster& bossNear(const sandbox::Player& hero) {
    return std::ranges::find_if(hero.zone->monsters, [](auto& entry) { return entry.second.row->isBoss; })->second;
  }
};

TEST_F(HeroInGameTables, AHeroWhoLeftAFirstDungeonTooEarlyStillGetsItsCompanion) {
  constexpr int HORSE = 38, PET = 39;  // the quests whose dungeons bring these companions
  auto has = [&](CompanionKind::Kind kind) {
    return game.world.feature<sandbox::Companions>().read(*game.world.hero(anna.id), kind).stage > 0;
  };
  auto handIn = [&](int quest) { game.world.player(anna.id)->hero.quests[quest].finishedAtSeconds = 1; };
  handIn(HORSE);
  game.world.reportDeed(*game.world.player(anna.id), {sandbox::Deed::questDone, 1, HORSE});
  EXPECT_TRUE(has(CompanionKind::rider));
  handIn(PET);  // the quest is finished, but its completion, which hands over the pet, was not reported
  game.world.removePlayer(*game.world.player(anna.id));
  EXPECT_FALSE(has(CompanionKind::pet));
  anna.login("anna", anna.id);
  clock.advance(100);
  EXPECT_TRUE(has(CompanionKind::pet));
}

TEST_F(HeroInGameTables, AnOldChestHoldsATreasureAndIsNotFilledSoon) {
  constexpr int CHEST = 1003, FORGING_STONE = 101001;
  auto& row = *allTemplates::collectTemplateList->getTemplate(CHEST);
  MapPoint place = sandbox::toMapPoint(row.places.at(0));
  player.level = row.minLevel;
  anna.send(MessageType::USER_FLY, {row.mapId, place.x, place.y});
  ASSERT_TRUE(anna.receiveMap());
  auto isChest = [&](auto& entry) { return entry.second.row == &row && sandbox::distance(entry.second.place, place) < 100; };
  auto& spot = std::ranges::find_if(player.zone->spots, isChest)->second;
  anna.send(MessageType::MAP_COLLECT_START, {spot.id, CHEST});
  clock.advance(row.collectTime);
  anna.send(MessageType::PLAYER_COLLECT);
  clock.advance(100);
  EXPECT_GT(game.world.bag.count(player.hero, FORGING_STONE), 0);
  EXPECT_GT(spot.respawnsAtMs, game.world.nowMs + 60'000);
}

TEST_F(HeroInGameTables, ABrokenJarOfOilBurnsTheDemonsAroundIt) {
  constexpr int OIL_CAVE = 20003, JAR = 20023;
  player.level = 50;
  anna.send(MessageType::ENTER_COPY, {OIL_CAVE, 1});
  anna.receiveMap();
  clock.advance(3000);  // until the demons have come
  auto& monsters = player.zone->monsters;
  auto isJar = [](auto& entry) { return entry.second.row->monsterId == JAR; };
  auto& jar = std::ranges::find_if(monsters, isJar)->second;
  for (int blow = 0; blow < 50 && jar.isAlive(); ++blow)
    game.world.fight.strike(player, {&jar}, *sandbox::Fight::basicAttackOf(Career{1}), 1, jar.place);
  clock.advance(1000);
  auto isUnhurt = [](auto& entry) { return entry.second.hp == entry.second.powers.maxHP; };
  EXPECT_EQ(std::ranges::count_if(monsters, isUnhurt), std::ranges::count_if(monsters, isJar) - 1) << "only the other jars are unhurt";
}

TEST_F(HeroInGameTables, WhoFallsInARealmRevivesWhereHeroesEnterIt) {
  auto& copies = game.world.feature<sandbox::Copies>();
  copies.join(*copies.openRun(CopyId::SKYDREAMLAND, 1), player);
  MapPoint entry = player.revivalPlace.value();
  anna.receiveMap();
  defeat(player.zone->monsters.begin()->second, player);
  anna.send(MessageType::PLAYER_RELIVE, {PlayerRevivalRequest::atPoint});
  anna.receiveMap();
  EXPECT_EQ(player.place, entry);
}

TEST_F(HeroInGameTables, InARealmClientsShowEverybodyAsReadyToFight) {
  auto& copies = game.world.feature<sandbox::Copies>();
  copies.join(*copies.openRun(CopyId::SKYDREAMLAND, 1), player);
  EXPECT_EQ(anna.receiveMap()->players.at(0).figure.pkMode, PKmodeType::CLUB);
  anna.dropMessages();
  anna.send(MessageType::PLAYER_PKMODE_CHANGE, {PKmodeType::PEACE});
  EXPECT_FALSE(anna.receive(MessageType::PLAYER_PKMODE_CHANGE, 500));
  game.world.removePlayer(player);
  anna.login("anna", anna.id);
  EXPECT_EQ(anna.enterMap(-1)->players.at(0).figure.pkMode, PKmodeType::PEACE);
}

TEST_F(HeroInGameTables, AHealingSkillAtFullLifeHealsTheNextWounds) {
  constexpr int HEALING = 103;
  player.hero.skills[HEALING] = 1;
  anna.send(MessageType::PLAYER_ATTACK, {anna.id, SceneObjType::player, HEALING, 0, 0});
  clock.advance(1000, 100);
  int maxHp = player.powers.maxHP;
  player.hp = maxHp / 2;
  clock.advance(3000, 100);  // the skill heals for a while
  EXPECT_EQ(player.hp, maxHp / 2 + maxHp / 10);
}

// Otherwise, healing would replace stepping aside.
TEST_F(HeroInGameTables, AHeavyBlowHitsForSureAndSpoilsHealing) {
  constexpr int HEALING = 103, MIN_DAMAGE_PERCENT = 20;
  player.hero.skills[HEALING] = 3;  // restores three tenths
  player.powers.dodge = 10'000;
  int tenth = player.powers.maxHP / 10;
  auto healAndCountTenths = [&] {
    int hp = player.hp;
    anna.send(MessageType::PLAYER_ATTACK, {anna.id, SceneObjType::player, HEALING, 0, 0});
    clock.advance(3000, 100);
    return (player.hp - hp) / tenth;
  };
  healAndCountTenths();
  auto& wolf = game.world.monsters.spawn(*player.zone, allTemplates::monsterTemplateList->getTemplates()[0], player.place);
  auto strikeHeavily = [&](int minDamagePercent) {
    game.world.fight.strike(wolf, {&player}, *sandbox::Fight::basicAttackOf(Career{0}), 1, player.place, minDamagePercent);
  };
  strikeHeavily(MIN_DAMAGE_PERCENT);
  EXPECT_LE(player.hp, 8 * tenth + 9);
  EXPECT_TRUE(anna.expect(MessageType::BUFF_UPDATE).buffs.at(0).added);
  player.hp = 5 * tenth;
  EXPECT_EQ(healAndCountTenths(), 1);
  EXPECT_FALSE(anna.expect(MessageType::BUFF_UPDATE, 15'000).buffs.at(0).added);

  clock.advance(30'000, 100);  // until the skill can be used again
  strikeHeavily(100);
  anna.send(MessageType::PLAYER_RELIVE, {PlayerRevivalRequest::inPlace});
  clock.advance(100);
  player.hp = 5 * tenth;
  EXPECT_EQ(healAndCountTenths(), 3) << "the wound ends with the revival";
}

// Some things can be done only a few times a day, so the quest would otherwise make the player wait.
TEST_F(HeroInGameTables, AQuestCountsWhatTheHeroHasDoneBefore) {
  constexpr int THREE_CARDS = 76;
  auto turnCard = [&] { game.world.reportDeed(player, {MessageType::COPY_FINDTREASURE_OPENCARD}); };
  turnCard();
  turnCard();
  game.world.quests.start(player, *allTemplates::taskTemplateList->getTemplate(THREE_CARDS));
  auto& remaining = player.hero.quests.at(THREE_CARDS).remaining;
  EXPECT_EQ(remaining, std::vector<int64_t>{1});
  turnCard();
  EXPECT_EQ(remaining, std::vector<int64_t>{0});

  // Done before any quest asked for it: a dungeon that can be won only once a day, and what can be raised only to the top.
  constexpr int BONE_RIDGE_QUEST = 49, BONE_RIDGE = 20002, SKILL_QUEST = 47, SWEEPING_BLOW = 102;
  constexpr int PET_QUEST = 48, VEIN_QUEST = 55, SOUL_QUEST = 66;
  game.world.feature<sandbox::Copies>().progress(player).nextMissionId[BONE_RIDGE] = BONE_RIDGE + 1;
  player.hero.skills[SWEEPING_BLOW] = 3;
  game.world.feature<sandbox::Companions>().stateOf(player, CompanionKind::pet).stage = 2;
  player.level = 60;
  player.hero.gold = 100'000;
  player.hero.copper = 1'000'000;
  for (int attempt = 0; attempt < 30; ++attempt) {  // handled directly, so that these deeds are not recorded
    game.world.requests.handle(MessageType::LINGMAI_UPDATE, std::string(1, '\0'), player);
    game.world.requests.handle(MessageType::WUHUN_UPDATE, {}, player);
  }
  for (int quest : {BONE_RIDGE_QUEST, SKILL_QUEST, PET_QUEST, VEIN_QUEST, SOUL_QUEST}) {
    game.world.quests.start(player, *allTemplates::taskTemplateList->getTemplate(quest));
    EXPECT_EQ(player.hero.quests.at(quest).remaining, std::vector<int64_t>{0}) << quest;
  }
  game.world.give(player, {{CategoryType::SKILL_BOOK, 20}});
  game.world.quests.start(player, *allTemplates::taskTemplateList->getTemplate(SKILL_QUEST));
  EXPECT_EQ(player.hero.quests.at(SKILL_QUEST).remaining, std::vector<int64_t>{1}) << "a skill can be raised further";
  player.hero.copper = 0;
  game.world.quests.start(player, *allTemplates::taskTemplateList->getTemplate(SKILL_QUEST));
  EXPECT_EQ(player.hero.quests.at(SKILL_QUEST).remaining, std::vector<int64_t>{0}) << "the client would refuse";

  // Saved when the quest asked for more: the client would show a negative number.
  constexpr int EXPEDITION_QUEST = 57;
  player.hero.quests[EXPEDITION_QUEST].remaining = {4};
  game.world.removePlayer(player);
  anna.login("anna", anna.id);
  EXPECT_EQ(game.world.player(anna.id)->hero.quests.at(EXPEDITION_QUEST).remaining, std::vector<int64_t>{3});
}

// The deed may cost materials, or one of the day's attempts, once more.
TEST_F(HeroInGameTables, NobodyIsLedToADeedOnceMore) {
  using namespace TaskStaticInfo;
  FakePlayer ben{clock, "ben", "阿本"};  // has done nothing yet
  auto acceptance = [&](FakePlayer& client, const TaskTemplateInfo& quest) {
    client.dropMessages();
    game.world.quests.start(*game.world.player(client.id), quest);
    return client.expect(MessageType::TASK_UPDATE).tasks.at(0);
  };
  for (auto& quest : allTemplates::taskTemplateList->getTemplates()) {
    SCOPED_TRACE(quest.title);
    auto& mission = quest.taskMissions.at(0);
    int goalId = static_cast<int>(entryAt(mission.data, 0).id);
    const std::map<int, int> deeds{{C_CLIENT, sandbox::Deed::copyEntered}, {C_COPY, sandbox::Deed::copyWon}, {C_FILLCOUNT, goalId}};
    auto* deed = findIn(deeds, mission.condition);
    if (!deed && mission.condition != C_COLLECTITEM) continue;
    EXPECT_TRUE(mission.notFinishTrigger.empty()) << "the client always runs these";
    EXPECT_FALSE(quest.acceptTriggers.empty());
    if (!deed) game.world.give(player, {{goalId, static_cast<int>(mission.requiredCount())}});
    for (int64_t i = 0; deed && i < mission.requiredCount(); ++i) game.world.reportDeed(player, {*deed, 1, goalId});
    EXPECT_TRUE(acceptance(ben, quest).justAccepted);
    auto done = acceptance(anna, quest);
    EXPECT_FALSE(done.justAccepted);
    EXPECT_EQ(done.needCounts, "0");
  }
}

TEST_F(HeroInGameTables, ALessonThatFollowsAQuestIsOnlyForWhoNeedsIt) {
  constexpr int RUNS_LESSON = 2;
  const std::map<int, int> requests{{16, MessageType::GOODS_STRENGTH}, {44, MessageType::RIDER_ADVANCE}, {22, MessageType::BOX_MOVE}};
  for (auto [quest, request] : requests)
    for (int kind : {RUNS_LESSON, 0}) {
      player.hero.quests[quest] = {.finishedAtSeconds = 1};
      anna.dropMessages();
      game.world.quests.sendQuest(player, quest);
      EXPECT_EQ(anna.expect(MessageType::TASK_UPDATE).tasks.at(0).kind, kind) << quest;
      game.world.reportDeed(player, {request});
    }
  player.hero.quests[44].finishedAtSeconds = game.world.nowSeconds() + 1;  // later than all other quests
  game.world.removePlayer(player);
  anna.login("anna", anna.id);
  anna.expect(MessageType::TASK_UPDATE);
  EXPECT_EQ(anna.expect(MessageType::TASK_UPDATE).tasks.size(), 1) << "the client may still wait to begin the last lesson";
}

TEST_F(HeroInGameTables, AWorldBossReturnsOnlyForAHeroWhoStillHuntsIt) {
  constexpr int QUEST = 108, BOSS = 11401, BOSS_MAP = 2101, TOWN = 1001;
  player.level = 50;
  auto goTo = [&](int mapId) {
    anna.send(MessageType::USER_FLY, {mapId, 640, 600});
    ASSERT_TRUE(anna.receiveMap());
    ASSERT_EQ(anna.mapId, mapId);
  };
  game.world.quests.start(player, *allTemplates::taskTemplateList->getTemplate(QUEST));
  auto& remaining = player.hero.quests.at(QUEST).remaining;
  remaining = {2};
  goTo(BOSS_MAP);
  auto isBoss = [](auto& entry) { return entry.second.row->monsterId == BOSS; };
  auto& boss = std::ranges::find_if(player.zone->monsters, isBoss)->second;
  for (int seconds = 0; seconds < 300 && boss.isAlive(); ++seconds) clock.advance(1000, 100);
  ASSERT_FALSE(boss.isAlive()) << "the bots kill it without the hero";
  EXPECT_EQ(remaining, std::vector<int64_t>{1}) << "the kill counts, otherwise the boss would return for as long as the hero only watches";
  clock.waitUntil([&] { return boss.isAlive(); });

  defeat(player, boss);
  EXPECT_EQ(remaining, std::vector<int64_t>{0});
  for (int64_t stillToKill : {0, 1}) {  // it has returned for this hero once
    remaining = {stillToKill};
    goTo(TOWN);
    goTo(BOSS_MAP);
    clock.advance(10'000, 100);  // longer than it took to return the first time
    EXPECT_FALSE(boss.isAlive()) << stillToKill;
  }
}

// Otherwise the bots, which come to help, would often take the box and the gift of the day away from the player.
TEST_F(HeroInGameTables, AHeroWhoHelpsAgainstAWorldBossHasBeatenItToo) {
  constexpr int BOSS_MAP = 2101, LOOT_FOR_THE_BEST = 103079;
  player.level = 50;
  anna.send(MessageType::USER_FLY, {BOSS_MAP, 640, 600});
  ASSERT_TRUE(anna.receiveMap());
  clock.advance(1000);  // until the bots have come
  auto& boss = player.zone->monsters.begin()->second;
  auto& bot = *game.world.feature<sandbox::DungeonBots>().botsOn(*player.zone).at(0);
  player.powers.attack *= 10;  // more damage than the bots
  strike(player, boss);
  defeat(bot, boss);
  ASSERT_FALSE(boss.isAlive());
  EXPECT_TRUE(player.hero.items.lower_bound(sandbox::Bag::FIRST_BOX_SLOT) != player.hero.items.end());
  EXPECT_EQ(game.world.countOwned(player.hero, LOOT_FOR_THE_BEST), 1);
}

TEST_F(HeroInGameTables, ABossStrikesOnlyWhereItHasWarnedAndIsDazedIfItMisses) {
  constexpr int BOSS_MAP = 2202, MARK = 9101, POISON = 9115;
  player.level = 50;
  anna.send(MessageType::USER_FLY, {BOSS_MAP, 640, 570});
  ASSERT_TRUE(anna.receiveMap());
  auto& boss = player.zone->monsters.begin()->second;
  auto countTargets = [&](int skillId) {  // nullopt if the boss has not used the skill
    std::optional<size_t> count;
    while (auto attack = anna.receive(MessageType::TARGET_ATTACK, 0))
      if (attack->skillId == skillId) count = count.value_or(0) + attack->targets.size();
    return count;
  };
  auto& blow = *sandbox::Fight::basicAttackOf(Career{1});
  auto countHardHits = [&] {  // of ten blows
    for (int i = 0; i < 10; ++i) game.world.fight.strike(player, {&boss}, blow, 1, boss.place);
    clock.advance(100);
    int count = 0;
    while (auto attack = anna.receive(MessageType::TARGET_ATTACK, 0))
      if (attack->attackerId == anna.id) count += attack->targets.at(0).hits.at(0).result == BehaviorType::powerHit;
    return count;
  };
  for (MapPoint step : {MapPoint{300, 0}, {0, -90}, {0, 0}}) {  // a mark is 116 px wide and 74 px high, from its middle
    SCOPED_TRACE(step.y);
    clock.advance(20'000);  // until the boss has calmed down
    MapPoint place{boss.home.x - 150, boss.home.y};
    player.powers.maxHP = player.hp = 1'000'000;  // so that the hero survives
    game.world.travel.setPlace(player, place);
    game.world.fight.strike(player, {&boss}, blow, 1, boss.place);
    for (int i = 0; i < 100 && !countTargets(MARK); ++i) clock.advance(50);
    game.world.travel.setPlace(player, {place.x + step.x, place.y + step.y});
    clock.advance(2100);  // until the boss strikes
    bool stays = step == MapPoint{};
    EXPECT_EQ(countTargets(POISON), stays ? 1 : 0);
    EXPECT_EQ(countHardHits() == 10, !stays);
  }
}

// Strong heroes would otherwise win before the boss has done anything.
TEST_F(HeroInGameTables, ABossOfTheExpeditionWarnsBeforeAStrongHeroHasWon) {
  player.level = 50;
  ASSERT_TRUE(game.world.feature<sandbox::Copies>().enter(player, CopyId::EXPEDITION));
  ASSERT_TRUE(anna.receiveMap());
  auto& boss = player.zone->monsters.begin()->second;
  boss.hp /= 2;
  strikeUntilHurt(game.world.fight, player, boss, 1);
  EXPECT_FALSE(anna.receive(MessageType::TARGET_ATTACKED_WAITING, 500)) << "the client may not show the boss yet";
  EXPECT_TRUE(anna.receive(MessageType::TARGET_ATTACKED_WAITING, 1000));
}

TEST_F(HeroInGameTables, TheFoxKingHidesOnlyAfterHisBlowAndHisIllusionsAreWorthNothing) {
  constexpr int DUNGEON = 20006, FOX = 20006, ILLUSION = 20026;
  player.level = 62;
  ASSERT_TRUE(game.world.feature<sandbox::Copies>().enter(player, DUNGEON));
  ASSERT_TRUE(anna.receiveMap());
  auto find = [&](int kind) -> sandbox::Monster* {
    for (auto& [id, monster] : player.zone->monsters)
      if (monster.row->monsterId == kind && monster.isAlive()) return &monster;
    return nullptr;
  };
  defeat(player, *find(ILLUSION));
  EXPECT_TRUE(player.hero.items.lower_bound(sandbox::Bag::FIRST_BOX_SLOT) == player.hero.items.end());
  player.hp = player.powers.maxHP = 1'000'000;  // so that the hero survives
  int64_t king = find(FOX)->id;
  strike(player, *find(FOX));
  ASSERT_TRUE(anna.receive(MessageType::TARGET_ATTACKED_WAITING, 5000));
  find(FOX)->hp /= 2;
  clock.advance(1900, 100);
  EXPECT_EQ(find(FOX)->id, king);
  clock.advance(3000, 100);
  EXPECT_NE(find(FOX)->id, king);
  defeat(player, *find(FOX));
  EXPECT_FALSE(find(ILLUSION));
}

TEST_F(HeroInGameTables, WhoIsFelledBesideATeamMateStillGetsTheKill) {
  constexpr int QUEST = 26, KING = 6004;
  FakePlayer ben{clock, "ben", "阿本"};
  auto& mate = *game.world.player(ben.id);
  game.world.feature<sandbox::Teams>().unite(anna.id, ben.id);
  game.world.quests.start(player, *allTemplates::taskTemplateList->getTemplate(QUEST));
  for (auto* client : {&anna, &ben}) goToBoss(*client, KING);
  auto& king = bossNear(player);
  strike(mate, king);
  clock.advance(1000);  // until the king fights him
  defeat(king, player);
  anna.dropMessages();
  anna.send(MessageType::PLAYER_RELIVE, {PlayerRevivalRequest::atPoint});
  ASSERT_TRUE(anna.receiveMap());
  defeat(mate, king);
  EXPECT_EQ(player.hero.quests.at(QUEST).remaining, std::vector<int64_t>{0});
}

TEST_F(HeroInGameTables, WhoArrivesAtABossReadsHowToBeginOrThatItIsDead) {
  constexpr int BOSS = 11411, TOWN = 1001, HOW_TO_BEGIN = 720101, WAY_OUT = 720190;
  auto readAdvice = [&] {
    goToBoss(anna, BOSS);
    clock.advance(2000, 100);
    std::vector<int> textIds;
    while (auto words = anna.receive(MessageType::SCENE_WORD_SHOW, 0)) textIds.push_back(words->textId);
    return textIds;
  };
  EXPECT_EQ(readAdvice(), std::vector{HOW_TO_BEGIN});
  defeat(player, bossNear(player));
  anna.send(MessageType::USER_FLY, {TOWN, 1200, 700});
  ASSERT_TRUE(anna.receiveMap());
  clock.advance(10'000, 100);
  EXPECT_EQ(readAdvice(), std::vector{WAY_OUT});
  clock.advance(10'000, 100);
  EXPECT_TRUE(anna.receive(MessageType::SCENE_WORD_SHOW, 0)) << "who stays is reminded";
}

TEST_F(HeroInGameTables, NobodyStandsAroundOnTheMapOfABoss) {
  FakePlayer ben{clock, "ben", "阿本"};
  for (int bossId : {11404, 11411}) {  // they call helpers, who are no bosses
    goToBoss(anna, bossId);
    auto& zone = *player.zone;
    auto& boss = bossNear(player);
    boss.hp = boss.powers.maxHP / 2;
    strike(player, boss);
    for (int seconds = 0; seconds < 20 && zone.monsters.size() == 1; ++seconds) clock.advance(1000);
    ASSERT_GT(zone.monsters.size(), 1u) << bossId;
    goToBoss(ben, bossId);
    EXPECT_EQ(zone.players.size(), 2 + game.world.feature<sandbox::DungeonBots>().botsOn(zone).size()) << bossId;
  }
}

TEST_F(HeroInGameTables, AKingOfDemonsDoesNotStayAwayFromAHeroWhoWaits) {
  constexpr int BONE_RIDGE = 20002, ATTACK_BUTTON_RANGE = 600;
  auto& copies = game.world.feature<sandbox::Copies>();
  auto& run = *copies.openRun(BONE_RIDGE, 1);
  copies.join(run, player);
  anna.receiveMap();
  player.hp = player.powers.maxHP = 1'000'000;
  clock.advance(3000);
  copies.startWaves(run, {{{.monsterId = run.mission->bossId}}});
  clock.advance(3000);
  auto& king = bossNear(player);
  strike(player, king);
  MapPoint middle = run.zone.ground->middle();
  game.world.travel.relocate(player, {middle.x - 540, middle.y});
  ASSERT_GT(sandbox::distance(king.home, player.place), ATTACK_BUTTON_RANGE);
  clock.advance(20'000);  // longer than monsters elsewhere hunt a hero who does not attack
  EXPECT_LT(sandbox::distance(king.place, player.place), ATTACK_BUTTON_RANGE);
}

TEST_F(HeroInGameTables, TrainingDoesNotProlongAFightAgainstAKingOfDemonsWhoSuitsTheHeroAnyway) {
  constexpr int GOLDEN_SUMMIT = 20008;
  auto& copies = game.world.feature<sandbox::Copies>();
  auto& run = *copies.openRun(GOLDEN_SUMMIT, 1);
  copies.join(run, player);
  player.level = run.mission->needLevel;
  auto countBlows = [&](int attack, int otherCombat) {
    player.powers = {.attack = attack, .otherCombat = otherCombat};
    return copies.spawn(run, {.monsterId = run.mission->bossId}, {})->hp / attack;
  };
  EXPECT_EQ(countBlows(2000, 0), countBlows(3000, 15'000));
}

TEST_F(HeroInGameTables, AChildThatIsOlderThanItsQuestCounts) {
  constexpr int QUEST = 98;
  game.world.feature<sandbox::Children>().stateOf(player).child.level = 5;
  player.hero.quests[QUEST] = {.missionIndex = 1, .remaining = {1}};
  game.world.removePlayer(player);
  anna.login("anna", anna.id);
  EXPECT_EQ(game.world.player(anna.id)->hero.quests.at(QUEST).remaining, std::vector<int64_t>{0});
}

TEST_F(HeroInGameTables, NewQuestsBehindASavedHeroAreNotOffered) {
  constexpr int DONE = 28, NEW = 48, RUNNING = 29, AHEAD = 50;  // in the order of the story
  player.hero.quests = {{DONE, {.finishedAtSeconds = 1}}, {RUNNING, {}}};
  game.world.removePlayer(player);
  anna.login("anna", anna.id);
  auto& quests = game.world.player(anna.id)->hero.quests;
  EXPECT_TRUE(quests.at(NEW).finishedAtSeconds);
  EXPECT_FALSE(quests.at(RUNNING).finishedAtSeconds);
  EXPECT_FALSE(quests.contains(AHEAD));
}

TEST(GameTables, EachMainQuestLeadsToTheNextWithoutAGap) {
  ASSERT_TRUE(loadTables());
  auto& quests = *allTemplates::taskTemplateList;
  auto opensAt = [](int npc) {
    return allTemplates::mapTemplateList->getTemplate(allTemplates::npcTemplateList->getTemplate(npc)->mapId)->minLevel;
  };
  int64_t exp = 0;
  const TaskTemplateInfo* last = nullptr;
  for (auto& quest : quests.getTemplates()) {
    if (quest.taskType != TaskStaticInfo::chief) continue;
    SCOPED_TRACE(quest.title);
    EXPECT_GE(exp, allTemplates::experienceTemplateList->getTemplate(quest.minLv)->totalExp);
    EXPECT_GE(quest.minLv, opensAt(quest.acceptNpc));
    for (auto& mission : quest.taskMissions) {
      EXPECT_LE(mission.data.size(), 1u) << "the tracker shows one goal";
      EXPECT_GE(quest.minLv, opensAt(mission.finishNpc));
      exp += mission.awardExp;
    }
    last = &quest;
  }
  ASSERT_TRUE(last);
  EXPECT_TRUE(last->canRepeat);
}

TEST(GameTables, MonstersLiveAwayFromGatesAndRevivalPointsAndKingsFromTheUpperEdge) {
  ASSERT_TRUE(loadTables());
  sandbox::Sandbox game;
  for (int mapId = 2002; mapId <= 2008; ++mapId) {
    auto* zone = game.world.openZone(mapId);
    ASSERT_TRUE(zone) << mapId;
    ASSERT_FALSE(zone->monsters.empty()) << mapId;
    for (auto& [id, monster] : zone->monsters) {
      SCOPED_TRACE(monster.row->name);
      EXPECT_GT(sandbox::distance(monster.home, game.world.travel.arrivalPlace(*zone)), 200);
      for (auto* gate : allTemplates::gateTemplateList->getGateByScene(mapId))
        EXPECT_GT(sandbox::distance(monster.home, {gate->x, gate->y}), 290) << "gate " << gate->templateId;
      if (monster.row->isBoss) EXPECT_GE(monster.home.y, 500) << "the camera stops at the edge, and icons would cover the king";
    }
  }
}

TEST(GameTables, GoingThroughAGateAndBackLeadsToTheSamePlace) {
  ASSERT_TRUE(loadTables());
  sandbox::Sandbox game;
  auto behind = [&](const GateTemplateInfo& gate) {
    MapPoint place = game.world.travel.arrivalPlace(*game.world.openZone(gate.nextMapId), gate.mapId, gate.templateId);
    auto gates = allTemplates::gateTemplateList->getGateByScene(gate.nextMapId);
    return *std::ranges::min_element(gates, {}, [&](auto* one) { return sandbox::distance({one->x, one->y}, place); });
  };
  for (auto& gate : allTemplates::gateTemplateList->getTemplates()) EXPECT_EQ(behind(*behind(gate)), &gate) << gate.templateId;
}

// An older version had one more quest on the way to this one, which gave the rest of the experience.
TEST_F(HeroInGameTables, AHeroSavedBelowTheLevelOfTheNextMainQuestReachesIt) {
  constexpr int LAST_QUEST = 82, NEXT_LEVEL = 50;
  auto& levels = *allTemplates::experienceTemplateList;
  player.hero.quests[LAST_QUEST].finishedAtSeconds = 1;
  player.hero.level = NEXT_LEVEL - 1;
  player.hero.exp = levels.totalExpAt(NEXT_LEVEL) - 1;
  game.world.removePlayer(player);
  anna.login("anna", anna.id);
  auto& hero = game.world.player(anna.id)->hero;
  EXPECT_EQ(hero.level, NEXT_LEVEL);
  EXPECT_EQ(hero.exp, levels.totalExpAt(NEXT_LEVEL));
}

TEST_F(HeroInGameTables, AHeroSavedAfterAnEarlierEndOfTheStoryStillComesHome) {
  constexpr int DRAGON = 36, WAY_HOME = 118, PATROL = 37, TITLE = 102;
  game.world.growth.addExperience(player, allTemplates::experienceTemplateList->totalExpAt(70));
  player.hero.quests[DRAGON].finishedAtSeconds = 1;
  player.hero.quests[PATROL].remaining = {8};
  game.world.removePlayer(player);
  anna.login("anna", anna.id);
  anna.dropMessages();
  anna.send(MessageType::TASK_ACCEPT, {WAY_HOME});
  EXPECT_EQ(anna.expect(MessageType::TASK_UPDATE).tasks.at(0).taskId, WAY_HOME);
  game.world.player(anna.id)->hero.quests[WAY_HOME].remaining = {0};  // the lamp beside the dragon burns
  for (int mission = 0; mission < 5; ++mission) anna.send(MessageType::TASK_SUBMIT, {WAY_HOME});
  EXPECT_EQ(anna.expect(MessageType::PLAYER_TITLE_INFO).titles.at(0).id, TITLE);
}

TEST_F(HeroInGameTables, ABossMakesRoomForACompanionButNotAgainWhenHeFollows) {
  constexpr int BOAR_KING = 2005, FOLLOWING_DISTANCE = 67;  // where the client ends a walk to a target
  FakePlayer ben{clock, "ben", "阿本"};
  for (auto* client : {&anna, &ben}) goToBoss(*client, BOAR_KING);
  auto& boss = bossNear(player);
  auto placeOfBossAfter = [&](MapPoint placeOfBen) {
    game.world.travel.setPlace(*game.world.player(ben.id), placeOfBen);
    strike(player, boss);
    clock.advance(4000);
    return boss.place;
  };
  MapPoint first = placeOfBossAfter(ben.place), second = placeOfBossAfter(first);
  EXPECT_GT(sandbox::distance(first, second), 100);
  EXPECT_EQ(placeOfBossAfter({second.x + FOLLOWING_DISTANCE, second.y}), second);
}

TEST_F(HeroInGameTables, TheWhiteDragonSleepsOnlyForHeroesWhoHaveEndedItsWatch) {
  constexpr int DRAGON = 8004, QUEST = 36;
  FakePlayer ben{clock, "ben", "阿本"};
  player.hero.quests[QUEST].finishedAtSeconds = 1;
  auto nameOfDragon = [&](FakePlayer& client) {
    goToBoss(client, DRAGON);
    auto& hero = *game.world.player(client.id);
    return allTemplates::monsterTemplateList->getTemplate(game.world.sight.describe(bossNear(hero), hero).templateId)->name;
  };
  EXPECT_EQ(nameOfDragon(anna), "沉睡的白龙王");
  EXPECT_EQ(nameOfDragon(ben), "白龙王");
}

// Each blow takes a twentieth of the dragon's health, or much more. The hero always runs to where the ground is free.
TEST_F(HeroInGameTables, TheWhiteDragonShowsEvenTheStrongestHeroAllItsMovesAndWhereToStand) {
  constexpr int DRAGON = 8004, LAMP = 1017, MARK = 9101, THUNDER = 9112, MIASMA = 9131, NIGHT = 9132;
  goToBoss(anna, DRAGON);
  auto& dragon = bossNear(player);
  player.powers.attack = dragon.powers.maxHP / 20;
  std::set<int> moves;
  std::vector<MapPoint> lamps;
  size_t hitCount = 0;
  for (int i = 0; i < 600 && dragon.isAlive(); ++i) {
    game.world.fight.strike(player, {&dragon}, *sandbox::Fight::basicAttackOf(Career{1}), 1, dragon.place);
    clock.advance(100);
    std::vector<MapPoint> marks, refuges{dragon.place};
    while (auto attack = anna.receive(MessageType::TARGET_ATTACK, 0)) {
      if (attack->skillId == MARK) marks.push_back({attack->x, attack->y});
      if (attack->skillId <= MARK) continue;
      moves.insert(attack->skillId);
      hitCount += attack->targets.size();
      game.world.travel.setPlace(player, dragon.place);
    }
    if (marks.empty()) continue;
    for (auto& [id, spot] : player.zone->spots)
      if (spot.row->templateId == LAMP) refuges.push_back(spot.place);
    auto isFree = [&](MapPoint place) {
      return std::ranges::none_of(marks, [&](MapPoint mark) { return sandbox::distance(mark, place) < 116; });
    };
    auto refuge = std::ranges::find_if(refuges, isFree);
    ASSERT_NE(refuge, refuges.end());
    game.world.travel.setPlace(player, *refuge);
    if (moves.contains(MIASMA)) lamps.push_back(*refuge);
  }
  EXPECT_FALSE(dragon.isAlive());
  EXPECT_EQ(std::ranges::adjacent_find(lamps), lamps.end()) << "each lamp shines only for one storm";
  EXPECT_EQ(moves, (std::set{THUNDER, MIASMA, NIGHT}));
  EXPECT_EQ(hitCount, 0u);
}

TEST_F(HeroInGameTables, TheWhiteDragonFallsAsleepBeforeTheHeroWhoEndsItsWatch) {
  constexpr int DRAGON = 8004, QUEST = 36, LAST_WORDS = 720173;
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

TEST_F(HeroInGameTables, AtTheEndOfTheStoryFriendsPutTheCoatOnTheHeroUnlessItComesByLetter) {
  constexpr int WAY_HOME = 118, LAST_MISSION = 4;
  game.world.growth.addExperience(player, allTemplates::experienceTemplateList->totalExpAt(70));
  for (bool hasRoom : {false, true}) {
    player.hero.bagSize = hasRoom ? 60 : 0;
    player.hero.quests[WAY_HOME] = {.missionIndex = LAST_MISSION};
    anna.dropMessages();
    ASSERT_TRUE(anna.handIn(WAY_HOME));
    auto wardrobe = anna.receive(MessageType::FASHION_INFO);
    EXPECT_EQ(wardrobe && wardrobe->current, hasRoom);
    std::string lastTip;
    while (auto tip = anna.receive(MessageType::SYS_MESS, 100)) lastTip = tip->text;
    EXPECT_EQ(lastTip, hasRoom ? "" : "背包已满，放不下的物品已通过邮件寄出");
  }
}

// The hero was saved by an older version, in which a level needed less experience and the main quests began at lower levels.
TEST(GameTables, AHeroSavedWithCheaperLevelsLosesNothingAndGainsAtMostOneLevelAtOnce) {
  ASSERT_TRUE(loadTables());
  auto& levels = *allTemplates::experienceTemplateList;
  struct Case {
    int level, lastQuest, levelNow;
  };
  for (auto [level, lastQuest, levelNow] : {Case{67, 45, 67}, Case{50, 30, 52}}) {
    sandbox::Sandbox game;
    Clock clock{game};
    int64_t id = FakeClient(clock).enter("anna", "安娜").value().userId;
    clock.advance(2000);
    auto& saved = *game.world.hero(id);
    ASSERT_FALSE(game.world.player(id));
    saved.level = level;
    saved.exp = 1'000'000;
    saved.quests[lastQuest].finishedAtSeconds = 1;

    FakeClient again(clock);
    again.send(MessageType::ACCOUNT_LOGIN, reconnectRequest(id));
    auto& hero = game.world.player(again.expect(MessageType::LOGIN).userId)->hero;
    EXPECT_EQ(hero.level, levelNow);
    EXPECT_EQ(hero.exp, levels.totalExpAt(levelNow + 1) - 1);

    auto next = static_cast<int>(allTemplates::taskTemplateList->getTemplate(lastQuest)->nextTaskIds.at(0));
    int64_t before = hero.exp;
    hero.quests[next] = {};
    again.dropMessages();
    EXPECT_TRUE(again.handIn(next));
    EXPECT_GT(hero.exp, before);
    EXPECT_LE(hero.level, levelNow + 1);
  }
}
