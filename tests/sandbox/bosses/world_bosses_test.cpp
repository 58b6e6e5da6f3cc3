/*
 * Drives world bosses through a fake client on a simulated clock, and checks both the messages the
 * client gets and the state the server holds. The first test uses the small test world and calls
 * the damage and death hooks itself, while the others run on the game tables with bots and heroes
 * that really strike. Bots come, bosses return and advice appears as the clock moves, so the order
 * of travelling, striking and advancing is part of what is tested. Answers queue up at the client,
 * which is why old ones are dropped or drained before a new one is read.
 */
#include "data/static/copies/world_boss_template.h"
#include "data/static/tasks/task_template.h"
#include "protocol/bosses.h"
#include "protocol/daily.h"
#include "sandbox/bag/bag.h"
#include "sandbox/bag/purse.h"
#include "sandbox/copies/dungeon_bots.h"
#include "sandbox/fight/monsters.h"
#include "sandbox/tasks/quests.h"
#include "tests/sandbox/game_tables_test.h"
#include "tests/sandbox/small_world_test.h"

namespace {

TEST_F(SmallWorldHeroTest, AVisitorSeesOnlyWhoFightsTheBossNow) {
  fill(*allTemplates::worldBossTemplateList, {{.monsterId = HARE}});
  anna.send(MessageType::USER_FLY, {MEADOW, 600, 600});
  ASSERT_TRUE(anna.receiveMap());
  // The reference is kept across the death and the return, so the test relies on the zone reviving
  // the same entry rather than adding another.
  auto& boss = player.zone->monsters.begin()->second;
  auto isListed = [&] {
    // Without this, an answer left over from an earlier request could be taken for the current
    // list.
    anna.dropMessages();
    anna.send(MessageType::BOSS_HART_INFO);
    return contains(anna.expect(MessageType::BOSS_HART_INFO).damages, player.id, &SceneBossHeartInfo::id);
  };
  // Ten points reported by hook are enough to put the player on the list. After the kill and the
  // return nobody strikes for the hero again, so finding the id then would mean that damage from
  // the boss's former life was kept.
  world.callHook(&sandbox::Feature::onMonsterHit, boss, player, 10);
  EXPECT_TRUE(isListed());
  world.callHook(&sandbox::Feature::onMonsterKilled, boss, player);
  clock.advance(1000);
  clock.skipDays(1);  // the boss has returned, and bots may fight it
  clock.advance(3000);
  EXPECT_FALSE(isListed());
}

TEST_F(GameTablesTest, AWorldBossReturnsOnlyForAHeroWhoStillHuntsIt) {
  constexpr int QUEST = 108, BOSS = 11401, BOSS_MAP = 2101, TOWN = 1001;
  player.level = 50;
  auto goTo = [&](int mapId) {
    anna.send(MessageType::USER_FLY, {mapId, 640, 600});
    ASSERT_TRUE(anna.receiveMap());
    ASSERT_EQ(anna.mapId, mapId);
  };
  game.world.quests.start(player, *allTemplates::taskTemplateList->getTemplate(QUEST));
  // This refers to the live quest, so writing to it sets what the server counts down. Starting
  // from two leaves one kill for the bots and one for the hero: 2, then 1, then 0.
  auto& remaining = player.hero.quests.at(QUEST).remaining;
  remaining = {2};
  goTo(BOSS_MAP);
  auto isBoss = [](auto& entry) { return entry.second.row->monsterId == BOSS; };
  auto& boss = std::ranges::find_if(player.zone->monsters, isBoss)->second;
  for (int seconds = 0; seconds < 300 && boss.isAlive(); ++seconds) clock.advance(1000, 100);
  ASSERT_FALSE(boss.isAlive()) << "the bots kill it without the hero";
  EXPECT_EQ(remaining, std::vector<int64_t>{1}) << "the kill counts, otherwise the boss would return for as long as the hero only watches";
  clock.waitUntil([&] { return boss.isAlive(); });
  anna.dropMessages();
  anna.send(MessageType::BOSS_HART_INFO);
  EXPECT_NE(anna.expect(MessageType::BOSS_HART_INFO).killerName, "") << "who killed it the last time";

  defeat(player, boss);
  EXPECT_EQ(remaining, std::vector<int64_t>{0});
  // With 0 the hunt is over, and with 1 the quest is open again but the one return is used up.
  // Going to town and back gives the server a fresh arrival to react to in both cases.
  for (int64_t stillToKill : {0, 1}) {  // it has returned for this hero once
    remaining = {stillToKill};
    goTo(TOWN);
    goTo(BOSS_MAP);
    clock.advance(10'000, 100);  // longer than it took to return the first time
    EXPECT_FALSE(boss.isAlive()) << stillToKill;
  }
}

// Otherwise the bots, which come to help, would often take the box and the gift of the day away from the player.
TEST_F(GameTablesTest, AHeroWhoHelpsAgainstAWorldBossHasBeatenItToo) {
  constexpr int BOSS_MAP = 2101, LOOT_FOR_THE_BEST = 103079;
  player.level = 50;
  anna.send(MessageType::USER_FLY, {BOSS_MAP, 640, 600});
  ASSERT_TRUE(anna.receiveMap());
  clock.advance(1000);  // until the bots have come
  auto& boss = player.zone->monsters.begin()->second;
  auto& bot = *game.world.feature<sandbox::DungeonBots>().botsOn(*player.zone).at(0);
  player.powers.attack *= 10;  // more damage than the bots
  // The hero strikes before the bot finishes the boss, so the largest share of damage and the last
  // blow belong to different fighters. In the other order the boss would be dead before the hero
  // had helped.
  strike(player, boss);
  defeat(bot, boss);
  ASSERT_FALSE(boss.isAlive());
  // Items are ordered by slot, so lower_bound finds something exactly when a slot from
  // FIRST_BOX_SLOT upwards is filled.
  EXPECT_TRUE(player.hero.items.lower_bound(sandbox::Bag::FIRST_BOX_SLOT) != player.hero.items.end());
  EXPECT_EQ(game.world.countOwned(player.hero, LOOT_FOR_THE_BEST), 1);
}

TEST_F(GameTablesTest, WhoArrivesAtABossReadsHowToBeginOrThatItIsDead) {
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

TEST_F(GameTablesTest, NobodyStandsAroundOnTheMapOfABoss) {
  FakePlayer ben{clock, "ben", "阿本"};
  for (int bossId : {11404, 11411}) {  // they call helpers, who are no bosses
    goToBoss(anna, bossId);
    auto& zone = *player.zone;
    auto& boss = bossNear(player);
    // At half health the next blow makes the boss call its helpers. The loop below gives them up
    // to 20 seconds to appear.
    boss.hp = boss.powers.maxHP / 2;
    strike(player, boss);
    for (int seconds = 0; seconds < 20 && zone.monsters.size() == 1; ++seconds) clock.advance(1000);
    ASSERT_GT(zone.monsters.size(), 1u) << bossId;
    goToBoss(ben, bossId);
    // Two humans plus the bots known to be helping must account for everyone in the zone: with
    // three such bots, five players. A larger number would mean ordinary bots standing around.
    EXPECT_EQ(zone.players.size(), 2 + game.world.feature<sandbox::DungeonBots>().botsOn(zone).size()) << bossId;
  }
}

}  // namespace
