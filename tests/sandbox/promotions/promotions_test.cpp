/*
 * Takes one hero through claims, recharges, races and the New Year event, and checks how much
 * arrives and how often. Rewards come on two paths: gainOf measures what repeated claims add,
 * while comeBackAfter followed by receiveItems shows what was mailed. A login sends the stored
 * letters again, so a later visit that finds the same items proves that nothing was mailed twice.
 * The expected amounts depend on the game tables and on what a hero on the trial server starts
 * with, so a change to either can fail these tests.
 */
#include "protocol/promotions.h"

#include "data/static/activities/activity_template.h"
#include "data/static/activities/operate_template.h"
#include "data/static/table/table_loader.h"
#include "protocol/activities.h"
#include "protocol/copies.h"
#include "protocol/daily.h"
#include "protocol/duel.h"
#include "protocol/item_uses.h"
#include "protocol/mail.h"
#include "protocol/welfare.h"
#include "protocol/world.h"
#include "sandbox/companions/companions.h"
#include "sandbox/copies/copies.h"
#include "sandbox/daily/activities.h"
#include "sandbox/guild/guilds.h"
#include "tests/sandbox/returning_hero_test.h"
#include "tests/support/items.h"

TEST_F(ReturningHeroTest, ARepeatedClaimPaysOnlyAsOftenAsItWasEarned) {
  constexpr int FOR_EACH_500 = 11101, FOR_20000 = 11104;
  using Merge = CombinedActiveRecord;
  int gold = CategoryType::goldItem, boundGold = CategoryType::bindGoldItem;
  // The hero starts with 2000 gold counted as bought, so this goal is met 2000 / 500 = 4 times at
  // 50 each. The goal of 20000 on the next line is out of reach and pays nothing.
  EXPECT_EQ(gainOf(boundGold, MessageType::ACTIVE_OS_AWARD, {FOR_EACH_500}), 4 * 50);
  EXPECT_EQ(gainOf(boundGold, MessageType::ACTIVE_OS_AWARD, {FOR_20000}), 0);
  EXPECT_EQ(gainOf(boundGold, MessageType::GROWUPPROJECT_PLAN, GiftRequest{1}), 0);  // the growth fund was not bought
  EXPECT_EQ(gainOf(gold, MessageType::COMBINEDACTIVE_GET, {Merge::rebate, 1}), 2000);
  EXPECT_EQ(gainOf(boundGold, MessageType::COMBINEDACTIVE_GET, {Merge::mergeGift, 0}), 200);
  EXPECT_EQ(gainOf(STAR_BADGE, MessageType::GOODS_EXCHANGE, {1, 1}), -5);
}

TEST_F(ReturningHeroTest, OnTheTrialServerTheOpeningDaysGoalReturnsAndNeedsANewRecharge) {
  constexpr int DAY_ONE = 11179;
  auto claim = [&] { return gainOf(CategoryType::bindGoldItem, MessageType::ACTIVE_OS_AWARD, {DAY_ONE}); };
  EXPECT_EQ(claim(), 60);
  // After 70 days the goal can be earned again, but the purchases that met it the first time no
  // longer count, so it pays 0 until another 60 gold is recharged.
  comeBackAfter(70);
  EXPECT_EQ(claim(), 0);
  recharge(60);
  EXPECT_EQ(claim(), 60);
}

TEST_F(ReturningHeroTest, UnclaimedSpendingRewardsAreMailedWhenTheirPageBeginsAnew) {
  constexpr int FOR_EACH_500 = 11106;
  world.pay(*world.player(id), {sandbox::gold(500)});
  // This goal is claimed by hand, so its 10 stones must be missing from the letters below.
  EXPECT_EQ(gainOf(STRENGTH_STONE, MessageType::ACTIVE_OS_AWARD, {FOR_EACH_500}), 10);
  for (int weeks = 0; weeks < 2; ++weeks) {
    comeBackAfter(7);
    EXPECT_EQ(receiveItems("消费有礼"), (std::multiset{COPPER_BAG, STAR_BADGE})) << "only unclaimed rewards are mailed, and only once";
  }
}

