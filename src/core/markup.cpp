#include "core/markup.h"

#include "engine/base/text.h"

// Each markup character is escaped as a private-use code point: U+E000 plus its own code.
constexpr std::string_view MARKUP_CHARACTERS = "{}$[]#";
constexpr char32_t ESCAPE_OFFSET = 0xE000;

std::string escapeMarkup(std::string_view name) {
  std::string out;
  for (char character : name) {
    if (MARKUP_CHARACTERS.find(character) == MARKUP_CHARACTERS.npos) out += character;
    else utf8::append(out, ESCAPE_OFFSET + static_cast<char32_t>(character));
  }
  return out;
}

std::string unescapeMarkup(std::string_view piece) {
  if (piece.find('\xEE') == piece.npos) return std::string(piece);  // first byte of every escaped character
  std::string out;
  for (size_t at = 0; at < piece.size();) {
    char32_t character = utf8::readCharacter(piece, at);
    bool isEscaped = character > ESCAPE_OFFSET && character < ESCAPE_OFFSET + 128 &&
                     MARKUP_CHARACTERS.find(static_cast<char>(character - ESCAPE_OFFSET)) != MARKUP_CHARACTERS.npos;
    utf8::append(out, isEscaped ? character - ESCAPE_OFFSET : character);
  }
  return out;
}
