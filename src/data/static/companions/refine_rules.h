#pragma once
// A piece that a companion wears is refined by feeding it others.
#include <algorithm>
#include <cstdint>

#include "data/static/hero/property_type.h"

namespace Refining {
inline constexpr int TOP_LEVEL = 100, FIGHT_OF_A_LEVEL = 10000;

constexpr int need(int level) { return (level + 1) * 400; }                       // of progress, for the next one
constexpr int progressOf(double fight) { return static_cast<int>(fight / 100); }  // that feeding such a piece brings
constexpr float percent(int level, int64_t progress) {
  return level >= TOP_LEVEL || level < 0 ? 100 : static_cast<float>(std::clamp<int64_t>(progress * 100 / need(level), 0, 100));
}
inline double valueOfALevel(int propertyId) {  // each of a piece's two properties brings half of the combat power
  double weight = PropertyType::getPreByType(propertyId);
  return weight > 0 ? FIGHT_OF_A_LEVEL / 2 / weight : 0;
}
}  // namespace Refining
