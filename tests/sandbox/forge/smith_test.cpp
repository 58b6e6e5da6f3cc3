/*
 * Sends the smith's requests for strengthening and melting gear and compares the hero's gold and
 * items afterwards.
 */
#include "data/static/goods/category_type.h"
#include "protocol/forge.h"
#include "protocol/items.h"
#include "sandbox/bag/bag.h"
#include "tests/sandbox/game_tables_test.h"
#include "tests/sandbox/store_prices.h"
#include "tests/support/items.h"

namespace {

TEST_F(GameTablesTest, TheSmithBuysOnlyTheStonesThatAreMissing) {
  int place = CategoryType::getEquipPlace(CategoryType::WEAPON), gold = player.hero.gold;
  player.hero.items.at(place).strengthLevel = 4;  // the next step needs three stones
  game.world.give(player, {{STRENGTH_STONE, 2}, sandbox::copper(1000)});
  anna.send(MessageType::GOODS_STRENGTH, {place, GoodsStrengthRequest::BUY_STONES});
  anna.expect(MessageType::GOODS_STRENGTH);
  // Two of the three stones are in the bag, so only one may be paid for.
  EXPECT_EQ(player.hero.gold, gold - worthOf(STRENGTH_STONE));
}

TEST_F(GameTablesTest, AWornPieceIsMeltedOnlyIntoOneOfAHigherKind) {
  player.level = player.hero.level = 20;
  auto& items = player.hero.items;
  // The worn piece is kind + 1, so kind + 2 is higher and kind is lower. For career 1 that is
  // 110101 against 110102 and 110100.
  int place = CategoryType::getEquipPlace(CategoryType::WEAPON), kind = player.hero.career * 10000 + 100100;
  struct {
    int newKind, strength;
    // In the first case the new piece takes over strength 7 and the old one is used up. In the
    // second they only change places, so the new one keeps its strength 2.
    bool oldIsKept;
  } cases[] = {{kind + 2, 7, false}, {kind, 2, true}};
  for (auto [newKind, strength, oldIsKept] : cases) {
    items[place] = {.id = 1, .templateId = kind + 1, .count = 1, .strengthLevel = 7};
    items[sandbox::Bag::FIRST_BAG_SLOT + 9] = {.id = 2, .templateId = newKind, .count = 1, .strengthLevel = 2};
    anna.send(MessageType::GOODS_FUSION, {sandbox::Bag::FIRST_BAG_SLOT + 9});
    clock.advance(100);
    EXPECT_EQ(std::pair(items[place].templateId, items[place].strengthLevel), std::pair(newKind, strength));
    EXPECT_EQ(items.contains(sandbox::Bag::FIRST_BAG_SLOT + 9), oldIsKept);
  }
}

}  // namespace
