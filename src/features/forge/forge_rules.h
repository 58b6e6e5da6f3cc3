#pragma once
// What the next upgrade of a piece of equipment or a gem costs, and whether the player can pay for it.
#include <cstdint>
#include <optional>

class GoodsInfo;
struct GoodsTemplateInfo;

bool hasStonesFor(int strengthLevel);  // whether the player has the stones for one attempt to strengthen a piece of this level
int64_t scoreAfterStrength(const GoodsInfo& goods);  // score that the piece will have at the next strength level

// The gems of an equipment slot are upgraded in turn. This describes the next upgrade.
struct GemUpgrade {
  int index = 0;      // number of the gem in its slot, 1 to 3
  int64_t steps = 0;  // a gem gains experience in steps: how many are missing to its next level, rounded down, but at least 1
  const GoodsTemplateInfo* material = nullptr;  // nullptr if the item table lacks it
  int64_t needed = 0, held = 0;
  int64_t neededForArrow = 0;  // like `needed`, but for `steps` rounded up; if the player holds this much material, an arrow marks the slot
  int64_t copper = 0;
  double gain = 0;  // increase of the gem's property
};
std::optional<GemUpgrade> nextGemUpgrade(int place);  // nullopt if the gem is at the top level

// Conditions for red dots:
bool canStrengthenWeakest();
bool canStrengthenStrongest();
bool canRaiseAGem();
