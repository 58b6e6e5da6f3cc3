#pragma once
// How full a progress bar is: showPercent("expBar", percentOf(exp, needed));
#include <cstdint>

// Rounded down to a whole percent, so that a bar is full only when the goal is reached. 0 if there is no goal.
inline float percentOf(int64_t part, int64_t whole) { return whole > 0 ? static_cast<float>(part * 100 / whole) : 0; }
