/*
 * Parses the compact lists found in text, with separators nested from the outside in. Everything
 * rests on splitString() for the pieces and toNumber() for their values. Malformed input raises no
 * error: depending on the function, it is left out, becomes 0 or stays as it was.
 */
#include "core/split.h"

#include <algorithm>
#include <charconv>
#include <cmath>

// Each character of `separators` separates by itself. Empty pieces vanish, so "1||2" split at "|"
// gives two pieces and later ones move up; positions are reliable only if no field is empty.
std::vector<std::string> splitString(std::string_view text, std::string_view separators) {
  std::vector<std::string> pieces;
  size_t start = text.find_first_not_of(separators);
  while (start != text.npos) {
    // The last piece has no separator after it; min() turns npos into the end of the text.
    size_t end = std::min(text.find_first_of(separators, start), text.size());
    pieces.emplace_back(text.substr(start, end - start));
    start = text.find_first_not_of(separators, end);
  }
  return pieces;
}

template <class Number>
static std::optional<Number> readNumber(std::string_view text) {
  constexpr const char* BLANKS = " \t\r\n";  // replies of web pages end with a line break
  size_t start = text.find_first_not_of(BLANKS);
  if (start == text.npos) return {};
  const char* end = text.data() + text.find_last_not_of(BLANKS) + 1;
  Number number = 0;
  auto [at, error] = std::from_chars(text.data() + start, end, number);
  // The number must fill the whole trimmed text, so "12abc" yields nothing, as does a value too
  // large for the type.
  if (error != std::errc() || at != end) return {};
  return number;
}

std::optional<double> toFraction(std::string_view text) {
  auto fraction = readNumber<double>(text);
  // The comparison is also false for NaN, which from_chars can read, so the cast in toNumber()
  // gets only values that fit.
  bool isInRange = fraction && std::abs(*fraction) < 9e18;  // the integer part fits into 64 bits
  return isInRange ? fraction : std::nullopt;
}

std::optional<int64_t> toNumber(std::string_view text) {
  // Integers are tried first because a double would round large ids above 2^53. Fractions are cut
  // toward zero: "2.9" gives 2 and "-2.9" gives -2.
  if (auto integer = readNumber<int64_t>(text)) return integer;
  if (auto fraction = toFraction(text)) return static_cast<int64_t>(*fraction);
  return {};
}

std::vector<int64_t> splitStringToInt(std::string_view text, std::string_view separators) {
  std::vector<int64_t> numbers;
  for (auto& piece : splitString(text, separators))
    if (auto number = toNumber(piece)) numbers.push_back(*number);
  return numbers;
}

Point changeStrToPoint(std::string_view text) {
  auto pieces = splitString(text, ",");
  // Anything but two pieces gives (0, 0). Coordinates pass through toNumber(), so their fractions
  // are lost.
  if (pieces.size() != 2) return {};
  return {static_cast<float>(toNumber(pieces[0]).value_or(0)), static_cast<float>(toNumber(pieces[1]).value_or(0))};
}

std::vector<Point> changeStrToPointList(std::string_view text) {
  std::vector<Point> points;
  for (auto& piece : splitString(text, "|")) points.push_back(changeStrToPoint(piece));
  return points;
}

std::vector<std::vector<int64_t>> changeStrToIntList(std::string_view text) {
  std::vector<std::vector<int64_t>> lists;
  for (auto& piece : splitString(text, "|")) lists.push_back(splitStringToInt(piece, ","));
  return lists;
}

std::vector<std::vector<TextOrNumbers>> changeStr1(std::string_view text) {
  std::vector<std::vector<TextOrNumbers>> groups;
  for (auto& group : splitString(text, ";")) {
    auto& items = groups.emplace_back();
    for (auto& item : splitString(group, "|")) {
      // Only items with several pieces become numbers. "1,2|a;3" gives one group with the list 1,
      // 2 and the text "a", and another with the text "3", which numbersOf() can still convert.
      if (splitString(item, ",").size() > 1) items.emplace_back(splitStringToInt(item, ","));
      else items.emplace_back(item);
    }
  }
  return groups;
}

std::vector<int64_t> numbersOf(const TextOrNumbers& item) {
  if (auto* text = std::get_if<std::string>(&item)) return splitStringToInt(*text, ",");
  return std::get<std::vector<int64_t>>(item);
}

std::string unescape(std::string_view text) {
  std::string out;
  for (size_t at = 0; at < text.size(); ++at) {
    unsigned byte = 0;
    const char* digits = text.data() + at + 1;
    // Both digits must be present and valid, otherwise the "%" is kept: "%41" gives "A", while
    // "100%" and "%4g" stay unchanged. Decoded characters are not read again, so "%2541" gives
    // "%41".
    bool isEscaped = text[at] == '%' && at + 2 < text.size() && std::from_chars(digits, digits + 2, byte, 16).ptr == digits + 2;
    out += isEscaped ? static_cast<char>(byte) : text[at];
    if (isEscaped) at += 2;
  }
  return out;
}
