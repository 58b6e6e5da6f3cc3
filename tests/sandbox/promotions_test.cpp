#include "protocol/promotions.h"

#include "data/static/table/table_loader.h"
#include "protocol/activities.h"
#include "protocol/item_uses.h"
#include "protocol/welfare.h"
#include "tests/sandbox/visitor.h"

TEST(Promotions, ARequestThatIsRepeatedPaysOnlyAsOftenAsItWasEarned) {
  constexpr int FOR_EACH_500 = 11101, FOR_20000 = 11104, BADGE = 711001;
  ASSERT_TRUE(loadTables());
  sandbox::Sandbox game;
  Clock clock{game};
  Visitor anna(clock, sandbox::TRIAL_SERVER);  // has recharged 2000
  auto login = anna.enter("anna", "安娜");
  ASSERT_TRUE(login);
  auto gainOf = [&](int goodsId, int type, const auto& request) {
    auto& hero = *game.world.hero(login->userId);
    int64_t before = game.world.owns(hero, goodsId);
    for (int i = 0; i < 6; ++i) anna.send(type, request);
    clock.pass(200);
    return game.world.owns(hero, goodsId) - before;
  };
  using Merge = CombinedActiveRecord;
  int gold = CategoryType::goldItem, boundGold = CategoryType::bindGoldItem;
  EXPECT_EQ(gainOf(boundGold, MessageType::ACTIVE_OS_AWARD, OpenAwardRequest{FOR_EACH_500}), 4 * 50);
  EXPECT_EQ(gainOf(boundGold, MessageType::ACTIVE_OS_AWARD, OpenAwardRequest{FOR_20000}), 0);
  EXPECT_EQ(gainOf(boundGold, MessageType::GROWUPPROJECT_PLAN, GiftRequest{1}), 0);  // not bought
  EXPECT_EQ(gainOf(gold, MessageType::COMBINEDACTIVE_GET, CombinedActiveRequest{Merge::rebate, 1}), 2000);
  EXPECT_EQ(gainOf(boundGold, MessageType::COMBINEDACTIVE_GET, CombinedActiveRequest{Merge::mergeGift, 0}), 200);
  EXPECT_EQ(gainOf(BADGE, MessageType::GOODS_EXCHANGE, GoodsExchangeRequest{1, 1}), -5);
}
