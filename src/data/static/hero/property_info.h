#pragma once
// Reads two text formats of the data tables: the properties, such as attack or defence, that an item or a companion gives to the hero, and
// the items of an award.
#include <cstdint>
#include <string_view>
#include <vector>

struct PropertyInfo {
  int propertyId = 0;           // a PropertyType
  double propertyValue = 0;     // may be a fraction: sums are rounded once, at the end
  double propertyPercent = -1;  // optional third number of an entry, which the game does not use; -1 = none
  friend bool operator==(const PropertyInfo&, const PropertyInfo&) = default;
};
std::vector<PropertyInfo> parseProperty(std::string_view text);            // "1,50|7,3,12": id, value, percent if any
double propertyAt(const std::vector<PropertyInfo>& list, size_t index);    // value of the entry at this index; 0 beyond the end
double propertyOf(const std::vector<PropertyInfo>& list, int propertyId);  // value of this property; 0 if the list lacks it
void addProperties(std::vector<PropertyInfo>& sum, const std::vector<PropertyInfo>& added, double factor = 1);
double combatPowerOf(const std::vector<PropertyInfo>& list);  // not rounded

// An entry of a price or a reward, with all its details. Many tables list a `Reward` instead, whose count may exceed the range of int, and
// messages a `GoodsCount`.
struct GoodsEntry {
  int goodsTemplateId = 0, count = 0;
  bool isBind = false;               // bound to the player who gets it
  int flag = 0;                      // 1 = highlighted
  int strengthLevel = 0, stage = 0;  // for equipment that is already forged
  friend bool operator==(const GoodsEntry&, const GoodsEntry&) = default;
};
std::vector<GoodsEntry> parseGoodsTemplate(std::string_view text);  // "100015,5,1,1|100016,2": id, count, isBind, flag
