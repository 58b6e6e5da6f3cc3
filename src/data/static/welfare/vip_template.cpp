/*
 * Rates the combat power that a VIP level gives and finds the level for a total of gold bought.
 */
#include "data/static/welfare/vip_template.h"

#include <algorithm>
#include <ranges>

#include "core/texts.h"
#include "data/static/table/define_table.h"

Table<VipTemplateList> allTemplates::vipTemplateList{58, "vip"};

std::string VipTemplateInfo::descript() const { return descriptions(descriptId); }

static int clampedCombatPower(const std::vector<PropertyInfo>& attributes) {
  // Limited before the cast, because converting a double outside the range of int is undefined.
  return static_cast<int>(std::clamp(combatPowerOf(attributes), 0., double{INT32_MAX}));
}

int VipTemplateInfo::fight() const { return clampedCombatPower(baseAttrs); }
int VipTemplateInfo::itemFight() const { return clampedCombatPower(attrStr); }

int VipTemplateList::getLevel(int64_t charged) const {
  // Relies on rows in ascending order: the first match from the end is the highest level reached.
  for (auto& vip : getTemplates() | std::views::reverse)
    if (vip.recharge <= charged) return vip.level;
  return 0;
}
