#pragma once
// The levels of a marriage and of an oath: each is a node on a wheel of ten, and each node feeds a property of its own.
#include <vector>

#include "data/static/hero/property_info.h"

namespace BondWheel {
constexpr int MAX_LEVEL = 300, NODES = 10, LAPS_A_STAGE = 3;

int cost(int level);  // of the step to the next one
inline bool canRise(int level, int points) { return level < MAX_LEVEL && points >= cost(level); }
int gain(int level);                          // what reaching it adds, from 1
std::vector<PropertyInfo> totals(int level);  // one for each node; all 0 for a level that does not exist
int64_t fight(int level);
}  // namespace BondWheel
