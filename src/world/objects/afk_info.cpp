/*
 * Prepares the data of auto-fight, above all the patrol route of the current map, which the
 * getters in the header walk by means of reachedIndex_.
 */
#include "world/objects/afk_info.h"

#include <algorithm>

#include "core/global_data.h"
#include "data/model/hero/skill_item_list.h"
#include "data/static/hero/skill_template.h"
#include "data/static/world/map_template.h"

AFKInfo::AFKInfo() = default;
AFKInfo::~AFKInfo() = default;

void AFKInfo::setDefault() {
  autoPickup = autoPickupGoods = autoPickupEquip = true;
  afkSkillList_ = models::skillList->getSkills();
  std::erase_if(afkSkillList_, [](auto& skill) { return !skill->getTemplate() || !skill->getTemplate()->isAFKUse; });
}

Ref<SkillItemInfo> AFKInfo::getAfkSkill() const {
  for (auto& skill : afkSkillList_)
    if (skill->getCanAFKUse()) return skill;
  return {};
}

// Call it again after a change of map. An unknown map gives an empty route, for which the getters
// return nullptr outside a hunt.
void AFKInfo::initAfkPath() {
  auto* map = allTemplates::mapTemplateList->getTemplate(globalData.currentMapId);
  afkPath_ = map ? map->afkPath : std::vector<Point>{};
  reachedIndex_ = 0;
}
