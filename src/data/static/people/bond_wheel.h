#pragma once
// The levels of a marriage or an oath. They are shown as a wheel with ten nodes: each level lights the next node, and each node raises its
// own property.
#include <vector>

#include "data/static/hero/property_info.h"

namespace BondWheel {
constexpr int MAX_LEVEL = 300, NODES = 10, LAPS_PER_STAGE = 3, LEVELS_PER_STAGE = NODES * LAPS_PER_STAGE;

int pointsForNextLevel(int level);
inline bool canUpgrade(int level, int points) { return level < MAX_LEVEL && points >= pointsForNextLevel(level); }
int propertyGainAt(int level);                    // what reaching this level adds to its node's property; levels are counted from 1
std::vector<PropertyInfo> properties(int level);  // one entry for each node; all values are 0 if the level does not exist
int64_t fight(int level);
}  // namespace BondWheel
