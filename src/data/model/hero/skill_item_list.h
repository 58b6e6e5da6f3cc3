#pragma once
// The skills of the own player, the plans that awakened players choose between, and the order in which auto-fight casts.
#include <array>
#include <cstdint>
#include <vector>

#include "core/event.h"
#include "data/model/model.h"
#include "engine/base/ref.h"

struct SkillInit;
struct SkillPlanInit;
struct SkillTemplateInfo;

class SkillItemInfo : public RefCounted, public EventDispatcher {
 public:
  int templateId = 0;
  int level = 1;

  explicit SkillItemInfo(int id, int atLevel = 1) : templateId(id), level(atLevel) {}
  const SkillTemplateInfo* getTemplate() const;
  int64_t getLastUseTime() const { return lastUseTime_; }  // ms; 0 = never
  void setLastUseTime(int64_t time);
  int64_t getTempCoolTime() const;  // how long it cools
  int64_t getLeftCoolingTime() const;
  bool isInCooling() const;
  bool getCanUse() const { return !isInCooling(); }
  bool getCanAFKUse() const;
  void setCommonCD();  // another skill was cast: waits a moment too

 private:
  int64_t lastUseTime_ = 0;
};

class SkillItemList : public EventDispatcher {
 public:
  using Plan = std::array<int, 5>;  // skill ids, 0 = empty; the first slot is for the basic attack
  static constexpr int PLANS = 3;

  Ref<SkillItemInfo> defaultSkill;  // the basic attack of the career
  int skillChoice = 1;              // the plan in force, 1 to 3; usePlan changes it

  void apply(const SkillInit& message);
  void apply(const SkillPlanInit& message);  // empty places of the first plan are filled, and the server told
  void learn(int id, int levels = 1);        // asks for it; the player is told when it is learned
  void addSkill(Ref<SkillItemInfo> skill);
  void removeSkill(int id);
  void clearAllData();

  const std::vector<Ref<SkillItemInfo>>& getSkills() const { return skillList_; }
  Ref<SkillItemInfo> getSkillByGroupId(int id) const;
  Ref<SkillItemInfo> getSkillByPlace(int place) const;

  // The common skills, those that the player has first, by level; and all that may stand in a plan.
  std::vector<const SkillTemplateInfo*> getCommonSkills() const;
  std::vector<const SkillTemplateInfo*> getAllCanUseSkill() const;

  const Plan& getSkillByPlanType(int plan) const;
  void usePlan(int plan);
  void setSkillPlan(int plan, int slot, int id);  // swaps with the slot that holds the skill so far

  void initAFKSkills();
  Ref<SkillItemInfo> getAFKSkill() const;  // the next one that is ready
  void setAFKSkillToBack(const Ref<SkillItemInfo>& skill);
  Ref<SkillItemInfo> getSkillCanUseInSpecilCopy() const;  // where copies allow nothing but their own
  void setSweepSkillEnable(bool enable);

 private:
  std::vector<Ref<SkillItemInfo>> skillList_, afkList_;
  std::array<Plan, PLANS> skillPlans_{};
  bool isShowTip_ = false;  // a skill was asked for
};

namespace models {
extern Model<SkillItemList> skillList;
}
