#pragma once
// The lower part of an item's tooltip in a shop: the number of items, the price, and the button to buy.
#include <functional>

#include "data/static/goods/shop_type.h"
#include "ui/kit/view.h"

struct Sale {
  int64_t count = 1;
  Price price;
  int vipLow = 0;                                  // required VIP level
  std::string_view caption = "common.btnlabel10";  // text key
  bool staysOpenWithoutMoney = true;
  int stage = 0, level = 0;   // of a piece of companion equipment
  std::function<void()> buy;  // called only if the player can pay
};

class SaleView : public View {
 public:
  struct Words {  // text keys
    std::string_view beforeCount, afterCount, scoreTooLow;
  };
  SaleView(Sale sale, Node& tip, Words words);  // closes the tooltip after the purchase
};
