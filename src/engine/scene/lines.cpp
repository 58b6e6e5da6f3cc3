/*
 * Splits a text into lines for display, at line feeds and wherever a line would get wider than
 * allowed. breakLines() walks once through the characters and remembers the latest place where
 * canBreakBetween() permits a break; a full line ends there. The results are views into the text,
 * so the text must outlive them.
 */
#include <algorithm>

#include "engine/base/text.h"
#include "engine/draw/canvas.h"

namespace {

constexpr std::u32string_view CLOSING = U"，。、；：？！）】》”’…」』〉〕,.;:?!)]}%";
constexpr std::u32string_view OPENING = U"（【《“‘「『〈〔([{";

bool isChinese(char32_t character) {
  return character >= 0x2E80 || character == U'“' || character == U'”' || character == U'…' || character == U'—';
}
bool isBlank(char32_t character) { return character == ' ' || character == '\t'; }

}  // namespace

bool canBreakBetween(char32_t before, char32_t after) {
  if (isBlank(after)) return false;  // blanks stay at the end of their line
  if (isBlank(before)) return true;
  if (!isChinese(before) && !isChinese(after)) return false;
  return CLOSING.find(after) == CLOSING.npos && OPENING.find(before) == OPENING.npos;
}

void breakLines(std::string_view text, const TextStyle& style, float width, std::vector<std::string_view>& lines) {
  lines.clear();
  if (text.empty()) return;
  size_t start = 0, lastBreak = 0;  // lastBreak is the latest position so far where this line may end
  float widthFromStart = 0, widthFromBreak = 0;
  char32_t before = 0;
  auto endLine = [&](size_t end) {
    std::string_view line = text.substr(start, end - start);
    while (width > 0 && !line.empty() && isBlank(line.back())) line.remove_suffix(1);
    lines.push_back(line);
  };
  for (size_t at = 0; at < text.size();) {
    size_t here = at;
    char32_t character = utf8::readCharacter(text, at);
    if (character == '\n') {
      endLine(here);
      start = lastBreak = at;
      widthFromStart = widthFromBreak = 0;
      before = 0;
      continue;
    }
    if (here > start && canBreakBetween(before, character)) {
      lastBreak = here;
      widthFromBreak = 0;
    }
    float advance = characterWidth(character, style);
    // The first character of a line is accepted at any width, so that no empty line is cut off
    // before it. With room for four characters of equal width, "ab cd" is full at "d": the line
    // ends at the break before "c", whose width already counts for the next line.
    bool isFull = width > 0 && here > start && widthFromStart + advance > width;
    if (isFull && !isBlank(character)) {
      if (lastBreak == start) {  // a word longer than the line
        lastBreak = here;
        widthFromBreak = 0;
      }
      endLine(lastBreak);
      start = lastBreak;
      widthFromStart = widthFromBreak;
    }
    widthFromStart += advance;
    widthFromBreak += advance;
    before = character;
  }
  // A text that ends with a line feed gets an empty last line here.
  endLine(text.size());
}
