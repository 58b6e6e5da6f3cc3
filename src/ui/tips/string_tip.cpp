/*
 * Places a rich text on a board; the label is made first, because its height determines the height
 * of the tooltip.
 */
#include "ui/tips/string_tip.h"

#include "ui/kit/controls/tip_board.h"
#include "ui/kit/palette.h"
#include "ui/kit/text/rich_label.h"

StringTip::StringTip(std::string_view text, float width) {
  constexpr float SIDE_MARGIN = 45, VERTICAL_MARGIN = 40;
  auto label = make<RichLabel>(text, width, palette::ivory);
  // A text width of 340 gives a tooltip 430 wide. The board below reads this size.
  size(width + 2 * SIDE_MARGIN, label->size().h + 2 * VERTICAL_MARGIN);
  label->position(SIDE_MARGIN, VERTICAL_MARGIN);
  add(*make<TipBoard>(size().w, size().h));
  add(*label);
}
