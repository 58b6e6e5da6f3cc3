/*
 * Turns parsed lists back into text by adding piece after piece with append. isSameList then lets
 * a caller compare such a text with the one that was parsed, without regard to zeros at the end of
 * an entry.
 */
#include "data/static/table/columns.h"

#include "engine/base/text.h"

namespace column {

// An empty text gets no separator, so empty pieces at the front vanish: "" and "a" become "a".
static void append(std::string& text, char separator, const std::string& piece) {
  if (!text.empty()) text += separator;
  text += piece;
}

static std::string roundedText(double value) { return std::to_string(std::llround(value)); }

std::string join(const std::vector<int64_t>& numbers, char separator) {
  std::string text;
  for (int64_t number : numbers) append(text, separator, std::to_string(number));
  return text;
}

std::string join(const std::vector<std::string>& pieces, char separator) {
  std::string text;
  for (auto& piece : pieces) append(text, separator, piece);
  return text;
}

std::string join(const NumberLists& lists) {
  std::string text;
  for (auto& list : lists) append(text, '|', join(list, ','));
  return text;
}

std::string join(const std::vector<Point>& points) {
  std::string text;
  for (Point point : points) append(text, '|', roundedText(point.x) + "," + roundedText(point.y));
  return text;
}

std::string join(const std::vector<PropertyInfo>& properties) {
  std::string text;
  for (auto& info : properties) {
    std::string entry = formatText("%s,%s", info.propertyId, info.propertyValue);
    // A negative percentage means that the entry has none; 0 is written.
    if (info.propertyPercent >= 0) entry += formatText(",%s", info.propertyPercent);
    append(text, '|', entry);
  }
  return text;
}

std::string join(const std::vector<GoodsEntry>& goods) {
  std::string text;
  for (auto& entry : goods)
    append(text, '|', formatText("%s,%s,%s,%s", entry.goodsTemplateId, entry.count, entry.isBind ? 1 : 0, entry.flag));
  return text;
}

static std::string withoutTrailingZeros(std::string list) {
  constexpr std::string_view ZERO_AT_END = ",0|";
  // The closing '|' makes the last entry end like the others, so one search pattern fits all.
  list += '|';
  // Erasing two characters keeps the '|', so the next search finds a zero that has moved to the
  // end: "5,0,0|" becomes "5,0|", then "5|". A lone "0" stays, as it has no comma before it.
  for (size_t at = list.find(ZERO_AT_END); at != list.npos; at = list.find(ZERO_AT_END)) list.erase(at, 2);
  return list;
}

bool isSameList(const std::string& list, const std::string& other) { return withoutTrailingZeros(list) == withoutTrailingZeros(other); }

}  // namespace column
