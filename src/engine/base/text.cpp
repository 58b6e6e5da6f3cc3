/*
 * Measures, decodes, cuts and builds UTF-8 text, and puts values into placeholders. Counting,
 * cutting and mending share one function that measures the character at a byte position, so they
 * agree on what a character is. A broken byte counts as one character of one byte, so a walk goes
 * on through damaged text.
 */
#include "engine/base/text.h"

#include <cmath>
#include <cstdio>
#include <cstring>

namespace utf8 {
namespace {
constexpr char32_t REPLACEMENT = 0xFFFD;

size_t characterLength(std::string_view text, size_t at) {  // in bytes; 0 for a broken byte
  // Bytes past the end read as 0, which does not pass as a continuation byte, so a character cut
  // off by the end of the text counts as broken.
  auto byte = [&](size_t i) { return at + i < text.size() ? static_cast<uint8_t>(text[at + i]) : uint8_t{0}; };
  auto follows = [&](size_t i) { return (byte(i) & 0xC0) == 0x80; };
  uint8_t first = byte(0);
  if (first < 0x80) return 1;
  if (first >= 0xC2 && first <= 0xDF) return follows(1) ? 2 : 0;
  if (first >= 0xE0 && first <= 0xEF) {
    // E0 80 80 would spell a character below 0x800 in three bytes, and ED A0 80 the surrogate
    // U+D800. Both are refused.
    bool tooLong = first == 0xE0 && byte(1) < 0xA0, surrogate = first == 0xED && byte(1) > 0x9F;
    if (tooLong || surrogate) return 0;
    return follows(1) && follows(2) ? 3 : 0;
  }
  if (first >= 0xF0 && first <= 0xF4) {
    bool tooLong = first == 0xF0 && byte(1) < 0x90, beyondUnicode = first == 0xF4 && byte(1) > 0x8F;
    if (tooLong || beyondUnicode) return 0;
    return follows(1) && follows(2) && follows(3) ? 4 : 0;
  }
  return 0;
}

// Position of the first broken byte, or the end of the text.
size_t validUntil(std::string_view text) {
  size_t at = 0;
  while (at < text.size()) {
    uint64_t eight;
    if (at + sizeof eight <= text.size()) {  // plain ASCII is skipped eight bytes at a time
      std::memcpy(&eight, text.data() + at, sizeof eight);
      // One byte of 0x80 or more sends the loop to the slow path for a single character; then the
      // fast path is tried again.
      if (!(eight & 0x8080808080808080u)) {
        at += sizeof eight;
        continue;
      }
    }
    size_t length = characterLength(text, at);
    if (!length) break;
    at += length;
  }
  return at;
}
}  // namespace

char32_t readCharacter(std::string_view text, size_t& at) {
  size_t length = characterLength(text, at);
  auto byte = [&](size_t i) { return static_cast<char32_t>(static_cast<uint8_t>(text[at + i])); };
  char32_t character = REPLACEMENT;
  if (length == 1) character = byte(0);
  if (length == 2) character = (byte(0) & 0x1F) << 6 | (byte(1) & 0x3F);
  // For example, E2 82 AC gives 0x2000 | 0x80 | 0x2C = 0x20AC.
  if (length == 3) character = (byte(0) & 0x0F) << 12 | (byte(1) & 0x3F) << 6 | (byte(2) & 0x3F);
  if (length == 4) character = (byte(0) & 0x07) << 18 | (byte(1) & 0x3F) << 12 | (byte(2) & 0x3F) << 6 | (byte(3) & 0x3F);
  // A broken byte must still advance `at`, or the loops over a text would not end.
  at += length ? length : 1;
  return character;
}

int length(std::string_view text) {
  int count = 0;
  for (size_t at = 0; at < text.size(); ++count) readCharacter(text, at);
  return count;
}

std::string substring(std::string_view text, int from, int count) {
  auto skip = [text](size_t at, int characters) {
    for (int i = 0; i < characters && at < text.size(); ++i) readCharacter(text, at);
    return at;
  };
  size_t begin = skip(0, from);
  size_t end = count < 0 ? text.size() : skip(begin, count);
  return std::string(text.substr(begin, end - begin));
}

void append(std::string& text, char32_t character) {
  if (character > 0x10FFFF || (character >= 0xD800 && character <= 0xDFFF)) character = REPLACEMENT;
  auto tail = [&](int shift) { text += static_cast<char>(0x80 | (character >> shift & 0x3F)); };
  if (character < 0x80) {
    text += static_cast<char>(character);
  } else if (character < 0x800) {
    text += static_cast<char>(0xC0 | character >> 6);
    tail(0);
  } else if (character < 0x10000) {
    text += static_cast<char>(0xE0 | character >> 12);
    tail(6);
    tail(0);
  } else {
    text += static_cast<char>(0xF0 | character >> 18);
    tail(12);
    tail(6);
    tail(0);
  }
}

std::string replaceInvalid(std::string text) {
  size_t good = validUntil(text);
  if (good == text.size()) return text;
  // From here on, each broken byte becomes a U+FFFD of three bytes, so the text can grow.
  std::string mended = text.substr(0, good);
  while (good < text.size()) append(mended, readCharacter(text, good));
  return mended;
}
}  // namespace utf8

std::string TextValue::fraction(double number) {
  // "%.14g" would write 123456789012345 with an exponent, so whole numbers take this path. The
  // limit also keeps the cast in range and excludes infinity.
  if (number == std::floor(number) && std::abs(number) < 1e15) return std::to_string(static_cast<int64_t>(number));
  char text[32];
  std::snprintf(text, sizeof text, "%.14g", number);
  return text;
}

std::string fillPlaceholders(std::string_view text, const std::vector<TextValue>& values) {
  std::string filled;
  size_t value = 0;
  for (size_t at = 0; at < text.size(); ++at) {
    char kind = '\0';
    if (text[at] == '%' && at + 1 < text.size()) kind = text[at + 1];
    // Both letters work alike, because the values are already texts: "%d%% of %s" with 50 and
    // "gold" gives "50% of gold". Other uses of "%" stay as they are.
    if (kind == 's' || kind == 'd') {
      if (value < values.size()) filled += values[value].text();
      ++value;
      ++at;
    } else {
      filled += text[at];
      if (kind == '%') ++at;
    }
  }
  return filled;
}
