#pragma once
// What the runes of the wing give and cost. Place 0 is the main rune; no other may pass ten times its level.
#include <cstdint>

#include "data/static/companions/talent_rules.h"

struct WingRuneTemplateInfo;

struct Runes {
  static constexpr int MAIN = 0;
  int mainLevel = 0;
  PlaceLevels levels{};

  int level(int place) const { return place == MAIN ? mainLevel : levels[static_cast<size_t>(place - 1)]; }
  const WingRuneTemplateInfo* nextRow(int place) const;  // none at the top
  bool isHeldBack(int place) const;                      // by the main rune
  int item(int place) const;                             // for its next level; 0 at the top
  int affordableLevels(int place, int64_t owned) const;
  int price(int place, int count) const;  // of so many affordable levels

  std::vector<PropertyInfo> gains(int place) const;  // of its next level
  std::vector<PropertyInfo> total() const;           // with the bonus of the suit
};
