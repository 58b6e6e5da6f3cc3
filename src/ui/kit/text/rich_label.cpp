/*
 * Lays out rich text as child nodes. signsOf flattens the pieces into signs, linesOf cuts these
 * into ranges that fit the width, and setPieces walks the ranges from the top line down, placing
 * pictures directly and joining neighbouring characters of one piece into a label through addText.
 * Signs point into the pieces, so the pieces must stay in place until the layout is done.
 */
#include "ui/kit/text/rich_label.h"

#include <algorithm>

#include "engine/base/text.h"
#include "engine/draw/canvas.h"
#include "engine/scene/label.h"
#include "engine/scene/sprite.h"
#include "ui/kit/palette.h"
#include "ui/kit/text/chat_vip_icon.h"
#include "ui/kit/text/face_item.h"

namespace {

constexpr float LINE_HEIGHT = RichLabel::LINE_HEIGHT;
// An emoji of 24 scaled by 1.2 is 28.8 wide, which leaves a small gap within the 30 reserved for
// it.
constexpr float FACE_WIDTH = 30, FACE_SCALE = 1.2f;
constexpr float MIN_CHARACTER_WIDTH = 12;  // in the calculation of line breaks
constexpr float MIN_TOUCH_SIZE = 44;
constexpr char32_t PICTURE = U'　';  // stands for a picture; the text may be wrapped before and after this character

Ref<Widget> makeFlag(std::string_view frame, float width) {
  auto box = make<Widget>();
  box->size(width, LINE_HEIGHT);
  auto picture = make<Sprite>();
  picture->frame(frame);
  picture->position(width / 2, LINE_HEIGHT / 2);
  box->add(*picture);
  return box;
}

Ref<Widget> makeBadge(const TriggerInfo& trigger) {
  switch (int{trigger.actionType}) {
    case 901: return make<ChatVipIcon>(static_cast<int>(trigger.param(1)));
    case 902: return makeFlag("flag/ui_gnFlag.png", 50);
    case 903: return makeFlag("flag/ui_gmFlag.png", 20);
  }
  // Any other number gives an empty widget, so signsOf always has a picture to measure.
  return make<Widget>();
}

Ref<Widget> makeFace(int number) {
  auto item = make<FaceItem>(number);
  item->scale(FACE_SCALE);
  return item;
}

// An element of the text: a character, an emoji, a badge, or a line break, which has no width.
struct Sign {
  const RichPiece* piece;
  char32_t character;
  float width;
  size_t from = 0;  // byte position of the character in the text of its piece
  Ref<Widget> picture = {};
  // Only line breaking uses this minimum. Characters are placed by their real width, so a line of
  // narrow ones ends well before the edge.
  float widthForBreaks() const { return std::max(width, MIN_CHARACTER_WIDTH); }
};
struct Line {
  size_t from, to;
};  // a range of signs

std::vector<Sign> signsOf(const std::vector<RichPiece>& pieces, const TextStyle& style) {
  std::vector<Sign> signs;
  for (const RichPiece& piece : pieces) {
    if (piece.kind == RichPiece::Break) signs.push_back({&piece, '\n', 0});
    if (piece.kind == RichPiece::Face) signs.push_back({&piece, PICTURE, FACE_WIDTH, 0, makeFace(piece.face)});
    if (piece.kind == RichPiece::Icon) {
      auto picture = makeBadge(*piece.trigger);
      signs.push_back({&piece, PICTURE, picture->size().w, 0, picture});
    }
    // readCharacter moves `at` to the next character, so the loop needs no step of its own.
    for (size_t at = 0; at < piece.text.size();) {
      size_t from = at;
      char32_t character = utf8::readCharacter(piece.text, at);
      signs.push_back({&piece, character, characterWidth(character, style), from});
    }
  }
  return signs;
}

// Consecutive line breaks are treated as one, and a line break at the end starts no new line.
std::vector<Line> linesOf(const std::vector<Sign>& signs, float width, float indent) {
  std::vector<Line> lines;
  size_t start = 0;
  float usedWidth = 0;
  auto endLine = [&](size_t end, size_t next) {
    lines.push_back({start, end});
    start = next;
    usedWidth = indent;
  };
  for (size_t at = 0; at < signs.size(); ++at) {
    if (signs[at].character == '\n') {
      // In "a\n\nb" the first break ends the line and the second only moves `start`, which gives
      // two lines. A break at the very beginning does produce an empty first line.
      if (at > start || at == 0) endLine(at, at + 1);
      else start = at + 1;
      continue;
    }
    usedWidth += signs[at].widthForBreaks();
    // A sign that is alone on its line stays there even if it is too wide, or an empty line would
    // be cut before it. A space may stick out over the edge instead of starting the next line.
    if (usedWidth <= width || at == start || signs[at].character == ' ') continue;
    size_t end = at;
    while (end > start && !canBreakBetween(signs[end - 1].character, signs[end].character)) --end;
    if (end == start) end = at;  // a word longer than the line
    endLine(end, end);
    // Signs after the break move to the new line and must be counted again. With width 100, indent
    // 36 and signs of 18, the sixth reaches 108; if the break falls right before it, usedWidth
    // becomes 36 + 18 = 54.
    for (size_t i = start; i <= at; ++i) usedWidth += signs[i].widthForBreaks();
  }
  if (start < signs.size()) endLine(signs.size(), signs.size());
  return lines;
}

}  // namespace

