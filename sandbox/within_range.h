#pragma once
// Balances and counters saturate: they stay between 0 and the greatest int.
#include <algorithm>
#include <climits>
#include <cstdint>

namespace sandbox {

inline int sumWithinRange(int64_t a, int64_t b) { return static_cast<int>(std::clamp<int64_t>(a + b, 0, INT_MAX)); }
inline void addWithinRange(int& value, int64_t amount) { value = sumWithinRange(value, amount); }

}  // namespace sandbox
