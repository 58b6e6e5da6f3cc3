#pragma once
// The skills that a pet or a child companion uses in fights. The model of the companion fills the list. A skill moves to the end after it
// was used.
#include <algorithm>
#include <vector>

#include "data/model/hero/skill_item_list.h"
#include "engine/base/find.h"

struct FollowerSkills {
  std::vector<Ref<SkillItemInfo>> afkSkills;
  Ref<SkillItemInfo> defaultSkill;  // used when no other skill is ready

  Ref<SkillItemInfo> next() const {
    if (auto skill = firstWith(afkSkills, true, &SkillItemInfo::getCanAFKUse)) return skill;
    bool isDefaultReady = defaultSkill && defaultSkill->getCanAFKUse();
    return isDefaultReady ? defaultSkill : nullptr;
  }
  void moveToBack(const Ref<SkillItemInfo>& skill) {
    auto at = std::ranges::find(afkSkills, skill);
    if (at != afkSkills.end()) std::rotate(at, at + 1, afkSkills.end());
  }
};
