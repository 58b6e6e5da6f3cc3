/*
 * Clamps the chosen number to its range, shows it and passes it on.
 */
#include "hud/copies/number_view.h"

#include <algorithm>

NumberView::NumberView(Range range, std::function<void(int)> onChange) : View("numberView"), range_(range), onChange_(std::move(onChange)) {
  onTap("minus_btn", [this] { setValue(value_ - 1); });
  onTap("add_btn", [this] { setValue(value_ + 1); });
  setValue(range.initial);
}

void NumberView::setValue(int value) {
  // `value_` starts at -1, so an `initial` of 1 is not taken for unchanged.
  if (value == value_) return;
  value_ = std::min(std::max(value, range_.min), range_.max);
  set("number_label", value_);
  if (onChange_) onChange_(value_);
}
