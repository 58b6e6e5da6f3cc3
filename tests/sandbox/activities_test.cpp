// What activities and events give, and how often. Many of the requests cannot be tested by the tour, which plays by taps, because the
// client refuses them or has no button for them.
#include "sandbox/daily/activities.h"

#include "data/static/activities/activity_template.h"
#include "data/static/activities/festival_template.h"
#include "data/static/copies/world_boss_template.h"
#include "data/static/welfare/consumen_gift_template.h"
#include "data/static/welfare/wheel_template.h"
#include "protocol/bosses.h"
#include "protocol/daily.h"
#include "protocol/festival.h"
#include "protocol/mail.h"
#include "protocol/shop.h"
#include "protocol/tasks.h"
#include "protocol/wheels.h"
#include "sandbox/bag/purse.h"
#include "sandbox/team/teams.h"
#include "tests/sandbox/fake_player.h"
#include "tests/sandbox/small_world.h"

namespace {

// Sales with an empty start and this end are not limited by their own dates, which leaves the day
// of the server to decide.
constexpr ServerTime FAR_FUTURE{INT32_MAX};

// Runs the sandbox server inside the test, with a clock that moves only when told to. The fake
// client anna sends requests and receives messages, while player is the server's own record of
// her, which tests change directly to set gold, level or age. The order of the members matters:
// the clock needs the game, anna needs the clock, and her record can be looked up only once she
// exists.
struct SandboxActivities : testing::Test, SmallWorld {
  sandbox::Sandbox game;
  Clock clock{game};
  sandbox::World& world = game.world;
  FakePlayer anna{clock, "anna", "安娜"};
  sandbox::Player& player = *world.player(anna.id);

