/*
 * Parses the property and goods texts of the data tables and does sums with the resulting lists.
 * Both parsers share parseEntries(), which splits the text and leaves it to a callback to store
 * each number in the right field.
 */
#include "data/static/hero/property_info.h"

#include "core/split.h"
#include "data/static/hero/property_type.h"
#include "engine/base/find.h"

// Cuts off the fraction, so 3.9 gives 3. The step through int64_t matters for numbers beyond the
// range of int: converting such a double directly to int is undefined, while the narrowing from
// int64_t wraps around.
static int wholePart(double number) { return static_cast<int>(static_cast<int64_t>(number)); }

// Reads a text such as "1,20|2,30". Makes a Record of each entry with at least two parts, and calls `fill(record, part, number)` for each
// part; `part` counts from 0.
template <class Record, class Fill>
static std::vector<Record> parseEntries(std::string_view text, Fill fill) {
  std::vector<Record> records;
  for (auto& entry : splitString(text, "|")) {
    auto parts = splitString(entry, ",");
    // An entry without a comma is dropped, so an empty text gives an empty list.
    if (parts.size() < 2) continue;
    Record& record = records.emplace_back();
    // A part that is not a number leaves its field at the default, but the record stays in the
    // list.
    for (size_t i = 0; i < parts.size(); ++i)
      if (auto number = toFraction(parts[i])) fill(record, i, *number);
  }
  return records;
}

std::vector<PropertyInfo> parseProperty(std::string_view text) {
  return parseEntries<PropertyInfo>(text, [](PropertyInfo& info, size_t part, double number) {
    if (part == 0) info.propertyId = wholePart(number);
    else if (part == 1) info.propertyValue = number;
    else if (part == 2) info.propertyPercent = number;
  });
}

std::vector<GoodsEntry> parseGoodsTemplate(std::string_view text) {
  // Only the number 1 means bound. The text has no parts for strengthLevel and stage, so they stay
  // 0.
  return parseEntries<GoodsEntry>(text, [](GoodsEntry& entry, size_t part, double number) {
    if (part == 0) entry.goodsTemplateId = wholePart(number);
    else if (part == 1) entry.count = wholePart(number);
    else if (part == 2) entry.isBind = number == 1;
    else if (part == 3) entry.flag = wholePart(number);
  });
}

double propertyAt(const std::vector<PropertyInfo>& list, size_t index) { return index < list.size() ? list[index].propertyValue : 0; }

double propertyOf(const std::vector<PropertyInfo>& list, int propertyId) {
  auto* found = findBy(list, propertyId, &PropertyInfo::propertyId);
  return found ? found->propertyValue : 0;
}

// Adds `added`, multiplied by `factor`, to `sum`. With factor 0.5, adding "1,20|7,4" to "1,50"
// gives 60 for property 1 and appends property 7 with 2. Percentages are not carried over.
void addProperties(std::vector<PropertyInfo>& sum, const std::vector<PropertyInfo>& added, double factor) {
  for (auto& property : added) {
    double value = property.propertyValue * factor;
    if (auto* known = findBy(sum, property.propertyId, &PropertyInfo::propertyId)) known->propertyValue += value;
    else sum.push_back({property.propertyId, value});
  }
}

double combatPowerOf(const std::vector<PropertyInfo>& list) {
  double sum = 0;
  for (auto& property : list) sum += PropertyType::fightCalculate(property.propertyId, property.propertyValue);
  return sum;
}
