#include "data/static/table/columns.h"

#include "engine/base/text.h"

namespace column {

static void put(std::string& text, char separator, const std::string& piece) {
  if (!text.empty()) text += separator;
  text += piece;
}

static std::string whole(double value) { return std::to_string(std::llround(value)); }

std::string join(const std::vector<int64_t>& numbers, char separator) {
  std::string text;
  for (int64_t number : numbers) put(text, separator, std::to_string(number));
  return text;
}

std::string join(const std::vector<std::string>& pieces, char separator) {
  std::string text;
  for (auto& piece : pieces) put(text, separator, piece);
  return text;
}

std::string join(const std::vector<std::vector<int64_t>>& lists, char separator) {
  std::string text;
  for (auto& list : lists) put(text, separator, join(list, ','));
  return text;
}

std::string join(const std::vector<Point>& points) {
  std::string text;
  for (Point point : points) put(text, '|', whole(point.x) + "," + whole(point.y));
  return text;
}

std::string join(const std::vector<PropertyInfo>& properties) {
  std::string text;
  for (auto& info : properties) {
    std::string entry = filled("%s,%s", info.propertyId, info.propertyValue);
    if (info.propertyPercent >= 0) entry += filled(",%s", info.propertyPercent);
    put(text, '|', entry);
  }
  return text;
}

std::string join(const std::vector<GoodsEntry>& goods) {
  std::string text;
  for (auto& entry : goods) put(text, '|', filled("%s,%s,%s,%s", entry.goodsTemplateId, entry.count, entry.isBind ? 1 : 0, entry.flag));
  return text;
}

bool sameList(std::string text, std::string again) {
  for (std::string* list : {&text, &again}) {
    *list += '|';
    for (size_t at; (at = list->find(",0|")) != list->npos;) list->erase(at, 2);
  }
  return text == again;
}

}  // namespace column
