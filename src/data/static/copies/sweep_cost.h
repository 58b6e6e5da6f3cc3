#pragma once
#include <cmath>

// The secret realm's row names the gold for six floors. The server reckons in this order, and so comes to 64 for seven at 54.
inline int secretRealmSweepCost(int floors, int costOfSix) { return static_cast<int>(std::ceil(floors / 6.0 * costOfSix)); }