TEST_F(ReturningHeroTest, UnclaimedRewardsOfADayAreMailedOnce) {
  for (int days = 0; days < 2; ++days) {
    comeBackAfter(1);
    EXPECT_EQ(receiveItems("当日充值"),
              (std::multiset<int>{COPPER_BAG, CategoryType::SKILL_BOOK, PET_FRUIT, FINE_STRENGTH_STONE, STAR_BADGE}));
  }
}

TEST_F(ReturningHeroTest, UnclaimedRewardsOfEachFeatureAreMailedOnce) {
  auto& player = *world.player(id);
  recharge(300);
  // Counts every activity up to the number in its table row, so that all are complete before an
  // award for them is claimed.
  for (auto& row : allTemplates::activityTemplateList->getTemplates())
    world.feature<sandbox::Activities>().countActivity(player, row.templateId, row.count);
  anna->send(MessageType::BRISK_AWARD_ACCEPT, BriskAwardRequest{80});
  anna->send(MessageType::BUY_MOTH_CARD);
  anna->send(MessageType::MONTH_CARD_FETCH, GiftRequest{2});
  anna->send(MessageType::MONTH_AWARD_SIGN);
  anna->send(MessageType::MAP_ENTER, {-1});
  anna->send(MessageType::MAP_ROUND_INFO);
  anna->send(MessageType::ZX_MATCH_BEGIN);
  // The match takes a while to begin. Without this wait there might be no run yet for QUIT_COPY to
  // leave, and so no lost duel to reward.
  clock.waitUntil([&] { return world.feature<sandbox::Copies>().runOf(player); });
  anna->send(MessageType::QUIT_COPY);  // loses the duel

  struct {
    const char* title;
    int templateId, count;
  } constexpr LETTERS[] = {{"活跃宝箱", STRENGTH_STONE, 5},
                           {"专享福利", STRENGTH_STONE, 30},
                           {"消费好礼", STRENGTH_STONE, 15},
                           {"新服礼包", COIN_MOUSE_CARD, 2},
                           {"VIP周礼", STRENGTH_STONE, 20},
                           {"月卡奖励", CategoryType::bindGoldItem, 29 * 120},
                           {"签到奖励", CategoryType::copperItem, 20'000},
                           {"充值返利", CategoryType::goldItem, 330},
                           {"斩仙台段位奖励", CategoryType::featItem, 100}};
  // The long absence makes the letters due. One day later the totals must be the same, because a
  // second mailing would raise them, for example from 330 gold to 660.
  for (int days : {40, 1}) {
    comeBackAfter(days);
    std::map<std::pair<std::string, int>, int> mailed;
    while (auto update = anna->receive(MessageType::LETTER_UPDATE, 200))
      for (auto& letter : update->letters) {
        mailed[{letter.title, CategoryType::goldItem}] += letter.gold;
        mailed[{letter.title, CategoryType::bindGoldItem}] += letter.bindGold;
        mailed[{letter.title, CategoryType::copperItem}] += letter.copper;
        for (auto& goods : letter.goods) mailed[{letter.title, goods.templateId}] += goods.count;
      }
    for (auto [title, templateId, count] : LETTERS) EXPECT_EQ((mailed[{title, templateId}]), count) << title << " after " << days;
  }
}

TEST_F(ReturningHeroTest, AHeroWhoJoinsALeadingGuildCanClaimItsPrizeAtOnce) {
  // Removes older messages, so that the expect calls below see the COMBINEDACTIVE_INFO that join
  // and leave cause without any request.
  anna->dropMessages();
  auto& guilds = world.feature<sandbox::Guilds>();
  guilds.join(*guilds.byStrength().front(), id);
  EXPECT_EQ(anna->expect(MessageType::COMBINEDACTIVE_INFO).clubAward, 1);
  guilds.leave(id);
  EXPECT_EQ(anna->expect(MessageType::COMBINEDACTIVE_INFO).clubAward, 0);
}

TEST_F(ReturningHeroTest, EachPackIsMailedOnceWhenItsAmountIsReached) {
  recharge(1000);
  recharge(60);
  EXPECT_EQ(receiveItems("合服充值礼包"), (std::multiset{COMPANION_BOOK, COMPANION_BOOK, WATER_QILIN_CARD, BUTTERFLY_WING_CARD}));
  for (int i = 0; i < 3; ++i) anna->send(MessageType::RED_PACKET_INFO, {RedPacketRequest::world, 1});
  EXPECT_EQ(receiveItems("红包积分奖励"), (std::multiset{COPPER_BAG, FINE_STRENGTH_STONE}));
}

TEST_F(ReturningHeroTest, ARaceIsJudgedOnceAWeek) {
  constexpr int FIRST_PRIZE = SPRITE_STAR;
  world.feature<sandbox::Companions>().stateOf(*world.player(id), CompanionKind::sprite).stage = CompanionStage::MAX;
  // The days add up to 6, 7, 8 and 14. The race is judged on days 7 and 14, so the first prize is
  // found 0, 1, 1 and 2 times. The second login after day 7 shows that one more day brings no
  // further prize.
  for (auto [days, prizes] : {std::pair{6, 0u}, {1, 1u}, {1, 1u}, {6, 2u}}) {
    comeBackAfter(days);
    EXPECT_EQ(receiveItems("竞技奖励").count(FIRST_PRIZE),
              prizes);  // each login sends all letters again, so earlier prizes are counted, too
  }
}

TEST_F(ReturningHeroTest, OnlyTheFirstBossOfADayBringsALetter) {
  for (size_t days : {1, 2}) {
    for (int i = 0; i < 2; ++i) world.reportDeed(*world.player(id), {sandbox::Deed::bossKilled});
    comeBackAfter(1);
    EXPECT_EQ(receiveItems("并肩除妖").count(MAGPIE_FEATHER), days);
  }
}

TEST_F(ReturningHeroTest, WhenTheNewYearIsOverBagsWithoutAGiftReturnAndTheNextYearBeginsAnew) {
  constexpr int FOR_A_GIFT = 6;
  auto& season = allTemplates::operateActiveTemplateList->getTemplate(OperateActiveTemplateInfo::newYearGifts)->period;
  anna.reset();
  // The event has an end on the first server, unlike on the trial server, so a new hero starts
  // there one minute before it. Advancing the clock by 60'000 ms below then crosses that end.
  clock.ms = secondsSince1970(season.finishData - 60) * 1000;
  server = sandbox::FIRST_SERVER;
  id = anna.emplace(clock, server).enter("anna", "小波").value().userId;
  world.give(*world.player(id), {{LUCKY_BAG, FOR_A_GIFT + 9}});
  auto handIn = [&](int count) {
    for (int i = 0; i < count; ++i) anna->send(MessageType::NEW_YEAR_GIVE);
    clock.advance(200);
    return world.countOwned(*world.hero(id), LUCKY_BAG);
  };
  // Of 15 bags, 8 are handed in and 7 remain. Six of the 8 earn a gift, and the other 2 come back
  // in a letter. They stay attached to it, so the hero still owns 7 afterwards.
  EXPECT_EQ(handIn(FOR_A_GIFT + 2), 7);
  clock.advance(60'000);
  EXPECT_EQ(receiveItems("新春集福"), (std::multiset{LUCKY_BAG})) << "at midnight";
  EXPECT_EQ(handIn(1), 7) << "the event is over";
  comeBackAfter(1);
  EXPECT_EQ(receiveItems("新春集福").size(), 1u) << "only one letter, which each login sends again";
}

// On the trial server, the New Year event has no end, so players can complete the collection again each day.
TEST_F(ReturningHeroTest, AFullNewYearCollectionBeginsAnewOnTheNextDay) {
  constexpr int BAGS_PER_COLLECTION = 30;
  world.give(*world.player(id), {{LUCKY_BAG, 2 * BAGS_PER_COLLECTION}});
  auto handIn = [&] {
    int64_t before = world.countOwned(*world.hero(id), LUCKY_BAG);
    // Sends 31 requests, one more than a collection takes, to show that the surplus bag is
    // refused: 60 bags become 30 on the first day and 0 on the second.
    for (int i = 0; i <= BAGS_PER_COLLECTION; ++i) anna->send(MessageType::NEW_YEAR_GIVE);
    clock.advance(200);
    return before - world.countOwned(*world.hero(id), LUCKY_BAG);
  };
  EXPECT_EQ(handIn(), BAGS_PER_COLLECTION);
  comeBackAfter(1);
  EXPECT_EQ(handIn(), BAGS_PER_COLLECTION);
}
