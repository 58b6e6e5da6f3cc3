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

constexpr size_t MAX_LINK_BYTES = 1000;
constexpr int MAX_FACE = 35;
constexpr int ICON_LINK_TYPE = 9;

// Returns nullopt unless all of `digits` is a non-negative number.
std::optional<int> parseNumber(std::string_view digits, int base) {
  int value = 0;
  auto [end, error] = std::from_chars(digits.data(), digits.data() + digits.size(), value, base);
  if (error != std::errc() || end != digits.data() + digits.size() || digits.starts_with('-')) return {};
  return value;
}

// Parses "[0xffa200]" at the start of the text.
std::optional<Colour> parseColour(std::string_view text) {
  if (!text.starts_with("[0x") || text.size() < 10 || text[9] != ']') return {};
  auto rgb = parseNumber(text.substr(3, 6), 16);
  return rgb ? std::optional(Colour::hex(static_cast<uint32_t>(*rgb))) : std::nullopt;
}

// The length of the braces at the start of the text, with their contents; 0 if they are never closed.
size_t bracedLength(std::string_view text) {
  int depth = 0;
  for (size_t at = 0; at < std::min(text.size(), MAX_LINK_BYTES); ++at) {
    if (text[at] == '{') ++depth;
    if (text[at] == '}' && --depth == 0) return at + 1;
  }
  return 0;
}

bool mayPlayersWrite(const TriggerInfo& trigger) {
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
      constexpr int64_t MAX_GAIN = 100;  // limits param(4), because players can write any number there
      auto gain = static_cast<int>(std::clamp(trigger.param(4), -MAX_GAIN, MAX_GAIN));
      bool hasFixedQuality = CategoryType::IsFiveEquip(goods->categoryId);
      return ColorType::getColorByQuality(goods->quality + (hasFixedQuality ? 0 : gain));
    }
  }
  return ColorType::TRIGGER_COLOR;
}

class Reader {
 public:
  explicit Reader(Links links) : links_(links) {}

  void read(std::string_view text) {
    size_t previousOuterColours = std::exchange(outerColours_, colours_.size());
    size_t plainStart = 0, at = 0;
    while (at < text.size()) {
      size_t length = readMarkup(text, at, plainStart);
      at += std::max<size_t>(length, 1);
      if (length) plainStart = at;
    }
    addText(text.substr(plainStart));
    colours_.resize(outerColours_);  // a colour that is not closed runs to the end
    outerColours_ = previousOuterColours;
  }
  std::vector<RichPiece> takePieces() { return std::move(pieces_); }

 private:
  // Reads the markup at `at`, if there is any, and adds the plain text before it. Returns the length of the markup, 0 for a plain
  // character.
  size_t readMarkup(std::string_view text, size_t at, size_t plainStart) {
    std::string_view rest = text.substr(at), before = text.substr(plainStart, at - plainStart);
    switch (rest[0]) {
      case '\n':
        addText(before);
        add({.kind = RichPiece::Break});
        return 1;
      case '#':
        if (rest.size() < 3 || !parseNumber(rest.substr(1, 2), 16)) return 0;
        addText(before);
        addFace(parseNumber(rest.substr(1, 2), 10).value_or(0));
        return 3;
      case '[':
        if (auto colour = parseColour(rest)) {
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
  void addFace(int face) { add({.kind = RichPiece::Face, .face = face <= MAX_FACE ? face : 0}); }

  void addLink(std::string_view text) {
    auto trigger = std::make_shared<const TriggerInfo>(TriggerInfo::parse(text));
    auto fields = splitString(text, "$");
    if (fields.size() < 4) return;
    if (links_ == Links::FromPlayers && !mayPlayersWrite(*trigger)) return read(fields[3]);
    if (trigger->type == ICON_LINK_TYPE) return pieces_.push_back({.kind = RichPiece::Icon, .trigger = trigger});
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
  return reader.takePieces();
}
