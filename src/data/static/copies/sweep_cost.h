#pragma once
#include <cmath>

// The price in gold for sweeping floors of the secret realm, which gives their rewards without a fight. The table holds the price for six
// floors. The order of the operations must be that of the server, because it affects the rounding: at 54 gold for six floors, seven
// cost 64, not 63.
inline int secretRealmSweepCost(int floors, int costOfSix) { return static_cast<int>(std::ceil(floors / 6.0 * costOfSix)); }
