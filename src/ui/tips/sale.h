#pragma once
// The lower part of an item's tooltip in a shop: the number of items, the price, and the button to buy.
#include <functional>

#include "core/texts.h"
#include "core/words.h"
#include "data/static/goods/shop_type.h"
#include "ui/kit/view.h"

struct Sale {
  int64_t count = 1;
  Price price;
  Shorten shorten = Shorten::aboveTenThousand;  // of both amounts
  int vipLow = 0;                               // required VIP level
  std::string_view captionKey = Word::buy;
  bool staysOpenWithoutMoney = true;
  int stage = 0, level = 0;   // of a piece of companion equipment
  std::function<void()> buy;  // called only if the player can pay
};

class SaleView : public View {
 public:
  struct TextKeys {
    std::string_view beforeCount, afterCount, vipTooLow, scoreTooLow;
  };
  SaleView(Sale sale, Node& tip, TextKeys keys);  // closes the tooltip after the purchase
};
