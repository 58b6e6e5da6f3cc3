#pragma once
// The bonuses and prices of the runes on the wings, one of the companions. Place 0 is the main rune. The other runes can reach at most ten
// times the level of the main rune.
#include <cstdint>

#include "data/static/companions/talent_rules.h"

struct WingRuneTemplateInfo;

struct Runes {
  static constexpr int MAIN = 0;
  int mainLevel = 0;
  PlaceLevels levels{};

  int level(int place) const { return place == MAIN ? mainLevel : levels[static_cast<size_t>(place - 1)]; }
  const WingRuneTemplateInfo* nextRow(int place) const;  // nullptr at the top level
  bool isHeldBack(int place) const;                      // whether the main rune must be upgraded first
  int item(int place) const;                             // goods id of the item for the next level; 0 at the top level
  int affordableLevels(int place, int64_t owned) const;
  int price(int place, int count) const;  // items needed for the next `count` levels

  std::vector<PropertyInfo> gains(int place) const;  // what the next level adds
  std::vector<PropertyInfo> total() const;           // what all runes add, with their set bonus
};
