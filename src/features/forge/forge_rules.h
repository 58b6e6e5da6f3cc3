#pragma once
// What the next upgrade of a piece or a gem costs, and whether the player can pay for it.
#include <cstdint>
#include <optional>

class GoodsInfo;
struct GoodsTemplateInfo;

bool hasStonesFor(int strengthLevel);                // enough for an attempt to get beyond this level
int64_t scoreAfterStrength(const GoodsInfo& goods);  // at the next strength level

// The gems of a place are upgraded in turn. This describes how the next of them gains a level.
struct GemUpgrade {
  int index = 0;  // of the gem, 1 to 3
  int64_t steps = 0;
  const GoodsTemplateInfo* material = nullptr;  // nullptr if the tables lack it
  int64_t needed = 0, held = 0;
  int64_t neededForArrow = 0;  // like `needed`, but with the steps rounded up
  int64_t copper = 0;
  double gain = 0;  // increase of the gem's property
};
std::optional<GemUpgrade> nextGemUpgrade(int place);  // nullopt at the top level

// For the red dots.
bool canStrengthenWeakest();
bool canStrengthenStrongest();
bool canRaiseAGem();
