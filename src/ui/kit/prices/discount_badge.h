#pragma once
// The ribbon on discounted items: showDiscount(*this, "badge", 7) reads "7折", which means 70 % of the price.
// In a layout: { "name": "badge", "look": "discount" }.

#include <string_view>

class View;

void showDiscount(View& view, std::string_view widgetName, int64_t tenths);  // values other than 1 to 9 show no ribbon
