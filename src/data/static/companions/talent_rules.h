#pragma once
// Talents of the pet and the mount: seven places, each raised with an item of its own. No table holds their numbers.
#include <array>
#include <cstdint>
#include <vector>

#include "data/static/hero/property_info.h"

using PlaceLevels = std::array<int, 7>;  // of talents or runes; the first is place 1

// Every ten levels that all seven places have reached are a stage of the suit.
int suitStage(const PlaceLevels& levels);
int placesAtStage(const PlaceLevels& levels, int stage);

class TalentRules {
 public:
  static constexpr int TOP_LEVEL = 100, TOP_SUIT = 10;
  explicit TalentRules(int kind);

  int item(int place) const;  // places count from 1
  static int getNeedCounts(int level) { return (level + 1) / 2; }
  static int affordableLevels(int level, int64_t owned);  // from this one on

  std::vector<PropertyInfo> gains(int place, int level) const;  // what this one level adds
  std::vector<PropertyInfo> total(const PlaceLevels& levels) const;
  static int fight(const PlaceLevels& levels);  // with that of the suit

  static int getSuitFight(int stage);
  std::vector<PropertyInfo> suit(int stage) const;

 private:
  static int fightCalculate(int level);  // what this one level adds
  int kind_;
  bool isPet_;
};
