/*
 * Raises a hero's level step by step and counts the gift letters that arrive after a day of
 * recharging and spending.
 */
#include "data/static/welfare/consumen_gift_template.h"
#include "protocol/mail.h"
#include "sandbox/bag/purse.h"
#include "tests/sandbox/small_world_test.h"

namespace {

TEST_F(SmallWorldHeroTest, AnEventAboveTheHerosLevelSendsNoLetter) {
  using Gift = ConsumenGiftTemplateInfo;
  fill(*allTemplates::consumenGiftTemplateList, {{Gift::charge, 1, 1, {{POTION, 1}}}, {Gift::spending, 1, 1, {{POTION, 1}}}});
  // Both gifts are earned in each round, so only the level decides: none at 32, one at 33, both at
  // 37.
  for (auto [level, letters] : {std::pair{32, 0}, {33, 1}, {37, 2}}) {
    player.hero.level = level;
    world.purse.recharge(player, 60);
    world.pay(player, {sandbox::gold(60)});
    clock.skipDays(1);
    anna.dropMessages();
    int came = 0;
    while (anna.receive(MessageType::LETTER_UPDATE, 100)) ++came;
    EXPECT_EQ(came, letters) << level;
  }
}

}  // namespace
