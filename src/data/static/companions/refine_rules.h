#pragma once
// The refining of companion equipment: a piece of equipment gains progress and levels by consuming other pieces.
#include <algorithm>
#include <cstdint>

#include "data/static/hero/property_type.h"

namespace Refining {
inline constexpr int MAX_LEVEL = 100, FIGHT_PER_LEVEL = 10000;

constexpr int progressForNextLevel(int level) { return (level + 1) * 400; }
constexpr int64_t totalProgress(int level, int64_t progress) { return int64_t{level} * progressForNextLevel(level) / 2 + progress; }
constexpr int progressForFeeding(double fight) { return static_cast<int>(fight / 100); }  // by the combat power of the consumed piece
constexpr float progressPercent(int level, int64_t progress) {
  if (level >= MAX_LEVEL || level < 0) return 100;
  return static_cast<float>(std::clamp<int64_t>(progress * 100 / progressForNextLevel(level), 0, 100));
}
// What a level adds to a property. Each of a piece's two properties accounts for half of the level's combat power.
inline double propertyPerLevel(int propertyId) {
  double weight = PropertyType::getPreByType(propertyId);
  return weight > 0 ? FIGHT_PER_LEVEL / 2 / weight : 0;
}
}  // namespace Refining
