#pragma once
// The refining of companion equipment: a piece of equipment gains progress and levels by consuming other pieces.
#include <algorithm>
#include <cstdint>

#include "data/static/hero/property_type.h"

namespace Refining {
inline constexpr int TOP_LEVEL = 100, FIGHT_OF_A_LEVEL = 10000;

constexpr int need(int level) { return (level + 1) * 400; }                       // progress points needed for the next level
constexpr int progressOf(double fight) { return static_cast<int>(fight / 100); }  // progress for feeding a piece of this combat power
constexpr float percent(int level, int64_t progress) {
  return level >= TOP_LEVEL || level < 0 ? 100 : static_cast<float>(std::clamp<int64_t>(progress * 100 / need(level), 0, 100));
}
// What a level adds to a property. Each of a piece's two properties accounts for half of the level's combat power.
inline double valueOfALevel(int propertyId) {
  double weight = PropertyType::getPreByType(propertyId);
  return weight > 0 ? FIGHT_OF_A_LEVEL / 2 / weight : 0;
}
}  // namespace Refining
