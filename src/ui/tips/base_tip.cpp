/*
 * Stacks rows downward in a container and finally fits the board around them. The methods that add
 * a row place it below currentHeight_ and then increase that total, so the order of calls is the
 * order on the screen. drawLayout reads the total to choose between a plain container and a
 * scrolling one, so it has to come last.
 */
#include "ui/tips/base_tip.h"

#include <algorithm>

#include "core/paths.h"
#include "engine/app/app.h"
#include "engine/scene/label.h"
#include "engine/scene/scroll.h"
#include "ui/kit/controls/scroll_bar.h"
#include "ui/kit/controls/tip_board.h"
#include "ui/kit/text/rich_label.h"

namespace {
constexpr float PADDING = 30, WINDOW_MARGIN = 12;
constexpr float LINE_HEIGHT = 14, FIGHT_HEIGHT = 44;
}  // namespace

BaseTip::BaseTip(float width) : width_(width), board_(make<TipBoard>(width, 0)) { add(*board_); }

float BaseTip::contentWidth() const { return width_ - 2 * PADDING; }

// `height` is the distance from the lower edge of the previous rows down to the origin of this
// row. At a currentHeight_ of 40, a row 20 high gets y = -60. The caller increases currentHeight_
// itself.
void BaseTip::addAt(Widget& row, float x, float height) {
  row.position(x, -currentHeight_ - height);
  container_->add(row);
}

void BaseTip::addRichLabel(std::string_view text, Colour colour, float x) {
  auto row = make<RichLabel>(text, contentWidth() - x, colour);
  addAt(*row, x, row->size().h);
  currentHeight_ += row->size().h;
}

void BaseTip::addRow(Widget& row) {
  addAt(row, 0, row.size().h);
  currentHeight_ += row.size().h;
}

void BaseTip::addToLastRow(std::string_view text, Colour colour, float x) {
  // Steps back by a single text line, so the last row must be one line high. addRichLabel then
  // adds the height of the new text again.
  currentHeight_ -= RichLabel::LINE_HEIGHT;
  addRichLabel(text, colour, x);
}

void BaseTip::addLine() {
  auto line = make<ImageView>();
  line->frame("line/ui_line1.png");
  line->slice({119, 2, 2, 1});
  line->anchor(0, 0.5f);
  line->size(contentWidth(), 6);
  // The line is anchored at its middle, so it goes down by only half of its row.
  addAt(*line, 0, LINE_HEIGHT / 2);
  currentHeight_ += LINE_HEIGHT;
}

void BaseTip::setFightTotle(int64_t value) {
  auto icon = make<Sprite>();
  icon->frame("flag/ui_fightTotle.png");
  auto digits = make<AtlasLabel>(paths::getUISource("number/ui_number2.png"), 18, 28);
  digits->text(std::to_string(value));
  digits->x(28);
  icon->add(*digits);
  // Centres icon and digits together. The digits start 28 to the right, and half of that is 14:
  // with a content width of 320 and digits 72 wide, x is 124 - 14 = 110.
  addAt(*icon, (contentWidth() - digits->size().w) / 2 - 14, FIGHT_HEIGHT / 2);
  currentHeight_ += FIGHT_HEIGHT;
}

void BaseTip::drawLayout(Widget* above, Widget* below) {
  float top = above ? above->size().h : 0, bottom = below ? below->size().h : 0;
  // A window 640 high leaves 640 - 84 = 556 for the rows if nothing stands above or below them.
  float maxHeight = app().windowSize().h - 2 * (PADDING + WINDOW_MARGIN) - top - bottom;
  float visibleHeight = std::min(currentHeight_, maxHeight);
  size(width_, visibleHeight + top + bottom + 2 * PADDING);
  board_->size(size().w, size().h);
  if (above) {
    above->position(PADDING, size().h - PADDING - top);
    add(*above);
  }
  if (below) {
    below->position(PADDING, PADDING);
    add(*below);
  }
  // The rows hang below the container's origin, so the origin belongs at the upper edge of the
  // visible area. In the scroll view it moves to the top of the inner area for the same reason.
  container_->position(PADDING, PADDING + bottom + visibleHeight);
  if (currentHeight_ <= maxHeight) return add(*container_);
  auto view = make<ScrollView>();
  view->position(PADDING, PADDING + bottom);
  view->size(contentWidth(), visibleHeight);
  view->innerSize(contentWidth(), currentHeight_);
  container_->position(0, currentHeight_);
  view->add(*container_);
  add(*view);
  add(*make<ScrollBar>(*view));
}
