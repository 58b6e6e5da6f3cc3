#pragma once
// The local player's child companion and its equipment.
#include <map>

#include "core/event.h"
#include "data/model/companions/follower_skills.h"
#include "data/model/model.h"
#include "data/static/child/child_rules.h"
#include "data/static/hero/skill_template.h"

// A costume or magic circle for the child's sex. `row` belongs to its current level, or to level 0 if the child does not have it.
struct OutLookInfo {
  const ChildOutLookTemplateInfo* row;
  bool isActive = false, isEquip = false;
  int suitListLevel = -1;  // level of its set bonus; -1 = the bonus does not apply
  bool atTop() const;
  const ChildOutLookTemplateInfo* nextStep() const;  // table row after activation or the next upgrade; the current row at the top level
  ChildProperties suitAt(int level) const;
};

class ChildInfo : public EventDispatcher, public ChildInfoRecord {
 public:
  FollowerSkills skills;

  void updateChildInfo(const ChildInfoRecord& record);
  void clearAllData();

  const ChildSkill* skillAt(int position) const;
  std::vector<ChildSkill> onEquipmentSkillList() const;
  const SkillTemplateInfo* getChildSkillTemplate(int skillId, int grade);  // the skill with the icon of this grade
  int64_t secondsToLevel() const;
  int64_t secondsToFreeDraw() const;
  std::vector<OutLookInfo> getOutLookInfo(ChildOutLookTemplateInfo::Type kind) const;
  static int growthStage();  // depends on the local player's wedding ring
  ChildProperties getPropertyNumList(int atLevel) const;

 private:
  std::map<std::pair<int, int>, SkillTemplateInfo> graded_;  // kept, because list cells hold pointers to these skills
};

class ChildEquipInfo : public EventDispatcher {
 public:
  std::vector<ChildPiece> equipInfoList;

  void updateEquipInfo(const ChildEquipRecord& record);
  void clearAllData() { equipInfoList.clear(); }
  ChildPiece at(int position) const;  // the equipment in this slot; an empty ChildPiece if the server has sent none
  double getZhanLiByEquipPos(int position) const;
};

namespace models {
extern Model<ChildInfo> childInfo;
extern Model<ChildEquipInfo> childEquipInfo;
}  // namespace models
