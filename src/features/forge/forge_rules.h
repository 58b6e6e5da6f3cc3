#pragma once
// What the next step of a piece or a gem takes, and whether the player holds it.
#include <cstdint>
#include <optional>

class GoodsInfo;
struct GoodsTemplateInfo;

bool hasStonesFor(int strengthLevel);                // for a try to get beyond this level
int64_t scoreAfterStrength(const GoodsInfo& goods);  // one level higher

// The gems of a place rise in turn. This is what lifts the next of them by a level.
struct GemUpgrade {
  int index = 0;  // of the gem, 1 to 3
  int64_t steps = 0;
  const GoodsTemplateInfo* material = nullptr;  // none if the tables lack it
  int64_t needed = 0, held = 0;
  int64_t neededForArrow = 0;  // a step that is begun counts here
  int64_t copper = 0;
  double gain = 0;  // of its property
};
std::optional<GemUpgrade> nextGemUpgrade(int place);  // none at the top

// For the red dots.
bool canStrengthenWeakest();
bool canStrengthenStrongest();
bool canRaiseAGem();
