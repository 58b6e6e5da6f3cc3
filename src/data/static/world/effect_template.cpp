#include "data/static/world/effect_template.h"

#include "data/static/hero/career_type.h"
#include "data/static/table/define_table.h"
#include "data/static/world/direct_type.h"

Table<EffectTemplateList> allTemplates::effectTemplateList{19, "effect"};

EffectTemplateList::WeaponEffect EffectTemplateList::getWeaponEffectAndScale(int career, int direction) {
  bool away = direction == DirectType::leftTop || direction == DirectType::rightTop;
  int scaleX = direction == DirectType::leftTop || direction == DirectType::leftBottom ? -1 : 1;
  switch (CareerType::getCareerNoSex(career)) {
    case 1: return {away ? 1030 : 1001, scaleX};
    case 2: return {away ? 1031 : 1009, scaleX};
    case 3: return {away ? 1032 : 1019, scaleX};
  }
  return {0, scaleX};
}
