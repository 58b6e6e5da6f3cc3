#pragma once
// The ribbon on reduced goods: showDiscount(*this, "badge", 7) reads "7折". { "name": "badge", "look": "discount" }

#include <string_view>

class View;

void showDiscount(View& view, std::string_view place, int64_t tenths);  // anything but 1 to 9 shows none
