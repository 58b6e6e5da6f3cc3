#pragma once
// The own player's child companion, and what it wears.
#include <map>

#include "core/event.h"
#include "data/model/companions/follower_skills.h"
#include "data/model/model.h"
#include "data/static/child/child_rules.h"
#include "data/static/hero/skill_template.h"

// A look of the child's sex, at the level at which it is owned.
struct OutLookInfo {
  const ChildOutLookTemplateInfo* row;
  bool isActive = false, isEquip = false;
  int suitListLevel = -1;  // -1: its suit does not count
  bool atTop() const;
  const ChildOutLookTemplateInfo* nextStep() const;  // the row that the next step reaches; at the top, the top
  ChildValues suitAt(int level) const;
};

class ChildInfo : public EventDispatcher, public ChildInfoRecord {
 public:
  FollowerSkills skills;

  void updateChildInfo(const ChildInfoRecord& record);
  void clearAllData();

  const ChildSkill* skillAt(int position) const;
  std::vector<ChildSkill> onEquipmentSkillList() const;
  const SkillTemplateInfo* getChildSkillTemplate(int skillId, int grade);  // with the icon of that grade
  int64_t secondsToLevel() const;
  int64_t secondsToFreeDraw() const;
  std::vector<OutLookInfo> getOutLookInfo(int kind) const;
  static int growthStage();  // follows the wedding ring
  ChildValues getPropertyNumList(int atLevel) const;

 private:
  std::map<std::pair<int, int>, SkillTemplateInfo> graded_;  // cells point to these, so they stay
};

class ChildEquipInfo : public EventDispatcher {
 public:
  std::vector<ChildPiece> equipInfoList;

  void updateEquipInfo(const ChildEquipRecord& record);
  void clearAllData() { equipInfoList.clear(); }
  ChildPiece at(int position) const;  // without a record: no suit, no stones
  double getZhanLiByEquipPos(int position) const;
};

namespace models {
extern Model<ChildInfo> childInfo;
extern Model<ChildEquipInfo> childEquipInfo;
}  // namespace models