RichLabel::RichLabel(float width, Colour colour, int fontSize) : width_(width), colour_(colour), fontSize_(fontSize) {
  cascadeOpacity(true);
}

void RichLabel::setPieces(const std::vector<RichPiece>& pieces, float indent) {
  while (!children().empty()) children().back()->dispose();
  auto signs = signsOf(pieces, {.fontSize = fontSize_});
  auto lines = linesOf(signs, width_, indent);
  // y grows upwards, so three lines start from 90 and are placed at 60, 30 and 0.
  float y = LINE_HEIGHT * static_cast<float>(lines.size()), maxWidth = 0;
  for (auto [from, to] : lines) {
    float x = from == lines.front().from ? 0 : indent;
    y -= LINE_HEIGHT;
    for (size_t at = from; at < to;) {
      const Sign& first = signs[at];
      Point position{x, y};
      if (first.picture) {
        first.picture->position(position);
        add(*first.picture);
        x += first.width;
        ++at;
        continue;
      }
      for (; at < to && signs[at].piece == first.piece; ++at) x += signs[at].width;
      // A piece may be cut by a line end. The next sign then tells at which byte this part stops;
      // otherwise the part runs to the end of the piece.
      bool goesOnInNextLine = at < signs.size() && signs[at].piece == first.piece;
      size_t end = goesOnInNextLine ? signs[at].from : first.piece->text.size();
      // Only a single line gets the full touch height; with several lines, touch areas of 44 would
      // reach into neighbours 30 apart.
      addText(*first.piece, first.piece->text.substr(first.from, end - first.from), position,
              lines.size() == 1 ? MIN_TOUCH_SIZE : LINE_HEIGHT);
    }
    maxWidth = std::max(maxWidth, x);
  }
  size(maxWidth, LINE_HEIGHT * static_cast<float>(lines.size()));
}

void RichLabel::addText(const RichPiece& piece, const std::string& text, Point position, float touchHeight) {
  auto label = make<Label>();
  label->anchor(0, 0);
  label->fontSize(fontSize_);
  label->lineHeight(LINE_HEIGHT);
  label->position(position);
  label->tint(piece.colour ? palette::readable(*piece.colour, colour_) : colour_);
  label->text(text);
  if (piece.trigger) {
    label->touchable(true);
    label->minTouchSize(MIN_TOUCH_SIZE, touchHeight);
    // The handler shares ownership of the trigger, which therefore outlives the pieces.
    label->onTap([trigger = piece.trigger] { triggers().handlerList({*trigger}); });
  }
  add(*label);
}

std::string RichLabel::text() const {
  std::string joined;
  // Emoji and badges are not labels, and line breaks have no child, so none of them leaves a trace
  // in the result.
  for (const auto& child : children())
    if (auto* label = dynamic_cast<Label*>(child.get())) joined += label->text();
  return joined;
}
