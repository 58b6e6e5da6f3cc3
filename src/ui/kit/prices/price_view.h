#pragma once
// Money in a layout: the icon of the currency and an amount. The amount and its colour are updated whenever the player's money changes. The
// layout needs { "name": "priceArea", "look": "money" }.
//
//   showPrice(*this, "priceArea", {PayType::GOLD, 30});   // a price, red while the player has less
//   showBalance(*this, "copperArea", PayType::COPPER);    // what the player has
#include "core/texts.h"
#include "data/static/goods/shop_type.h"
#include "engine/scene/label.h"
#include "ui/kit/view.h"

struct MoneyLook {
  Align align = Align::Left;
  Colour ink = palette::ink;         // use ivory, which is drawn with an outline, on dark backgrounds and on buttons
  Shorten shorten = Shorten::never;  // whether it is "2万" instead of "20000"
  bool isPaidByOther = false;        // then the price is never red
};

// Show an amount of money in `widgetName`, and remove what was there before. The amount is in a child named "label".
void showPrice(View& view, std::string_view widgetName, Price price, MoneyLook look = {});
void showBalance(View& view, std::string_view widgetName, PayType::Type payType, MoneyLook look = {});

void openRecharge();  // opens the page for buying gold, or tells the player that payment is closed