  // Sends a request and returns by how much it changes the number of these goods that anna owns.
  template <class Request>
  int64_t gainBy(ClientMessage<Request> type, const std::type_identity_t<Request>& request, int templateId = POTION) {
    // Older messages are dropped so that a following expect() reads what this request has caused.
    // The clock must move for the server to answer before the second count. A cost comes out
    // negative, such as -1000 for copper spent.
    int64_t before = world.countOwned(player.hero, templateId);
    anna.dropMessages();
    anna.send(type, request);
    clock.advance(100);
    return world.countOwned(player.hero, templateId) - before;
  }
  // Days count from 1: day 1 means created just now, and day 8 means created seven days ago.
  void setDayOfServer(int day) { player.hero.createdAt = world.now() - (day - 1) * sandbox::World::SECONDS_PER_DAY; }
};

TEST_F(SandboxActivities, TheFestivalSellsOnlyInItsWeekAndWithinItsLimits) {
  // The four sales hand out 1, 2, 3 and 4 potions, so each gain shows which sale has delivered.
  fill(*allTemplates::doubleElevenViewOneTemplateList, {{1, {{POTION, 1}}, 20, 10, 5, {}, FAR_FUTURE}});
  fill(*allTemplates::doubleElevenViewTwoTemplateList, {{1, {{POTION, 2}}, {{99}}, {{20}}, {{10}}, {}, FAR_FUTURE}});
  fill(*allTemplates::doubleElevenViewThreeTemplateList, {{1, {{POTION, 3, 10, 5}}, {}, FAR_FUTURE}});
  // Both cards hold the same prize, so it does not matter which one is turned over.
  fill(*allTemplates::doubleElevenFourTemplateList, {{1, {{POTION, 4}, {POTION, 4}}, {}, FAR_FUTURE}});
  auto buyOfEach = [&] {
    return std::vector{
        gainBy(MessageType::DOUBLE_ELEVEN_ONE_BUY, FlashSaleRequest{1}), gainBy(MessageType::DOUBLE_ELEVEN_TWO_BUY, GroupBuyRequest{1, 1}),
        gainBy(MessageType::DOUBLE_ELEVEN_THREE_BUY, {POTION}), gainBy(MessageType::DOUBLE_ELEVEN_OPENCARD, CardFlipRequest{1})};
  };
  using Gains = std::vector<int64_t>;
  setDayOfServer(8);
  // Day 8 is within the week, so only the lack of gold can be the reason for these refusals.
  player.hero.gold = 9;
  EXPECT_EQ(buyOfEach(), Gains({0, 0, 0, 0}));
  player.hero.gold = 1000;
  // These are the days just before and just after the week, now with enough gold.
  for (int day : {7, 15}) {
    setDayOfServer(day);
    EXPECT_EQ(buyOfEach(), Gains({0, 0, 0, 0})) << day;
  }
  setDayOfServer(14);
  EXPECT_EQ(buyOfEach(), Gains({1, 2, 3, 4}));
  // One purchase uses up the other three offers, while the third sale still delivers.
  EXPECT_EQ(buyOfEach(), Gains({0, 0, 3, 0}));
  // The first, second and third sales took 10 each, the third took 10 again in the second round,
  // and one card was flipped.
  EXPECT_EQ(player.hero.gold, 1000 - 4 * 10 - CardHand::GOLD_PER_FLIP);
}

// The first recharge of 300 reaches tier 1, which pays 110 gold a day. The later recharges of 980
// would be enough for tier 2, but they come after the first day and so must not unlock it. The
// fourth round expects nothing, as the three days are over.
TEST_F(SandboxActivities, ARechargeTierReachedOnTheFirstDayPaysOnceADayForThreeDays) {
  constexpr int64_t DAY_MS = sandbox::World::SECONDS_PER_DAY * 1000;
  fill(*allTemplates::doubleElevenSixTemplateList, {{1, 300, 0, 110, {}}, {2, 980, 0, 400, {}}});
  auto claim = [&](int tier) { return gainBy(MessageType::DOUBLE12_RECHARGE_GET, {tier}, CategoryType::goldItem); };
  setDayOfServer(8);
  world.purse.recharge(player, 300);
  for (int gold : {110, 110, 110, 0}) {
    EXPECT_EQ(claim(1), gold);
    EXPECT_EQ(claim(1), 0);
    EXPECT_EQ(claim(2), 0);
    clock.ms += DAY_MS;
    gainBy(MessageType::DOUBLE_ELEVEN_ONE_INFO, FlashSaleRequest{});  // any request; the server disconnects a client that stays silent
    world.purse.recharge(player, 980);
  }
}

// The recharges add up: 60 gives no draw yet, 2040 gives 20 and 2100 gives 21. Rounding each
// recharge down by itself would give only 19. Ten more draws are there besides these.
TEST_F(SandboxActivities, EveryHundredGoldRechargedGivesAnotherDraw) {
  int left = 0;
  anna.dropMessages();
  for (int gold : {60, 1980, 60}) {
    world.purse.recharge(player, gold);
    // Each recharge must send its own update; the last one is kept for the check.
    left = anna.expect(MessageType::WASH_TIMES).drawsLeft;
  }
  EXPECT_EQ(left, 10 + 21);
  clock.skipDays(1);
  anna.dropMessages();
  EXPECT_EQ(anna.expect(MessageType::WASH_TIMES).drawsLeft, 10 + 21) << "the draws are still there on the next day";
}

TEST_F(SandboxActivities, VipPointsAreSentWithoutARequest) {
  anna.dropMessages();
  world.purse.recharge(player, 60);
  EXPECT_EQ(anna.expect(MessageType::VIP_MALL_UPDATE).vipScore, 60);
}

TEST_F(SandboxActivities, EverybodyReadsWhoHasWonAtTheGoldWheel) {
  // There is only one prize, so the result of a spin does not depend on luck.
  fill(*allTemplates::yuanbaoTemplateList, {{1, YuanbaoTemplateInfo::byDates, 0, 0, {}, FAR_FUTURE, {{POTION, 1, 1}}}});
  FakePlayer bella{clock, "bella", "贝拉"};
  world.purse.recharge(player, 1000);
  // Dropping bella's messages first makes sure that expectNews() sees the news of this spin and
  // not of an earlier one.
  auto spin = [&] {
    bella.dropMessages();
    anna.send(MessageType::ZHUANPAN_YUANBAO_PICK);
    clock.advance(100);
  };
  // Each piece of news must hold one winner, so the second must not repeat the first. A failed
  // ASSERT leaves only this lambda, not the test.
  auto expectNews = [&] {
    auto news = bella.receive(MessageType::ZHUANPAN_YUANBAO_INFO);
    ASSERT_TRUE(news);
    ASSERT_EQ(news->winners.size(), 1u);
    EXPECT_EQ(news->winners[0].name, "安娜");
  };
  spin();
  anna.send(MessageType::ZHUANPAN_YUANBAO_GET);
  expectNews();
  spin();
  // This time anna never sends the request that takes the prize. The news must still reach bella
  // after anna has logged in again.
  world.removePlayer(player);  // anna loses the connection
  anna.login("anna", anna.id);
  expectNews();
}

// The activity has to be done twice to earn its 20 points. The first count is therefore not
// enough, the second opens the chest, and a further request gives nothing.
TEST_F(SandboxActivities, AnActivityChestOpensOnceAndOnlyWithEnoughPoints) {
  fill(*allTemplates::activityTemplateList, {{.templateId = 1, .count = 2, .activity = 20}});
  auto open = [&] { return gainBy(MessageType::BRISK_AWARD_ACCEPT, BriskAwardRequest{20}, CategoryType::copperItem); };
  world.feature<sandbox::Activities>().countActivity(player, 1);
  EXPECT_EQ(open(), 0);
  world.feature<sandbox::Activities>().countActivity(player, 1);
  EXPECT_GT(open(), 0);
  EXPECT_EQ(open(), 0);
}

TEST_F(SandboxActivities, ABossThatATeamMateKillsCountsOnce) {
  constexpr int KILLS = 8;
  fill(*allTemplates::worldBossTemplateList, {{.monsterId = HARE}});
  fill(*allTemplates::activityTemplateList, {{.templateId = KILLS, .count = 5}});
  FakePlayer bella{clock, "bella", "贝拉"};
  // Both players must have arrived on the same map before the kill, which also needs the zone of
  // anna.
  for (auto* one : {&anna, &bella}) {
    one->send(MessageType::USER_FLY, {MEADOW, 600, 600});
    ASSERT_TRUE(one->receiveMap());
  }
  world.feature<sandbox::Teams>().unite(anna.id, bella.id);
  bella.dropMessages();
  // Calling the hook reports the kill without a fight. The table above makes the hare a boss.
  world.callHook(&sandbox::Feature::onMonsterKilled, player.zone->monsters.begin()->second, player);
  EXPECT_EQ(bella.expect(MessageType::BRISK_INFO).activities.at(0).timesLeft, 4);
  // Without this check, a kill counted twice could pass, because the first message would still say
  // 4.
  EXPECT_FALSE(bella.receive(MessageType::BRISK_INFO));
}

TEST_F(SandboxActivities, AVisitorSeesOnlyWhoFightsTheBossNow) {
  fill(*allTemplates::worldBossTemplateList, {{.monsterId = HARE}});
  anna.send(MessageType::USER_FLY, {MEADOW, 600, 600});
  ASSERT_TRUE(anna.receiveMap());
  auto& boss = player.zone->monsters.begin()->second;
  auto isListed = [&] {
    anna.dropMessages();
    anna.send(MessageType::BOSS_HART_INFO);
    return contains(anna.expect(MessageType::BOSS_HART_INFO).damages, player.id, &SceneBossHeartInfo::id);
  };
  // The hook reports a hit of 10 by anna without a real fight.
  world.callHook(&sandbox::Feature::onMonsterHit, boss, player, 10);
  EXPECT_TRUE(isListed());
  world.callHook(&sandbox::Feature::onMonsterKilled, boss, player);
  clock.advance(1000);
  clock.skipDays(1);  // the boss has returned, and bots may fight it
  clock.advance(3000);
  EXPECT_FALSE(isListed());
}

// One count earns 40 points, but only the chest for 20 is opened. What else the points have earned
// must come by mail on the first new day, and on the second there must be no further letter.
TEST_F(SandboxActivities, AnEarnedChestThatWasNotOpenedIsMailedOnTheNextDay) {
  fill(*allTemplates::activityTemplateList, {{.templateId = 1, .count = 1, .activity = 40}});
  world.feature<sandbox::Activities>().countActivity(player, 1);
  anna.send(MessageType::BRISK_AWARD_ACCEPT, BriskAwardRequest{20});
  clock.advance(100);
  for (int day = 0; day < 2; ++day) {
    anna.dropMessages();
    // The clock jumps to the last moment of the day, converted from seconds to milliseconds, so
    // that the next step crosses midnight.
    clock.ms = secondsSince1970(world.endOfToday()) * 1000;
    clock.advance(3000);  // the new day begins
    EXPECT_EQ(anna.receive(MessageType::LETTER_UPDATE).has_value(), day == 0);
  }
}

TEST_F(SandboxActivities, AnEventAboveTheHerosLevelSendsNoLetter) {
  using Gift = ConsumenGiftTemplateInfo;
  fill(*allTemplates::consumenGiftTemplateList, {{Gift::charge, 1, 1, {{POTION, 1}}}, {Gift::spending, 1, 1, {{POTION, 1}}}});
  // The levels pass the two limits one after the other: neither event is open at 32, one is at 33
  // and both are at 37.
  for (auto [level, letters] : {std::pair{32, 0}, {33, 1}, {37, 2}}) {
    player.hero.level = level;
    world.purse.recharge(player, 60);
    // Spending follows the recharge, so in every round the hero has done something for both
    // events.
    world.pay(player, {sandbox::gold(60)});
    clock.skipDays(1);
    anna.dropMessages();
    int came = 0;
    while (anna.receive(MessageType::LETTER_UPDATE, 100)) ++came;
    EXPECT_EQ(came, letters) << level;
  }
}

TEST_F(SandboxActivities, AnExchangedOrCancelledQuestIsNotCountedAsARound) {
  constexpr int FIRST = 11, SECOND = 12;
  // The quest is copied before fill() sets the list to these two. With only two to choose from,
  // the exchange below has one possible result.
  auto first = *allTemplates::taskTemplateList->getTemplate(QUEST), second = first;
  first.taskType = second.taskType = TaskStaticInfo::zhenyao;
  first.taskId = FIRST;
  second.taskId = SECOND;
  fill(*allTemplates::taskTemplateList, {first, second});
  auto currentRound = [&] {
    auto update = anna.expect(MessageType::TASK_ZHENYAO_UPDATE);
    return std::pair(update.taskId, update.amount);
  };
  // The hero can afford a quick finish, so its refusal below is not due to a lack of gold.
  world.give(player, {sandbox::copper(1000), sandbox::gold(1000)});
  // The request names SECOND but the round gives FIRST: the server decides which quest is next.
  // The same happens the other way round after the cancellation.
  gainBy(MessageType::TASK_ACCEPT, {SECOND});
  EXPECT_EQ(currentRound(), std::pair(FIRST, 1));
  EXPECT_EQ(gainBy(MessageType::TASK_QUICK_FINISH, {FIRST}, CategoryType::goldItem), 0) << "only VIPs can do that";

  EXPECT_EQ(gainBy(MessageType::TASK_ZHENYAO_REFRESH, TaskRefreshRequest{}, CategoryType::copperItem), -1000);
  // The exchange replaces the quest, but the round stays at 1.
  EXPECT_EQ(currentRound(), std::pair(SECOND, 1));
  EXPECT_FALSE(player.hero.quests.contains(FIRST));

  gainBy(MessageType::TASK_CANCEL, {SECOND});
  EXPECT_TRUE(player.hero.quests.empty());
  gainBy(MessageType::TASK_ACCEPT, {FIRST});
  // After the cancellation the same quest comes back, still as round 1, so cancelling neither
  // advances the round nor swaps the quest for free.
  EXPECT_EQ(currentRound(), std::pair(SECOND, 1));
}

}  // namespace
