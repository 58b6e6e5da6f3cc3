/*
 * Defines the effect table and picks the weapon effect that suits a career and a direction.
 */
#include "data/static/world/effect_template.h"

#include "data/static/hero/career_type.h"
#include "data/static/table/define_table.h"
#include "data/static/world/direct_type.h"

Table<EffectTemplateList> allTemplates::effectTemplateList{19, "effect"};

EffectTemplateList::WeaponEffect EffectTemplateList::getWeaponEffectAndScale(Career career, int direction) {
  // Meant for the four diagonals: any other direction gets the front effect, not mirrored.
  bool isSeenFromBehind = direction == DirectType::leftTop || direction == DirectType::rightTop;
  bool isMirrored = direction == DirectType::leftTop || direction == DirectType::leftBottom;
  int scaleX = isMirrored ? -1 : 1;
  switch (CareerType::getCareerNoSex(career)) {
    case CareerType::warrior: return {isSeenFromBehind ? 1030 : 1001, scaleX};
    case CareerType::mage: return {isSeenFromBehind ? 1031 : 1009, scaleX};
    case CareerType::archer: return {isSeenFromBehind ? 1032 : 1019, scaleX};
  }
  // Reached for a career outside the three cases, so callers must expect id 0.
  return {0, scaleX};
}
