#include <algorithm>

#include "engine/base/text.h"
#include "engine/draw/canvas.h"

namespace {

constexpr std::u32string_view CLOSING = U"，。、；：？！）】》”’…」』〉〕,.;:?!)]}%";
constexpr std::u32string_view OPENING = U"（【《“‘「『〈〔([{";

bool chinese(char32_t character) {
  return character >= 0x2E80 || character == U'“' || character == U'”' || character == U'…' || character == U'—';
}
bool blank(char32_t character) { return character == ' ' || character == '\t'; }

}  // namespace

bool canBreakBetween(char32_t before, char32_t after) {
  if (blank(after)) return false;  // blanks stay at the end of their line
  if (blank(before)) return true;
  if (!chinese(before) && !chinese(after)) return false;
  return CLOSING.find(after) == CLOSING.npos && OPENING.find(before) == OPENING.npos;
}

void breakLines(std::string_view text, const TextStyle& style, float width, std::vector<std::string_view>& lines) {
  lines.clear();
  if (text.empty()) return;
  size_t start = 0, best = 0;  // start of this line, and the latest position so far where it may end
  float used = 0, beyond = 0;  // widths of the text from `start` on and from `best` on
  char32_t before = 0;
  auto endLine = [&](size_t end) {
    std::string_view line = text.substr(start, end - start);
    while (width > 0 && !line.empty() && blank(line.back())) line.remove_suffix(1);
    lines.push_back(line);
  };
  for (size_t at = 0; at < text.size();) {
    size_t here = at;
    char32_t character = utf8::readCharacter(text, at);
    if (character == '\n') {
      endLine(here);
      start = best = at;
      used = beyond = 0;
      before = 0;
      continue;
    }
    if (here > start && canBreakBetween(before, character)) {
      best = here;
      beyond = 0;
    }
    float advance = characterWidth(character, style);
    if (width > 0 && here > start && used + advance > width && !blank(character)) {
      if (best == start) {  // a word longer than the line
        best = here;
        beyond = 0;
      }
      endLine(best);
      start = best;
      used = beyond;
    }
    used += advance;
    beyond += advance;
    before = character;
  }
  endLine(text.size());
}
