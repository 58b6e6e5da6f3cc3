/*
 * Checks lookups in the shop tables, whose offers are kept in reverse file order, and the rules
 * for when an exchange is open.
 */
#include <gtest/gtest.h>

#include "data/static/goods/exchange_template.h"
#include "data/static/goods/shop_template.h"
#include "tests/support/game_data.h"

TEST(ShopTables, OffersAreShownInReverseOrderOfTheFile) {
  constexpr int STONE = 5, BOOK = 6;
  ShopTemplateList shops;
  fill(shops, {{ShopType::SHOP_FORGE, {{"", {{1, STONE, PayType::GOLD}, {2, BOOK, PayType::COPPER}, {3, STONE, PayType::GOLD}}}}}});
  // Reversed, the offers run 3, 2, 1, so the first match for STONE is 3, while the forge lookup
  // ends at 1. BOOK costs copper and has no gold offer.
  EXPECT_EQ(shops.getTemplateByGoodsTemplateId(ShopType::SHOP_FORGE, STONE)->shopId, 3);
  EXPECT_EQ(shops.getForgeShopItems(STONE).gold->shopId, 1);
  EXPECT_FALSE(shops.getForgeShopItems(BOOK).gold);
  EXPECT_EQ(shops.getTemplate(2)->shopType, ShopType::SHOP_FORGE);
  EXPECT_FALSE(shops.getTemplateByGoodsTemplateId(ShopType::SHOP_STORE, STONE));
}

TEST(ShopTables, AnExchangeIsOpenBetweenTwoDatesOrFromAServerDayOn) {
  constexpr int DAY = 86400;
  struct {
    int dateType, now;
    // Both ends of the window from 100 to 200 are open. With a dayCount of 3 the exchange opens
    // once two full days have passed, so 172800 is closed and 172801 open.
    bool open;
  } cases[] = {{0, 99, false},      {0, 100, true},         {0, 200, true}, {0, 201, false},
               {1, 2 * DAY, false}, {1, 2 * DAY + 1, true}, {2, 150, false}};
  for (auto [dateType, now, open] : cases) {
    ExchangeTemplateInfo exchange{
        .startTime = ServerTime{100}, .endTime = ServerTime{200}, .limitDateType = ExchangeTemplateInfo::DateType{dateType}, .dayCount = 3};
    EXPECT_EQ(exchange.isOpen(ServerTime{now}, {}, false), open) << dateType << " at " << now;
    EXPECT_EQ(exchange.isOpen(ServerTime{now}, {}, true), open || dateType == ExchangeTemplateInfo::inWindow) << dateType << " at " << now;
  }
}
