/*
 * Picks the star colour and main property of equipment by fixed rules. Both functions are static
 * and read no rows, so they work with empty tables. The colours are read from ColorType at each
 * call, so ColorType::setData() has to run before.
 */
#include "data/static/goods/rebuild_template.h"

#include "data/static/goods/category_type.h"
#include "data/static/hero/property_type.h"

const FurnaceRebuildCostTemplateList allTemplates::furnaceRebuildCostTemplateList{};
const FurnaceUpgradeTemplateList allTemplates::furnaceUpgradeTemplateList{};

Colour FurnaceRebuildCostTemplateList::getStarColor(int stars) {
  // The highest threshold is tested first: 8 stars fail this test and get ITEMCOLOR4, while 0
  // stars fall through to ITEMCOLOR1.
  if (stars >= 9) return ColorType::ITEMCOLOR5;
  if (stars >= 7) return ColorType::ITEMCOLOR4;
  if (stars >= 5) return ColorType::ITEMCOLOR3;
  return stars >= 3 ? ColorType::ITEMCOLOR2 : ColorType::ITEMCOLOR1;
}

std::optional<int> FurnaceRebuildCostTemplateList::getOfficialPropertyId(int category) {
  switch (category) {
    case CategoryType::WEAPON:
    case CategoryType::BANGLE: return PropertyType::NORMAL_ATTACK;
    case CategoryType::NECKLACK: return PropertyType::HEARTH_POWER;
    case CategoryType::CLOTH: return PropertyType::MAGIC_DEFENSE;
    case CategoryType::AMULET: return PropertyType::NORMAL_DEFENSE;
    case CategoryType::CAESTUS: return PropertyType::FAR_DEFENSE;
    case CategoryType::CUFF: return PropertyType::HURT;
    case CategoryType::RING: return PropertyType::PROPERTY_ATTACK;
    case CategoryType::SHOUDER: return PropertyType::MUMP_DEFENSE;
    default: return {};
  }
}
