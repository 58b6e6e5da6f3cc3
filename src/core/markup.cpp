#include "core/markup.h"

#include "engine/base/text.h"

// Each markup character is escaped as a private-use code point: U+E000 plus its own code.
constexpr std::string_view ACTIVE = "{}$[]#";
constexpr char32_t PRIVATE = 0xE000;

std::string escapeMarkup(std::string_view name) {
  std::string out;
  for (char character : name) {
    if (ACTIVE.find(character) == ACTIVE.npos) out += character;
    else utf8::append(out, PRIVATE + static_cast<char32_t>(character));
  }
  return out;
}

std::string unescapeMarkup(std::string_view piece) {
  if (piece.find('\xEE') == piece.npos) return std::string(piece);  // first byte of every escaped character
  std::string out;
  for (size_t at = 0; at < piece.size();) {
    char32_t character = utf8::next(piece, at);
    bool standIn = character > PRIVATE && character < PRIVATE + 128 && ACTIVE.find(static_cast<char>(character - PRIVATE)) != ACTIVE.npos;
    utf8::append(out, standIn ? character - PRIVATE : character);
  }
  return out;
}
