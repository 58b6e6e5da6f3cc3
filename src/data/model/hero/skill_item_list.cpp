/*
 * Holds the hero's skills, works out their cooldowns and keeps the order for auto-fight. SkillInit
 * messages change skillList_, SkillPlanInit messages change skillPlans_, and initAFKSkills()
 * derives afkList_ from them, so it has to run again after either changes. getAFKSkill() takes the
 * first ready entry of afkList_, and setAFKSkillToBack() gives the others their turn. No timer
 * counts a cooldown down: it is computed on request from the time of the last use and the server
 * clock.
 */
#include "data/model/hero/skill_item_list.h"

#include <algorithm>

#include "core/events/skills.h"
#include "core/global_data.h"
#include "core/notice.h"
#include "core/texts.h"
#include "data/model/hero/self_player_info.h"
#include "data/model/server_clock.h"
#include "data/static/copies/copy_id.h"
#include "data/static/hero/skill_template.h"
#include "protocol/fight.h"

Model<SkillItemList> models::skillList;

using namespace GlobalEventType;

// READY lies in the distant past, so the cooldown has long run out. NEVER_READY lies far in the
// future, and getLeftCoolingTime() exempts it from its check for a wrong clock.
constexpr int64_t READY = 1, NEVER_READY = 2147483647000;  // special values of lastUseMs_

const SkillTemplateInfo* SkillItemInfo::getTemplate() const { return allTemplates::skillTemplateList->getTemplate(templateId); }

void SkillItemInfo::setLastUseTime(int64_t timeMs) {
  timeMs = std::clamp<int64_t>(timeMs, 0, NEVER_READY);
  if (lastUseMs_ == timeMs) return;
  lastUseMs_ = timeMs;
  // The remaining time is computed after the new time is stored, so listeners get the current
  // value.
  dispatch(playerInfo_skillCD, getLeftCoolingTime());
}

// A skill without a template has no cooldown and therefore counts as ready.
int64_t SkillItemInfo::getTempCoolTime() const {
  auto* row = getTemplate();
  return row ? row->getCoolDownTime(level) : 0;
}

// If the last use seems to lie in the future, the server has not sent its date yet. The skill then counts as ready.
int64_t SkillItemInfo::getLeftCoolingTime() const {
  constexpr int64_t MAX_CLOCK_LEAD_MS = 60'000;  // setCommonCD() may set a time that is a little ahead
  int64_t passed = serverMs() - lastUseMs_;
  bool isClockWrong = passed < -MAX_CLOCK_LEAD_MS && lastUseMs_ != NEVER_READY;
  // With a cooldown of 5000 ms and a last use 2000 ms ago, 3000 ms are left. A last use 500 ms
  // ahead gives passed = -500 and 5500 ms left.
  return isClockWrong ? 0 : std::max<int64_t>(0, getTempCoolTime() - passed);
}

bool SkillItemInfo::isInCooling() const { return getLeftCoolingTime() > 0; }

bool SkillItemInfo::getCanAFKUse() const {
  auto* row = getTemplate();
  return row && row->isAFKUse && !isInCooling();
}

// Moves the last use so that commonCD remains: with a cooldown of 5000 and a commonCD of 1000, it
// becomes now - 4000. If the skill's own cooldown is shorter than commonCD, the result lies in the
// future. max() keeps a longer cooldown that is already running.
void SkillItemInfo::setCommonCD() { lastUseMs_ = std::max(lastUseMs_, serverMs() - getTempCoolTime() + GlobalData::commonCD); }

void SkillItemList::learn(int id, int levels) {
  isShowTip_ = true;
  CommonMessageAdder::sendSkillLearn(id, levels);
}

void SkillItemList::apply(const SkillInit& message) {
  for (auto& entry : message.skills) {
    if (!entry.learned) {
      removeSkill(entry.skillId);
      continue;
    }
    // A known skill is updated in place, so references held elsewhere stay valid. A new one gets
    // its level and time before addSkill() announces it.
    auto known = getSkillByGroupId(entry.skillId);
    auto skill = known ? known : make<SkillItemInfo>(entry.skillId);
    skill->level = std::max<int>(entry.level, 0);
    skill->setLastUseTime(entry.lastUseTime);
    if (known) dispatch(playerInfo_askillUpdate, skill);
    else addSkill(skill);
    // The first learned entry uses up the flag, so one request shows one message even if several
    // skills arrive.
    if (isShowTip_) {
      isShowTip_ = false;
      notice().showTip(texts("SkillInitMessageHandler.text1"));
    }
  }
  initAFKSkills();
  dispatch(playerInfo_skillList);
}

void SkillItemList::apply(const SkillPlanInit& message) {
  for (auto& plan : message.plans) {
    for (auto& slot : plan.slots) setSkillPlan(plan.number, slot.number, slot.skillId);
    // The choice of a plan counts only for awakened heroes, and only with a number from 1 to
    // PLANS.
    if (!plan.chosen || !isAwakened() || plan.number < 1 || plan.number > PLANS) continue;
    skillChoice = plan.number;
    bus().dispatch(changeSkill, plan.number);
  }
  auto career = allTemplates::skillTemplateList->getCareerSkill(baseCareer());
  // Starts at 1 because the first slot belongs to the basic attack. Index 1 is slot number 2 and
  // receives the career skill with index 1.
  for (size_t i = 1; i < skillPlans_[0].size() && i < career.size(); ++i) {
    if (skillPlans_[0][i] != 0) continue;
    int slotNumber = static_cast<int>(i) + 1;
    int id = career[i]->templateId;
    setSkillPlan(1, slotNumber, id);
    CommonMessageAdder::sendChangeSkillPlan(1, id, -1, slotNumber, 1);
  }
  // Needed even though setSkillPlan() can rebuild the list, because skillChoice may have changed
  // after the slots were set.
  initAFKSkills();
}

