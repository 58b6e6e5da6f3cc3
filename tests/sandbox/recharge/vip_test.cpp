/*
 * Checks that a recharge of 60 sends 60 VIP points to the client unasked, and that repeated
 * requests for the weekly gift bring 2 stones in each week.
 */
#include "protocol/shop.h"
#include "protocol/welfare.h"
#include "tests/sandbox/returning_hero_test.h"
#include "tests/sandbox/small_world_test.h"
#include "tests/support/items.h"

namespace {

TEST_F(SmallWorldHeroTest, VipPointsAreSentWithoutARequest) {
  anna.dropMessages();
  world.purse.recharge(player, 60);
  EXPECT_EQ(anna.expect(MessageType::VIP_MALL_UPDATE).vipScore, 60);
}

TEST_F(ReturningHeroTest, AVipGetsTheWeeklyGiftOnceAWeek) {
  for (int week = 0; week < 2; ++week) {
    EXPECT_EQ(gainOf(STRENGTH_STONE, MessageType::VIP_WEEK_AWARD, GiftRequest{1}), 2);
    comeBackAfter(7);
  }
}

}  // namespace
