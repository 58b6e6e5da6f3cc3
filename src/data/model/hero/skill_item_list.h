#pragma once
// The local player's skills, the skill plans of awakened heroes (see CareerType), and the order in which auto-fight uses skills.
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
  int64_t getLastUseTime() const { return lastUseMs_; }  // in milliseconds; 0 = never; unused
  void setLastUseTime(int64_t timeMs);
  int64_t getTempCoolTime() const;     // duration of the cooldown in milliseconds
  int64_t getLeftCoolingTime() const;  // in milliseconds
  bool isInCooling() const;
  bool getCanUse() const { return !isInCooling(); }
  bool getCanAFKUse() const;
  void setCommonCD();  // follows the use of any other skill

 private:
  int64_t lastUseMs_ = 0;
};

class SkillItemList : public EventDispatcher {
 public:
  using Plan = std::array<int, 5>;  // skill ids, 0 = empty; the first slot holds the basic attack
  static constexpr int PLANS = 3, FIRST_FREE_SLOT = 2;

  Ref<SkillItemInfo> defaultSkill;  // basic attack of the career
  int skillChoice = 1;              // 1 to 3; change it with usePlan()

  void apply(const SkillInit& message);
  void apply(const SkillPlanInit& message);  // also puts career skills into empty slots of the first plan and tells the server
  void learn(int id, int levels = 1);        // asks the server to teach the skill; a message appears when the hero has learned it
  void addSkill(Ref<SkillItemInfo> skill);
  void removeSkill(int id);
  void clearAllData();

  const std::vector<Ref<SkillItemInfo>>& getSkills() const { return skillList_; }
  Ref<SkillItemInfo> getSkillByGroupId(int id) const;
  Ref<SkillItemInfo> getSkillByPlace(int place) const;

  // getCommonSkills() returns the skills that every awakened player can learn. Those that the player has learned come first, the highest
  // level at the top. getAllCanUseSkill() returns all skills that can be put into a plan.
  std::vector<const SkillTemplateInfo*> getCommonSkills() const;
  std::vector<const SkillTemplateInfo*> getAllCanUseSkill() const;

  const Plan& getSkillByPlanType(int plan) const;
  void usePlan(int plan);
  void setSkillPlan(int plan, int slotNumber, int id);  // if the skill is already in another slot, the two slots are swapped

  void initAFKSkills();
  Ref<SkillItemInfo> getAFKSkill() const;  // nullptr if none is ready
  void setAFKSkillToBack(const Ref<SkillItemInfo>& skill);
  // For dungeons that allow only their own skills: returns such a skill if it is ready, otherwise nullptr.
  Ref<SkillItemInfo> getSkillCanUseInSpecilCopy() const;
  void setSweepSkillEnable(bool enable);

 private:
  std::vector<Ref<SkillItemInfo>> skillList_, afkList_;
  std::array<Plan, PLANS> skillPlans_{};
  bool isShowTip_ = false;  // the player has asked for a skill, so a message is shown when it is learned
};

namespace models {
extern Model<SkillItemList> skillList;
}