// Does not check for duplicates, so callers must first look the id up, as apply() does. The basic
// attack of the hero's career also brings in the skills of copySkillList, at level 1 and without
// events of their own.
void SkillItemList::addSkill(Ref<SkillItemInfo> skill) {
  skillList_.push_back(skill);
  auto* row = skill->getTemplate();
  if (row && row->isDefault() && row->needCareer == baseCareer()) {
    defaultSkill = skill;
    for (int id : SkillTemplateList::copySkillList)
      if (!getSkillByGroupId(id)) skillList_.push_back(make<SkillItemInfo>(id));
  }
  dispatch(playerInfo_addSkill, skill);
  dispatch(playerInfo_askillUpdate, skill);
}

// Leaves afkList_ as it is; the caller has to run initAFKSkills() afterwards, as apply() does. An
// unknown id is ignored.
void SkillItemList::removeSkill(int id) {
  auto skill = getSkillByGroupId(id);
  if (!skill) return;
  std::erase(skillList_, skill);
  if (defaultSkill == skill) defaultSkill = nullptr;
  dispatch(playerInfo_removeSkill, id);
}

void SkillItemList::clearAllData() {
  defaultSkill = nullptr;
  skillList_.clear();
  afkList_.clear();
  skillPlans_ = {};
  skillChoice = 1;
  isShowTip_ = false;
}

Ref<SkillItemInfo> SkillItemList::getSkillByGroupId(int id) const { return firstWith(skillList_, id, &SkillItemInfo::templateId); }

Ref<SkillItemInfo> SkillItemList::getSkillByPlace(int place) const {
  for (auto& skill : skillList_)
    if (auto* row = skill->getTemplate(); row && row->place == place) return skill;
  return nullptr;
}

std::vector<const SkillTemplateInfo*> SkillItemList::getCommonSkills() const {
  auto skills = allTemplates::skillTemplateList->getCommonSkills();
  // Skills not learned get -1, which the negation below turns into 1. They thus sort after level 3
  // (-3) and even level 0 (0). Equal levels are ordered by id.
  auto level = [this](auto* row) {
    auto skill = getSkillByGroupId(row->templateId);
    return skill ? skill->level : -1;
  };
  std::ranges::sort(skills, {}, [&](auto* row) { return std::pair(-level(row), row->templateId); });
  return skills;
}

std::vector<const SkillTemplateInfo*> SkillItemList::getAllCanUseSkill() const {
  auto skills = allTemplates::skillTemplateList->getCareerSkill(baseCareer());
  std::erase_if(skills, [](auto* row) { return row->isDefault(); });
  // Common skills are added only if learned; career skills are taken without that check.
  for (auto* row : getCommonSkills())
    if (getSkillByGroupId(row->templateId)) skills.push_back(row);
  return skills;
}

const SkillItemList::Plan& SkillItemList::getSkillByPlanType(int plan) const {
  // Static, because the method returns a reference that must outlive the call.
  static const Plan NONE{};
  auto* slots = findNth(skillPlans_, plan);
  return slots ? *slots : NONE;
}

void SkillItemList::usePlan(int plan) {
  skillChoice = plan;
  initAFKSkills();
}

void SkillItemList::setSkillPlan(int plan, int slotNumber, int id) {
  auto* slots = findNth(skillPlans_, plan);
  int* target = slots ? findNth(*slots, slotNumber) : nullptr;
  if (!target) return;
  auto previousSlot = std::ranges::find(*slots, id);
  // Putting skill 3 into slot 2 of {1, 2, 3, 0, 0} gives {1, 3, 2, 0, 0}. Id 0 is left out,
  // because clearing a slot would otherwise move its skill into the first empty one.
  if (id != 0 && previousSlot != slots->end()) *previousSlot = *target;
  *target = id;
  if (plan == skillChoice) initAFKSkills();
}

// Awakened heroes use the order of the chosen plan, others that of skillList_. Each rebuild
// discards the rotation made by setAFKSkillToBack().
void SkillItemList::initAFKSkills() {
  afkList_.clear();
  auto add = [this](const Ref<SkillItemInfo>& skill) {
    auto* row = skill ? skill->getTemplate() : nullptr;
    if (row && !row->isDefault() && row->isAFKUse) afkList_.push_back(skill);
  };
  if (isAwakened())
    for (int id : getSkillByPlanType(skillChoice)) add(getSkillByGroupId(id));
  else
    for (auto& skill : skillList_) add(skill);
}

Ref<SkillItemInfo> SkillItemList::getAFKSkill() const { return firstWith(afkList_, true, &SkillItemInfo::getCanAFKUse); }

void SkillItemList::setAFKSkillToBack(const Ref<SkillItemInfo>& skill) {
  auto at = std::ranges::find(afkList_, skill);
  // Turns {A, B, C} into {B, C, A} for A; the others keep their order.
  if (at != afkList_.end()) std::rotate(at, at + 1, afkList_.end());
}

Ref<SkillItemInfo> SkillItemList::getSkillCanUseInSpecilCopy() const {
  auto skill = globalData.currentCopyId == CopyId::YICHUI ? getSkillByGroupId(SkillTemplateList::YICHUI1) : nullptr;
  bool isReady = skill && skill->getCanUse();
  return isReady ? skill : nullptr;
}

void SkillItemList::setSweepSkillEnable(bool enable) {
  if (auto skill = getSkillByGroupId(SkillTemplateList::SAOLEI2)) skill->setLastUseTime(enable ? READY : NEVER_READY);
}
