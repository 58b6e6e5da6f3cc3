/*
 * Calculates what talents of the pet and the mount cost and add. fightCalculate gives a level's
 * combat power, levelProperties turns it into two attributes, and totalProperties adds these up
 * over the levels reached. The set bonus is calculated separately from the lowest slot. The two
 * companions differ in their items, attribute pairs and shares, which isPet_ selects.
 */
#include "data/static/companions/talent_rules.h"

#include <algorithm>

#include "data/static/companions/companion_facts.h"
#include "data/static/hero/property_type.h"
#include "engine/base/find.h"

namespace {
constexpr int LEVELS_PER_SUIT_STAGE = 10;

struct TalentSlot {
  int item;
  std::array<size_t, 2> columns;  // the two attributes that the talent raises: positions in CompanionFacts::attributes, counted from 1
};
// Index 0 is slot 1. Its pair {2, 5} means attributes[1] and attributes[4] of the pet's facts.
constexpr TalentSlot PET_SLOTS[] = {{160143, {2, 5}}, {160144, {1, 6}}, {160145, {1, 4}}, {160146, {3, 4}},
                                    {160147, {2, 6}}, {160148, {1, 5}}, {160149, {2, 3}}};
constexpr TalentSlot RIDER_SLOTS[] = {{160130, {2, 3}}, {160131, {3, 4}}, {160132, {4, 5}}, {160133, {1, 3}},
                                      {160134, {1, 5}}, {160135, {1, 6}}, {160129, {2, 5}}};

// Converts combat power into an amount of the property: 400 points at a weight of 5 give 80. The
// weight must not be 0.
PropertyInfo propertyWorth(int propertyId, double fight) { return {propertyId, fight / PropertyType::getPreByType(propertyId)}; }
}  // namespace

// One slot that lags behind holds back the set: six slots at 20 and one at 19 give stage 1.
int suitStage(const SlotLevels& levels) { return std::ranges::min(levels) / LEVELS_PER_SUIT_STAGE; }

int slotsAtStage(const SlotLevels& levels, int stage) {
  return static_cast<int>(std::ranges::count_if(levels, [=](int level) { return level >= stage * LEVELS_PER_SUIT_STAGE; }));
}

TalentRules::TalentRules(CompanionKind::Kind kind) : kind_(kind), isPet_(kind == CompanionKind::pet) {}

int TalentRules::itemId(int slotNumber) const { return (isPet_ ? PET_SLOTS : RIDER_SLOTS)[slotNumber - 1].item; }

// Level 1 and 2 cost one item each, level 3 costs two. From level 0, three items therefore pay for
// two levels, and the one left over is not enough for the third.
int TalentRules::affordableLevels(int level, int64_t owned) {
  int reached = level;
  while (reached < MAX_LEVEL && owned >= getNeedCounts(reached + 1)) {
    ++reached;
    owned -= getNeedCounts(reached);
  }
  return reached - level;
}

// This is the value of a single level, not a running total. The pieces meet at their borders: 800
// at level 20, 1200 at 40 and 1400 at 60.
int TalentRules::fightCalculate(int level) {
  if (level <= 20) return 40 * level;
  if (level <= 40) return 800 + 20 * (level - 20);
  if (level <= 60) return 1200 + 10 * (level - 40);
  return 1400 + 20 * (level - 60);
}

std::vector<PropertyInfo> TalentRules::levelProperties(int slotNumber, int level) const {
  std::vector<PropertyInfo> both;
  // The pet gets the level's full power in both attributes, the mount half in each. Level 10 is
  // worth 400, so that is 400 twice or 200 twice.
  for (size_t column : (isPet_ ? PET_SLOTS : RIDER_SLOTS)[slotNumber - 1].columns)
    both.push_back(propertyWorth(companionFacts(kind_).attributes[column - 1], fightCalculate(level) * (isPet_ ? 1 : 0.5)));
  return both;
}

// Level gains accumulate, so a slot at level 3 counts levels 1, 2 and 3. The set bonus is not
// included, unlike in fight().
std::vector<PropertyInfo> TalentRules::totalProperties(const SlotLevels& levels) const {
  std::vector<PropertyInfo> sum;
  for (auto [slotNumber, reached] : numbered(levels))
    for (int level = 1; level <= reached; ++level) addProperties(sum, levelProperties(slotNumber, level));
  return sum;
}

// A slot at level 3 contributes 40 + 80 + 120 = 240. The result is the same for both companions
// because their shares are not applied.
int TalentRules::fight(const SlotLevels& levels) {
  int sum = getSuitFight(suitStage(levels));
  for (int reached : levels)
    for (int level = 1; level <= reached; ++level) sum += fightCalculate(level);
  return sum;
}

// The bonus is the total for the stage, not an increase over the previous one: stage 5 gives 50000
// and stage 6 gives 75000.
int TalentRules::getSuitFight(int stage) {
  if (stage < 1 || stage > MAX_SUIT_STAGE) return 0;
  return stage <= 5 ? 10000 * stage : 55000 + 20000 * (stage - 5);
}

std::vector<PropertyInfo> TalentRules::suitProperties(int stage) const {
  using namespace PropertyType;
  // This share goes to each of the four properties. At stage 1, with 10000, each is worth 5000 for
  // the pet and 2500 for the mount. A stage out of range yields the four properties with value 0.
  double share = getSuitFight(stage) * (isPet_ ? 0.5 : 0.25);
  return {propertyWorth(isPet_ ? NORMAL_ATTACK : HEARTH_POWER, share), propertyWorth(isPet_ ? PROPERTY_ATTACK : MAGIC_DEFENSE, share),
          propertyWorth(MUMP_DEFENSE, share), propertyWorth(HURT, share)};
}
