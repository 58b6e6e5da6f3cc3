#pragma once
// Functions for table columns whose text holds a list, or whose number is scaled. Like fields() itself, they both read and write:
//
//   void fields(auto& io) { io.int32(templateId); column::points(io, afkPath); }
#include <cmath>
#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

#include "core/career.h"
#include "core/split.h"
#include "data/static/hero/property_info.h"
#include "engine/base/bytes.h"

// The entries of lists that many tables have. A table with other lists declares its own entries, and reads them with column::entries.
struct Reward {
  int templateId = 0;
  int64_t count = 1;
  int strengthLevel = 0, stage = 0;
};
struct CareerReward {
  int templateId = 0;
  int64_t count = 1;
  BaseCareer career{};  // who gets the reward
  int strengthLevel = 0, stage = 0;
};
struct WeightedReward {
  int templateId = 0;
  int64_t count = 1;
  int64_t weight = 0;  // chance of being drawn, in relation to the others of the list
};
struct TargetCount {  // such as monsters to kill
  int64_t id = 0, count = 0;
};

namespace column {

using NumberLists = std::vector<std::vector<int64_t>>;

std::string join(const std::vector<int64_t>& numbers, char separator);
std::string join(const std::vector<std::string>& pieces, char separator);
std::string join(const NumberLists& lists);
std::string join(const std::vector<Point>& points);
std::string join(const std::vector<PropertyInfo>& properties);
std::string join(const std::vector<GoodsEntry>& goods);

bool isSameList(const std::string& list, const std::string& other);  // ignores zeros at the end of an entry

// Parsing silently skips what it does not understand. In the text tables, which people write, this would hide mistakes. There, the parsed
// value is turned back into a text, and an error is reported if the two texts differ.
template <class Io, class Value, class Parse, class Join>
void text(Io& io, Value& value, Parse parse, Join join) {
  std::string raw;
  if constexpr (!Reads<Io>) raw = join(value);
  io.text(raw);
  if constexpr (Reads<Io>) value = parse(raw);
  if constexpr (requires { io.error(raw); })
    if (!raw.empty() && !isSameList(raw, join(value))) io.error("\"" + raw + "\" would be read as \"" + join(value) + '"');
}

// In the text tables, reports a reward or a price whose item does not exist, or whose count is below 1.
void checkItem(auto& io, const auto& entry) {
  if constexpr (requires { io.checkItem(entry.templateId, entry.count); }) io.checkItem(entry.templateId, entry.count);
  if constexpr (requires { io.checkItem(entry.goodsTemplateId, entry.count); }) io.checkItem(entry.goodsTemplateId, entry.count);
}

void numbers(auto& io, std::vector<int64_t>& list, char separator) {  // "1,2,3"
  text(io, list, [&](auto& raw) { return splitStringToInt(raw, {&separator, 1}); }, [&](auto& value) { return join(value, separator); });
}
void pieces(auto& io, std::vector<std::string>& list, char separator) {
  text(io, list, [&](auto& raw) { return splitString(raw, {&separator, 1}); }, [&](auto& value) { return join(value, separator); });
}
void point(auto& io, Point& position) {  // "10,20"
  text(io, position, changeStrToPoint, [](auto& value) { return join(std::vector{value}); });
}
void points(auto& io, std::vector<Point>& list) {  // "10,20|30,40"
  text(io, list, changeStrToPointList, [](auto& value) { return join(value); });
}
void properties(auto& io, std::vector<PropertyInfo>& list) {  // "1,50|8,300"
  text(io, list, parseProperty, [](auto& value) { return join(value); });
}

void goods(auto& io, std::vector<GoodsEntry>& list) {  // "100015,5,1,0|100016,2"
  text(io, list, parseGoodsTemplate, [](auto& value) { return join(value); });
  for (auto& entry : list) checkItem(io, entry);
}

// A list of entries with several numbers: "1,2|3,4". `fields` are the fields of an entry in the order of the numbers:
//
//   column::entries(io, title, &CareerTitle::career, &CareerTitle::titleId);
//
// If an entry has fewer numbers, the other fields keep their defaults; further numbers are ignored. When written, an entry ends with its
// last number that is not 0, but has at least MIN_NUMBERS.
template <class Entry>
Entry entryOf(const std::vector<int64_t>& numbers, auto... fields) {
  Entry entry;
  auto next = numbers.begin();
  auto read = [&](auto& field) {
    if (next != numbers.end()) field = static_cast<std::remove_reference_t<decltype(field)>>(*next++);
  };
  (read(entry.*fields), ...);
  return entry;
}
template <class Entry>
std::vector<Entry> parseEntries(std::string_view text, auto... fields) {
  std::vector<Entry> entries;
  for (auto& numbers : changeStrToIntList(text)) entries.push_back(entryOf<Entry>(numbers, fields...));
  return entries;
}
template <size_t MIN_NUMBERS = 2, class Entry>
std::string joinEntries(const std::vector<Entry>& entries, auto... fields) {
  NumberLists lists;
  for (auto& entry : entries) {
    auto& numbers = lists.emplace_back(std::vector{static_cast<int64_t>(entry.*fields)...});
    while (numbers.size() > MIN_NUMBERS && numbers.back() == 0) numbers.pop_back();
  }
  return join(lists);
}
template <size_t MIN_NUMBERS = 2, class Entry>
void entries(auto& io, std::vector<Entry>& list, auto... fields) {
  text(
      io, list, [=](auto& raw) { return parseEntries<Entry>(raw, fields...); },
      [=](auto& value) { return joinEntries<MIN_NUMBERS>(value, fields...); });
  for (auto& entry : list) checkItem(io, entry);
}
template <class Entry>
void entry(auto& io, Entry& value, auto... fields) {  // a single one: "1,2"
  text(
      io, value, [=](auto& raw) { return entryOf<Entry>(splitStringToInt(raw, ","), fields...); },
      [=](auto& entry) { return joinEntries(std::vector{entry}, fields...); });
  checkItem(io, value);
}

inline std::vector<Reward> parseRewards(std::string_view text) { return parseEntries<Reward>(text, &Reward::templateId, &Reward::count); }
void rewards(auto& io, std::vector<Reward>& list) { entries(io, list, &Reward::templateId, &Reward::count); }
void forgedRewards(auto& io, std::vector<Reward>& list) {
  entries(io, list, &Reward::templateId, &Reward::count, &Reward::strengthLevel, &Reward::stage);
}
void rewards(auto& io, std::vector<CareerReward>& list) {
  using R = CareerReward;
  entries(io, list, &R::templateId, &R::count, &R::career, &R::strengthLevel, &R::stage);
}
void goodsCounts(auto& io, std::vector<GoodsEntry>& list) { entries(io, list, &GoodsEntry::goodsTemplateId, &GoodsEntry::count); }

// A list of numbers that stays a text and is parsed where it is used: "1,2|3,4#5,6".
void numberText(auto& io, std::string& list, std::string_view separators) {
  io.text(list);
  if constexpr (requires { io.error(list); })
    for (auto& piece : splitString(list, separators))
      if (!toNumber(piece)) io.error("\"" + piece + "\" is no number");
}

// A fraction, stored as a 16-bit integer: if `parts` is 100, then 150 means 1.5.
template <class Io>
void scaled(Io& io, float& value, int parts) {
  int raw = static_cast<int>(std::lround(value * static_cast<float>(parts)));
  io.int16(raw);
  if constexpr (Reads<Io>) value = static_cast<float>(raw) / static_cast<float>(parts);
}

// A picture number that is stored as an integer. Other tables store it as a text.
template <class Io>
void numberAsText(Io& io, std::string& value) {
  int raw = static_cast<int>(toNumber(value).value_or(0));
  io.int32(raw);
  if constexpr (Reads<Io>) value = std::to_string(raw);
}

}  // namespace column

// The entry at a position, counted from 0. Outside the list, an empty entry: a table may hold fewer entries than a screen shows, and a
// server may send a level that the table lacks.
template <class Entry>
const Entry& entryAt(const std::vector<Entry>& list, int index) {
  static const Entry NONE{};
  return index >= 0 && index < std::ssize(list) ? list[index] : NONE;
}
inline int64_t numberAt(const std::vector<int64_t>& list, int index) { return entryAt(list, index); }
inline int intAt(const std::vector<int64_t>& list, int index) { return static_cast<int>(numberAt(list, index)); }
