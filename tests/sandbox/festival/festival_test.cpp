/*
 * Checks the festival's sales and its recharge rewards against the age of the server in days. Each
 * test fills the festival tables, moves the server to a chosen day and measures what a request
 * adds to the hero's bag or purse.
 */
#include "protocol/festival.h"

#include "data/static/activities/festival_template.h"
#include "protocol/shop.h"
#include "sandbox/bag/purse.h"
#include "tests/sandbox/small_world_test.h"

namespace {

TEST_F(SmallWorldHeroTest, TheFestivalSellsOnlyInItsWeekAndWithinItsLimits) {
  // The four sales hand out 1, 2, 3 and 4 potions, so each gain shows which sale it came from.
  fill(*allTemplates::doubleElevenViewOneTemplateList, {{1, {{POTION, 1}}, 20, 10, 5, {}, FAR_FUTURE}});
  fill(*allTemplates::doubleElevenViewTwoTemplateList, {{1, {{POTION, 2}}, {{99}}, {{20}}, {{10}}, {}, FAR_FUTURE}});
  fill(*allTemplates::doubleElevenViewThreeTemplateList, {{1, {{POTION, 3, 10, 5}}, {}, FAR_FUTURE}});
  fill(*allTemplates::doubleElevenFourTemplateList, {{1, {{POTION, 4}, {POTION, 4}}, {}, FAR_FUTURE}});
  auto buyOfEach = [&] {
    return std::vector{
        gainBy(MessageType::DOUBLE_ELEVEN_ONE_BUY, FlashSaleRequest{1}), gainBy(MessageType::DOUBLE_ELEVEN_TWO_BUY, GroupBuyRequest{1, 1}),
        gainBy(MessageType::DOUBLE_ELEVEN_THREE_BUY, {POTION}), gainBy(MessageType::DOUBLE_ELEVEN_OPENCARD, CardFlipRequest{1})};
  };
  using Gains = std::vector<int64_t>;
  setDayOfServer(8);
  player.hero.gold = 9;
  EXPECT_EQ(buyOfEach(), Gains({0, 0, 0, 0}));
  player.hero.gold = 1000;
  // The days just outside the week: 8 is refused above for lack of gold alone, and 14 still sells.
  for (int day : {7, 15}) {
    setDayOfServer(day);
    EXPECT_EQ(buyOfEach(), Gains({0, 0, 0, 0})) << day;
  }
  setDayOfServer(14);
  EXPECT_EQ(buyOfEach(), Gains({1, 2, 3, 4}));
  // Only the third sale can be repeated at once. That makes four purchases at 10 gold, three in
  // the first round and one in this, besides the card.
  EXPECT_EQ(buyOfEach(), Gains({0, 0, 3, 0}));
  EXPECT_EQ(player.hero.gold, 1000 - 4 * 10 - CardHand::GOLD_PER_FLIP);
}

TEST_F(SmallWorldHeroTest, ARechargeTierReachedOnTheFirstDayPaysOnceADayForThreeDays) {
  constexpr int64_t DAY_MS = sandbox::World::SECONDS_PER_DAY * 1000;
  fill(*allTemplates::doubleElevenSixTemplateList, {{1, 300, 0, 110, {}}, {2, 980, 0, 400, {}}});
  auto claim = [&](int tier) { return gainBy(MessageType::DOUBLE12_RECHARGE_GET, {tier}, CategoryType::goldItem); };
  setDayOfServer(8);
  world.purse.recharge(player, 300);
  // The 300 gold of the first day reach tier 1, which pays 110 on days 8, 9 and 10 and nothing on
  // day 11. The later 980 would reach tier 2, but come after the first day.
  for (int gold : {110, 110, 110, 0}) {
    EXPECT_EQ(claim(1), gold);
    EXPECT_EQ(claim(1), 0);
    EXPECT_EQ(claim(2), 0);
    clock.ms += DAY_MS;
    gainBy(MessageType::DOUBLE_ELEVEN_ONE_INFO, FlashSaleRequest{});  // any request; the server disconnects a client that stays silent
    world.purse.recharge(player, 980);
  }
}

}  // namespace
