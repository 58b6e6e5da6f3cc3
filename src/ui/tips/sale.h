#pragma once
// The foot of an item's tip in a shop: how many, for how much, and the button that buys them.
#include <functional>

#include "data/static/goods/shop_type.h"
#include "ui/kit/view.h"

struct Sale {
  int64_t count = 1;
  Price price;
  int vipLow = 0;                                  // the VIP level that it takes
  std::string_view caption = "common.btnlabel10";  // a key of the texts
  bool staysWhenShort = true;
  int stage = 0, level = 0;   // of a piece for a companion
  std::function<void()> buy;  // only when the player can pay
};

class SaleView : public View {
 public:
  struct Words {  // keys of the texts
    std::string_view beforeCount, afterCount, scoreTooLow;
  };
  SaleView(Sale sale, Node& tip, Words words);  // closes the tip with the purchase
};
