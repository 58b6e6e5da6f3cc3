/*
 * Sends button taps and outside calls through setValue(), which limits, shows and reports the
 * number.
 */
#include "ui/kit/controls/number_view.h"

#include <algorithm>

NumberView::NumberView(Range range, std::function<void(int)> changed) : View("numberView"), range_(range), changed_(std::move(changed)) {
  onTap("minus_btn", [this] { setValue(value_ - 1); });
  onTap("add_btn", [this] { setValue(value_ + 1); });
  setValue(range.preset);
}

void NumberView::setValue(int value) {
  if (value == value_) return;
  // The upper limit is applied last and wins: least = 1 and most = 0 give 0.
  value_ = std::min(std::max(value, range_.least), range_.most);
  set("number_label", value_);
  if (changed_) changed_(value_);
}
