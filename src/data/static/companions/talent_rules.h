#pragma once
// The talents of the pet and the mount. Both companions have seven slots for talents, and each slot is upgraded with its own item. Prices
// and gains are calculated here, because no data table holds them.
#include <array>
#include <cstdint>
#include <vector>

#include "data/static/hero/property_info.h"
#include "protocol/companion_kind.h"

using SlotLevels = std::array<int, 7>;  // levels of talents or runes; index 0 is slot 1

// The stage of the set bonus (suit). It rises by one whenever all seven places have reached another ten levels.
int suitStage(const SlotLevels& levels);
int slotsAtStage(const SlotLevels& levels, int stage);

class TalentRules {
 public:
  static constexpr int MAX_LEVEL = 100, MAX_SUIT_STAGE = 10;
  explicit TalentRules(CompanionKind::Kind kind);

  int itemId(int slotNumber) const;  // of the item that upgrades the slot
  static int getNeedCounts(int level) { return (level + 1) / 2; }
  static int affordableLevels(int level, int64_t owned);  // how many levels above `level` the owned items pay for

  std::vector<PropertyInfo> levelProperties(int slotNumber, int level) const;  // what reaching this level adds
  std::vector<PropertyInfo> totalProperties(const SlotLevels& levels) const;
  static int fight(const SlotLevels& levels);  // combat power of all slots and the set bonus

  static int getSuitFight(int stage);
  std::vector<PropertyInfo> suitProperties(int stage) const;

 private:
  static int fightCalculate(int level);  // combat power that reaching this level adds
  CompanionKind::Kind kind_;
  bool isPet_;
};
