/*
 * Turns collected attribute sums into whole-number stats, and those stats into one combat number.
 * Attributes gathers values by property id, powers() writes them into the fields of Powers, and
 * combat() weighs the same fields through the same table. A property without a row in that table
 * therefore reaches neither result.
 */
#include "sandbox/powers.h"

#include "data/static/hero/property_type.h"
#include "engine/base/find.h"

namespace sandbox {

namespace {
constexpr int PERCENT_ID_OFFSET = 1000;

const std::map<int, int Powers::*> POWER_BY_PROPERTY = {
    {PropertyType::HEARTH_POWER, &Powers::maxHP},
    {PropertyType::NORMAL_ATTACK, &Powers::attack},
    {PropertyType::NORMAL_DEFENSE, &Powers::defense},
    {PropertyType::PROPERTY_ATTACK, &Powers::proAttack},
    {PropertyType::PROPERTY_DEFENSE, &Powers::proDefense},
    {PropertyType::HITTARGET, &Powers::hit},
    {PropertyType::DUCK, &Powers::dodge},
    {PropertyType::POWER_HIT, &Powers::critical},
    {PropertyType::DELIGENCY, &Powers::tenacity},
    {PropertyType::HURT, &Powers::hurt},
    {PropertyType::MUMP_DEFENSE, &Powers::sunder},
    {PropertyType::MAGIC_DEFENSE, &Powers::criHurt},
};
}  // namespace

int Powers::combat() const {
  double sum = otherCombat;
  for (auto [id, power] : POWER_BY_PROPERTY) sum += PropertyType::fightCalculate(id, this->*power);
  return static_cast<int>(sum);
}

void Attributes::add(const std::vector<PropertyInfo>& properties, double times) {
  for (auto& property : properties) add(property.propertyId, static_cast<double>(property.propertyValue) * times);
}

Powers Attributes::powers() const {
  Powers powers;
  powers.otherCombat = static_cast<int>(combat_);
  for (auto [id, power] : POWER_BY_PROPERTY) {
    // Without a base value the field keeps its default, such as 1 for maxHP, and a percent bonus
    // alone has no effect.
    if (!values_.contains(id)) continue;
    // A base of 200 with 50 under the percent id gives a factor of 1.5 and a stat of 300.
    double factor = 1 + valueAt(values_, PERCENT_ID_OFFSET + id) / 100;
    powers.*power = static_cast<int>(values_.at(id) * factor);
  }
  return powers;
}

}  // namespace sandbox
