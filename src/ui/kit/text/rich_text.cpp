#include "ui/kit/text/rich_text.h"

#include <algorithm>
#include <charconv>
#include <utility>

#include "core/markup.h"
#include "core/split.h"
#include "core/trigger_type.h"
#include "data/static/goods/category_type.h"
#include "data/static/goods/color_type.h"
#include "data/static/goods/goods_template.h"

namespace {

constexpr size_t LONGEST_LINK = 1000;  // maximum number of bytes that are searched for the end of a link
constexpr int LAST_FACE = 35;
constexpr int ICON = 9;  // type of the links that are shown as an icon

// Returns nullopt unless all of `digits` is a non-negative number.
std::optional<int> number(std::string_view digits, int base) {
  int value = 0;
  auto [end, error] = std::from_chars(digits.data(), digits.data() + digits.size(), value, base);
  if (error != std::errc() || end != digits.data() + digits.size() || digits.starts_with('-')) return {};
  return value;
}

// Parses "[0xffa200]" at the start of the text.
std::optional<Colour> openedColour(std::string_view text) {
  if (!text.starts_with("[0x") || text.size() < 10 || text[9] != ']') return {};
  auto rgb = number(text.substr(3, 6), 16);
  return rgb ? std::optional(Colour::hex(static_cast<uint32_t>(*rgb))) : std::nullopt;
}

// The length of the braces at the start of the text, with their contents; 0 if they are never closed.
size_t bracedLength(std::string_view text) {
  int depth = 0;
  for (size_t at = 0; at < std::min(text.size(), LONGEST_LINK); ++at) {
    if (text[at] == '{') ++depth;
    if (text[at] == '}' && --depth == 0) return at + 1;
  }
  return 0;
}

bool playersMayWrite(const TriggerInfo& trigger) {
  using namespace TriggerEventType;
  if (trigger.type == walk) return trigger.actionType == walkToPoint;
  return trigger.type == tips &&
         (trigger.actionType == goodsTip || trigger.actionType == goodsTemplateTip || trigger.actionType == playerMenu2);
}

Colour linkColour(const TriggerInfo& trigger) {
  using namespace TriggerEventType;
  if (trigger.type == tips && trigger.actionType == playerMenu2) return ColorType::NICK_COLOR;
  if (trigger.type == tips && trigger.actionType == goodsTip) {
    if (auto* goods = allTemplates::goodsTemplateList->getTemplate(trigger.param(3))) {
      bool fixed = CategoryType::IsFiveEquip(goods->categoryId);
      constexpr int64_t MOST_STEPS = 100;  // limits param(4), because players can write any number there
      return ColorType::getColorByQuality(goods->quality +
                                          (fixed ? 0 : static_cast<int>(std::clamp(trigger.param(4), -MOST_STEPS, MOST_STEPS))));
    }
  }
  return ColorType::TRIGGER_COLOR;
}

class Reader {
 public:
  explicit Reader(Links links) : links_(links) {}

  void read(std::string_view text) {
    size_t outer = std::exchange(outerColours_, colours_.size()), plain = 0, at = 0;
    while (at < text.size()) {
      size_t length = token(text, at, plain);
      at += std::max<size_t>(length, 1);
      if (length) plain = at;
    }
    addText(text.substr(plain));
    colours_.resize(std::exchange(outerColours_, outer));  // a colour that is not closed runs to the end
  }
  std::vector<RichPiece> take() { return std::move(pieces_); }

 private:
  // Reads the markup at `at`, if there is any, and adds the plain text before it. Returns the length of the markup, 0 for a plain
  // character.
  size_t token(std::string_view text, size_t at, size_t plain) {
    std::string_view rest = text.substr(at), before = text.substr(plain, at - plain);
    switch (rest[0]) {
      case '\n':
        addText(before);
        add({.kind = RichPiece::Break});
        return 1;
      case '#':
        if (rest.size() < 3 || !number(rest.substr(1, 2), 16)) return 0;
        addText(before);
        addFace(number(rest.substr(1, 2), 10).value_or(0));
        return 3;
      case '[':
        if (auto colour = openedColour(rest)) {
          addText(before);
          colours_.push_back(*colour);
          return 10;
        }
        if (colours_.size() == outerColours_ || !rest.starts_with("[-]")) return 0;
        addText(before);
        colours_.pop_back();
        return 3;
      case '{':
        if (size_t length = trigger_ ? 0 : bracedLength(rest)) {
          addText(before);
          addLink(rest.substr(1, length - 2));
          return length;
        }
    }
    return 0;
  }

  void add(RichPiece piece) {
    if (!colours_.empty()) piece.colour = colours_.back();
    if (links_ != Links::None) piece.trigger = trigger_;
    pieces_.push_back(std::move(piece));
  }
  void addText(std::string_view text) {
    if (!text.empty()) add({.text = unescapeMarkup(text)});
  }
  void addFace(int face) { add({.kind = RichPiece::Face, .face = face <= LAST_FACE ? face : 0}); }

  void addLink(std::string_view text) {
    auto trigger = std::make_shared<const TriggerInfo>(TriggerInfo::parse(text));
    auto fields = splitString(text, "$");
    if (fields.size() < 4) return;
    if (links_ == Links::FromPlayers && !playersMayWrite(*trigger)) return read(fields[3]);
    if (trigger->type == ICON) return pieces_.push_back({.kind = RichPiece::Icon, .trigger = trigger});
    colours_.push_back(linkColour(*trigger));
    trigger_ = trigger;
    read(fields[3]);  // not trigger->describe, in which the brackets of a name are no longer escaped
    trigger_ = nullptr;
    colours_.pop_back();
  }

  Links links_;
  std::vector<RichPiece> pieces_;
  std::vector<Colour> colours_;                 // innermost colour last
  size_t outerColours_ = 0;                     // number of outer colours, which the current text cannot close
  std::shared_ptr<const TriggerInfo> trigger_;  // of the current link
};

}  // namespace

std::vector<RichPiece> parseRichText(std::string_view text, Links links) {
  Reader reader(links);
  reader.read(text);
  return reader.take();
}
