#include "ui/tips/string_tip.h"

#include "ui/kit/controls/tip_board.h"
#include "ui/kit/palette.h"
#include "ui/kit/text/rich_label.h"

StringTip::StringTip(std::string_view text, float width) {
  constexpr float SIDE = 45, EDGE = 40;
  auto label = make<RichLabel>(text, width, palette::ivory);
  size(width + 2 * SIDE, label->size().h + 2 * EDGE);
  label->position(SIDE, EDGE);
  add(*make<TipBoard>(size().w, size().h));
  add(*label);
}
