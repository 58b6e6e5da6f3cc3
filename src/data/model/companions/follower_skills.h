#pragma once
// The skills that a pet or a child companion fights with. Whoever knows them fills the list; a skill that was used goes to its end.
#include <algorithm>
#include <vector>

#include "data/model/hero/skill_item_list.h"

struct FollowerSkills {
  std::vector<Ref<SkillItemInfo>> afkSkills;
  Ref<SkillItemInfo> defaultSkill;  // when no other is ready

  Ref<SkillItemInfo> next() const {
    auto skill = std::ranges::find_if(afkSkills, [](auto& each) { return each->getCanAFKUse(); });
    if (skill != afkSkills.end()) return *skill;
    return defaultSkill && defaultSkill->getCanAFKUse() ? defaultSkill : nullptr;
  }
  void setToBack(const Ref<SkillItemInfo>& skill) {
    auto at = std::ranges::find(afkSkills, skill);
    if (at != afkSkills.end()) std::rotate(at, at + 1, afkSkills.end());
  }
};
