/*
 * Types on the keypad by tapping its keys and checks the number it shows, the limits it keeps and
 * when it closes. The confirm callback decides the last point: an empty string closes the keypad,
 * and any other text is a refusal that leaves it open with its number.
 */
#include "ui/kit/windows/number_panel.h"

#include <map>

#include "data/model/goods/purse.h"
#include "data/model/hero/self_player_info.h"
#include "data/static/goods/goods_template.h"
#include "data/static/goods/shop_template.h"
#include "tests/support/items.h"
#include "tests/support/screen_test.h"

struct NumberPanelTest : ScreenTest {
  // Stays at -1 until the callback runs, so a test can tell a closed keypad from a confirmed 0.
  int confirmed = -1;
  std::string refusal;
  void ask(int min, int max, int preset) {
    NumberPanel::ask({.min = min, .max = max, .initial = preset, .onConfirm = [this](int count) {
                        confirmed = count;
                        return refusal;
                      }});
  }
  // Returns the shown number. "c" clears it, "<" deletes a digit.
  std::string type(std::string_view keys) {
    const std::map<char, std::string> specialKeys{{'c', "clearBtn"}, {'<', "delBtn"}};
    for (char key : keys) tap(specialKeys.contains(key) ? specialKeys.at(key) : std::string("btn") + key);
    return text("countLabel");
  }
};

// The first key replaces the whole preset, so 50 and "7" give 7, and "<" gives 0. With a maximum
// of 50, "499" shows 50. After "4999<" the keypad shows 49 and not 5, because deleting goes back
// to the digits before the limit was passed.
TEST_F(NumberPanelTest, TypedDigitsReplaceThePresetAndStayInBounds) {
  struct {
    int preset;
    const char *keys, *count;
  } cases[] = {{50, "", "50"}, {50, "7", "7"}, {50, "<", "0"}, {1, "499", "50"}, {1, "4999<", "49"}, {1, "05", "5"}, {1, "12c3", "3"}};
  for (auto& [preset, typed, count] : cases) {
    ask(0, 50, preset);
    EXPECT_EQ(type(typed), count) << typed;
    tap("closeBtn");
  }
  EXPECT_EQ(confirmed, -1);
}

TEST_F(NumberPanelTest, ARefusedAmountCanBeCorrected) {
  // The preset 4 is below the minimum 5. It is shown as it is, but the callback is not called for
  // it.
  ask(5, 50, 4);
  tap("buyBtn");  // below the minimum
  EXPECT_EQ(confirmed, -1);
  refusal = "no room";
  type("30");
  tap("buyBtn");
  EXPECT_EQ(text("countLabel"), "30");
  refusal = "";
  tap("buyBtn");
  // The refused try has already set this to 30; that the keypad is gone is what shows the
  // acceptance.
  EXPECT_EQ(confirmed, 30);
  EXPECT_FALSE(has("countLabel"));
}

TEST_F(NumberPanelTest, AKeypadForMissingMoneyOpensBesideTheFirstOne) {
  int bought = 0;
  // The first callback opens a second keypad and then refuses, so both are open at once.
  NumberPanel::ask({.onConfirm = [&](int) -> std::string {
    NumberPanel::ask({.onConfirm = [&](int count) {
      bought += count;
      return "";
    }});
    return "too little copper";
  }});
  // Keeps the first button, because a lookup by name could find the one of the second keypad
  // later.
  Ref<Widget> first = &widget("buyBtn");
  finger.tap(*first);
  finger.tap(*first);  // blocked by the dark layer behind the second keypad, which has no button at this point
  EXPECT_EQ(bought, 0);
  EXPECT_FALSE(first->isDisposed());
}

TEST_F(NumberPanelTest, APurchaseStartsWithTheNumberThatThePlayerCanPay) {
  loadTables();
  selfInfo().moneyInfo.gold = selfInfo().moneyInfo.bindGold = 95;
  struct {
    PayType::Type payType;
    int price, max;
    // With 95 in the purse, a price of 10 gives 95 / 10 = 9 and a price of 96 gives 0. A free item
    // starts at its maximum, with no division by zero. Payment in GOLD and a maximum of 999 start
    // at 1 although more could be paid.
    const char* preset;
  } cases[] = {{PayType::BINGDGOLD, 10, 20, "9"},
               {PayType::BINGDGOLD, 96, 20, "0"},
               {PayType::BINGDGOLD, 0, 20, "20"},
               {PayType::BINGDGOLD, 10, 999, "1"},
               {PayType::GOLD, 10, 20, "1"}};
  for (auto [payType, price, max, preset] : cases) {
    NumberPanel::showShopGoodsTemplate({.goodsTemplateId = POTION, .payType = payType, .price = price}, {.max = max}, {});
    EXPECT_EQ(text("countLabel"), preset);
    EXPECT_EQ(text("priceLabel"), std::to_string(price * std::atoi(preset)));
  }
}

TEST(NumberPanelPicture, Purchase) {
  checkScreenPicture("number_panel", {}, [] {
    loadTables();
    NumberPanel::ask({.goods = allTemplates::goodsTemplateList->getTemplate(LARGE_POTION),
                      .initial = 20,
                      .buttonKey = "common.btnlabel10",
                      .price = Price{PayType::COPPER, 20}});
  });
}
