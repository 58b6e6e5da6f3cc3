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
constexpr float EDGE = 30, AROUND = 12;  // points from the content to the edge of the board, and from the board to the edge of the window
constexpr float LINE = 14, FIGHT = 44;
}  // namespace

BaseTip::BaseTip(float width) : width_(width), board_(make<TipBoard>(width, 0)) { add(*board_); }

float BaseTip::contentWidth() const { return width_ - 2 * EDGE; }

void BaseTip::place(Widget& row, float x, float height) {
  row.position(x, -currentHeight_ - height);
  container_->add(row);
}

void BaseTip::addRichLabel(std::string_view text, Colour colour, float x) {
  auto row = make<RichLabel>(text, contentWidth() - x, colour);
  place(*row, x, row->size().h);
  currentHeight_ += row->size().h;
}

void BaseTip::addRow(Widget& row) {
  place(row, 0, row.size().h);
  currentHeight_ += row.size().h;
}

void BaseTip::addBeside(std::string_view text, Colour colour, float x) {
  currentHeight_ -= RichLabel::LINE;
  addRichLabel(text, colour, x);
}

void BaseTip::addLine() {
  auto line = make<ImageView>();
  line->frame("line/ui_line1.png");
  line->slice({119, 2, 2, 1});
  line->anchor(0, 0.5f);
  line->size(contentWidth(), 6);
  place(*line, 0, LINE / 2);
  currentHeight_ += LINE;
}

void BaseTip::setFightTotle(int64_t value) {
  auto icon = make<Sprite>();
  icon->frame("flag/ui_fightTotle.png");
  auto digits = make<AtlasLabel>(paths::getUISource("number/ui_number2.png"), 18, 28);
  digits->text(std::to_string(value));
  digits->x(28);
  icon->add(*digits);
  place(*icon, (contentWidth() - digits->size().w) / 2 - 14, FIGHT / 2);
  currentHeight_ += FIGHT;
}

void BaseTip::drawLayout(Widget* above, Widget* below) {
  float top = above ? above->size().h : 0, bottom = below ? below->size().h : 0;
  float room = app().windowSize().h - 2 * (EDGE + AROUND) - top - bottom, shown = std::min(currentHeight_, room);
  size(width_, shown + top + bottom + 2 * EDGE);
  board_->size(size().w, size().h);
  if (above) {
    above->position(EDGE, size().h - EDGE - top);
    add(*above);
  }
  if (below) {
    below->position(EDGE, EDGE);
    add(*below);
  }
  container_->position(EDGE, EDGE + bottom + shown);
  if (currentHeight_ <= room) return add(*container_);
  auto view = make<ScrollView>();
  view->position(EDGE, EDGE + bottom);
  view->size(contentWidth(), shown);
  view->innerSize(contentWidth(), currentHeight_);
  container_->position(0, currentHeight_);
  view->add(*container_);
  add(*view);
  add(*make<ScrollBar>(*view));
}
