/*
 * Computes the costs, properties and combat power of the wheel's levels. A level's gain is its
 * power divided by the weight of its node; properties() sums the gains by node, and fight()
 * multiplies them by the weights again.
 */
#include "data/static/people/bond_wheel.h"

#include <cmath>

#include "data/static/hero/property_type.h"

namespace BondWheel {

namespace {
using namespace PropertyType;
constexpr struct {
  int property;
  double weight;  // combat power for each point of the property
} WHEEL[NODES] = {{HEARTH_POWER, 0.5},  {NORMAL_DEFENSE, 2.5}, {PROPERTY_DEFENSE, 2.5}, {NORMAL_ATTACK, 2.5}, {PROPERTY_ATTACK, 2.5},
                  {MAGIC_DEFENSE, 2.5}, {MUMP_DEFENSE, 5},     {DELIGENCY, 10},         {HITTARGET, 10},      {HURT, 5}};
constexpr int FIGHT_PER_LEVEL = 25;
}  // namespace

// Takes the current level: 249 needs 2500 points, 250 needs 251 * 15 = 3765.
int pointsForNextLevel(int level) {
  if (level < 250) return (level + 1) * 10;
  return (level + 1) * (level < 270 ? 15 : 20);
}

// The level must be at least 1, or the index turns negative. Level 1 gives 25 / 0.5 = 50, and
// level 9 gives 22.5, rounded to 23.
int propertyGainAt(int level) { return static_cast<int>(std::lround(level * FIGHT_PER_LEVEL / WHEEL[(level - 1) % NODES].weight)); }

std::vector<PropertyInfo> properties(int level) {
  std::vector<PropertyInfo> sums;
  for (auto& node : WHEEL) sums.push_back({node.property});
  if (level > MAX_LEVEL) return sums;
  for (int reached = 1; reached <= level; ++reached) sums[(reached - 1) % NODES].propertyValue += propertyGainAt(reached);
  return sums;
}

int64_t fight(int level) {
  auto sums = properties(level);
  int64_t sum = 0;
  for (size_t node = 0; node < NODES; ++node) sum += std::llround(sums[node].propertyValue * WHEEL[node].weight);
  return sum;
}

}  // namespace BondWheel
