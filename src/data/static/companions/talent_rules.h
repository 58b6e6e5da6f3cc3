#pragma once
// The talents of the pet and the mount. Both companions have seven places for talents, and each place is upgraded with its own item. Prices
// and gains are calculated here, because no data table holds them.
#include <array>
#include <cstdint>
#include <vector>

#include "data/static/hero/property_info.h"

using PlaceLevels = std::array<int, 7>;  // levels of talents or runes; index 0 is place 1

// The stage of the set bonus (suit). It rises by one whenever all seven places have reached another ten levels.
int suitStage(const PlaceLevels& levels);
int placesAtStage(const PlaceLevels& levels, int stage);

class TalentRules {
 public:
  static constexpr int TOP_LEVEL = 100, TOP_SUIT = 10;
  explicit TalentRules(int kind);

  int item(int place) const;  // goods id of the item that upgrades the place; `place` is counted from 1
  static int getNeedCounts(int level) { return (level + 1) / 2; }
  static int affordableLevels(int level, int64_t owned);  // how many levels above `level` the owned items pay for

  std::vector<PropertyInfo> gains(int place, int level) const;  // what reaching this level adds
  std::vector<PropertyInfo> total(const PlaceLevels& levels) const;
  static int fight(const PlaceLevels& levels);  // combat power of all places and the set bonus

  static int getSuitFight(int stage);
  std::vector<PropertyInfo> suit(int stage) const;

 private:
  static int fightCalculate(int level);  // combat power that reaching this level adds
  int kind_;
  bool isPet_;
};
