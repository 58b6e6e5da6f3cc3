#include "ui/kit/text/rich_label.h"

#include <algorithm>

#include "engine/base/text.h"
#include "engine/draw/canvas.h"
#include "engine/scene/label.h"
#include "engine/scene/sprite.h"
#include "ui/kit/palette.h"
#include "ui/kit/shared/face_item.h"
#include "ui/kit/text/chat_vip_icon.h"

namespace {

constexpr float LINE = RichLabel::LINE;
constexpr float FACE = 30, FACE_SCALE = 1.2f;
constexpr float NARROWEST = 12;  // minimum width of a character in the calculation of line breaks
constexpr float THUMB = 44;
constexpr char32_t PICTURE = U'　';  // stands for a picture; the text may be wrapped before and after this character

Ref<Widget> flag(std::string_view frame, float width) {
  auto place = make<Widget>();
  place->size(width, LINE);
  auto picture = make<Sprite>();
  picture->frame(frame);
  picture->position(width / 2, LINE / 2);
  place->add(*picture);
  return place;
}

Ref<Widget> badge(const TriggerInfo& trigger) {
  switch (trigger.actionType) {
    case 901: return make<ChatVipIcon>(static_cast<int>(trigger.param(1)));
    case 902: return flag("flag/ui_gnFlag.png", 50);
    case 903: return flag("flag/ui_gmFlag.png", 20);
  }
  return make<Widget>();
}

Ref<Widget> face(int number) {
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
  float counted() const { return std::max(width, NARROWEST); }
};
struct Line {
  size_t from, to;
};  // a range of signs

std::vector<Sign> signsOf(const std::vector<RichPiece>& pieces, const TextStyle& style) {
  std::vector<Sign> signs;
  for (const RichPiece& piece : pieces) {
    if (piece.kind == RichPiece::Break) signs.push_back({&piece, '\n', 0});
    if (piece.kind == RichPiece::Face) signs.push_back({&piece, PICTURE, FACE, 0, face(piece.face)});
    if (piece.kind == RichPiece::Icon) {
      auto picture = badge(*piece.trigger);
      signs.push_back({&piece, PICTURE, picture->size().w, 0, picture});
    }
    for (size_t at = 0; at < piece.text.size();) {
      size_t from = at;
      char32_t character = utf8::next(piece.text, at);
      signs.push_back({&piece, character, characterWidth(character, style), from});
    }
  }
  return signs;
}

// Consecutive line breaks are treated as one, and a line break at the end starts no new line.
std::vector<Line> linesOf(const std::vector<Sign>& signs, float width, float indent) {
  std::vector<Line> lines;
  size_t start = 0;
  float used = 0;
  auto endLine = [&](size_t end, size_t next) {
    lines.push_back({start, end});
    start = next;
    used = indent;
  };
  for (size_t at = 0; at < signs.size(); ++at) {
    if (signs[at].character == '\n') {
      if (at > start || at == 0) endLine(at, at + 1);
      else start = at + 1;
      continue;
    }
    used += signs[at].counted();
    if (used <= width || at == start || signs[at].character == ' ') continue;
    size_t end = at;
    while (end > start && !mayBreak(signs[end - 1].character, signs[end].character)) --end;
    if (end == start) end = at;  // a word longer than the line
    endLine(end, end);
    for (size_t i = start; i <= at; ++i) used += signs[i].counted();
  }
  if (start < signs.size()) endLine(signs.size(), signs.size());
  return lines;
}

}  // namespace

RichLabel::RichLabel(float width, Colour colour, int fontSize) : width_(width), colour_(colour), fontSize_(fontSize) {
  cascadeOpacity(true);
}

void RichLabel::setPieces(const std::vector<RichPiece>& pieces, float indent) {
  while (!children().empty()) Ref<Node>(children().back())->dispose();
  auto signs = signsOf(pieces, {.fontSize = fontSize_});
  auto lines = linesOf(signs, width_, indent);
  float y = LINE * static_cast<float>(lines.size()), widest = 0;
  for (auto [from, to] : lines) {
    float x = from == lines.front().from ? 0 : indent;
    y -= LINE;
    for (size_t at = from; at < to;) {
      const Sign& first = signs[at];
      Point place{x, y};
      if (first.picture) {
        first.picture->position(place);
        add(*first.picture);
        x += signs[at++].width;
        continue;
      }
      for (; at < to && signs[at].piece == first.piece; ++at) x += signs[at].width;
      size_t end = at < signs.size() && signs[at].piece == first.piece ? signs[at].from : first.piece->text.size();
      addText(*first.piece, first.piece->text.substr(first.from, end - first.from), place, lines.size() == 1 ? THUMB : LINE);
    }
    widest = std::max(widest, x);
  }
  size(widest, LINE * static_cast<float>(lines.size()));
}

void RichLabel::addText(const RichPiece& piece, const std::string& text, Point place, float touchHeight) {
  auto label = make<Label>();
  label->anchor(0, 0);
  label->fontSize(fontSize_);
  label->lineHeight(LINE);
  label->position(place);
  label->tint(piece.colour ? palette::readable(*piece.colour, colour_) : colour_);
  label->text(text);
  if (piece.trigger) {
    label->touchable(true);
    label->touchRoom(THUMB, touchHeight);
    label->onTap([trigger = piece.trigger] { triggers().handlerList({*trigger}); });
  }
  add(*label);
}

std::string RichLabel::text() const {
  std::string all;
  for (const auto& child : children())
    if (auto* label = dynamic_cast<Label*>(child.get())) all += label->text();
  return all;
}
