#pragma once
// Money in a layout: the picture of the currency and an amount. Both follow the purse by themselves.
//
//   showPrice(*this, "priceArea", {PayType::GOLD, 30});   // red while the player has less; { "name": "priceArea", "look": "money" }
//   showBalance(*this, "copperArea", PayType::COPPER);    // what the player has
#include "data/static/goods/shop_type.h"
#include "engine/scene/label.h"
#include "ui/kit/view.h"

struct MoneyLook {
  Align align = Align::Left;
  Colour ink = palette::ink;  // ivory, with a rim, on dark ground and on buttons
  bool inFull = false;        // "20000", not "2万"
  bool othersPay = false;     // never red
};

// What stood in the place before goes. The amount is its child "label".
void showPrice(View& view, std::string_view place, Price price, MoneyLook look = {});
void showBalance(View& view, std::string_view place, int payType, MoneyLook look = {});

void openRecharge();  // or tells that payment is closed
