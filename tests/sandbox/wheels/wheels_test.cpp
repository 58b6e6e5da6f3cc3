/*
 * Checks two features around draws and prizes: recharged gold turning into draws, and news of a
 * winner reaching another player.
 */
#include "protocol/wheels.h"

#include "data/static/welfare/wheel_template.h"
#include "sandbox/bag/purse.h"
#include "tests/sandbox/small_world_test.h"

namespace {

TEST_F(SmallWorldHeroTest, EveryHundredGoldRechargedGivesAnotherDraw) {
  int left = 0;
  anna.dropMessages();
  // Gold adds up across recharges: 60 + 1980 + 60 = 2100 makes 21 draws, though 60 alone makes
  // none. The other 10 do not come from recharging.
  for (int gold : {60, 1980, 60}) {
    world.purse.recharge(player, gold);
    left = anna.expect(MessageType::WASH_TIMES).drawsLeft;
  }
  EXPECT_EQ(left, 10 + 21);
  clock.skipDays(1);
  anna.dropMessages();
  EXPECT_EQ(anna.expect(MessageType::WASH_TIMES).drawsLeft, 10 + 21) << "the draws are still there on the next day";
}

TEST_F(SmallWorldHeroTest, EverybodyReadsWhoHasWonAtTheGoldWheel) {
  fill(*allTemplates::yuanbaoTemplateList, {{1, YuanbaoTemplateInfo::byDates, 0, 0, {}, FAR_FUTURE, {{POTION, 1, 1}}}});
  FakePlayer bella{clock, "bella", "贝拉"};
  world.purse.recharge(player, 1000);
  auto spin = [&] {
    // Drops older news, so that expectNews sees what this spin brings.
    bella.dropMessages();
    anna.send(MessageType::ZHUANPAN_YUANBAO_PICK);
    clock.advance(100);
  };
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
  // This time anna leaves without sending ZHUANPAN_YUANBAO_GET, and the news still has to come.
  world.removePlayer(player);  // anna loses the connection
  anna.login("anna", anna.id);
  expectNews();
}

}  // namespace
