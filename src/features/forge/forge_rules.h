#pragma once
// What the next upgrade of a piece of equipment or a gem costs, and whether the player can pay for it.
#include <cstdint>
#include <optional>

class GoodsInfo;
struct GoodsTemplateInfo;

bool hasStonesToStrengthen(int strengthLevel);       // for one attempt with a piece of this level
int64_t scoreAfterStrength(const GoodsInfo& goods);  // at the next strength level

// The gems of an equipment slot are upgraded in turn. This describes the next upgrade.
struct GemUpgrade {
  int gemNumber = 0;  // 1 to 3
  int64_t steps = 0;  // a gem gains experience in steps: how many are missing to its next level, rounded down, but at least 1
  const GoodsTemplateInfo* material = nullptr;  // nullptr if the item table lacks it
  int64_t materialNeeded = 0, ownedMaterialCount = 0;
  // Like `materialNeeded`, but for `steps` rounded up. If the player holds this much material, an arrow marks the slot.
  int64_t materialForArrow = 0;
  int64_t copper = 0;
  double propertyGain = 0;
};
std::optional<GemUpgrade> findNextGemUpgrade(int slot);  // nullopt if the gem is at the top level

// Conditions for red dots:
bool canStrengthenWeakest();
bool canStrengthenStrongest();
bool canUpgradeAnyGem();
