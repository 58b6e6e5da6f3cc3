#pragma once
// The levels of a marriage or an oath. They are shown as a wheel with ten nodes: each level lights the next node, and each node raises its
// own property.
#include <vector>

#include "data/static/hero/property_info.h"

namespace BondWheel {
constexpr int MAX_LEVEL = 300, NODES = 10, LAPS_A_STAGE = 3;

int cost(int level);  // points that the next level costs
inline bool canRise(int level, int points) { return level < MAX_LEVEL && points >= cost(level); }
int gain(int level);                          // what reaching this level adds to its node's property; levels are counted from 1
std::vector<PropertyInfo> totals(int level);  // one entry for each node; all values are 0 if the level does not exist
int64_t fight(int level);
}  // namespace BondWheel
