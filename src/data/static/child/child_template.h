#pragma once
// The hero's child, a companion: how it grows, and what its skills and its equipment add.
#include <vector>

#include "data/static/table/columns.h"
#include "data/static/table/template_list.h"

struct ChildTemplateInfo {
  int level = 0;
  std::vector<GoodsEntry> itemList, teachList;  // the price of the child, and of a lesson
  std::vector<PropertyInfo> baseAttreList;
  void fields(auto& io) {
    io.int16(level);
    column::goodsCounts(io, itemList);
    column::goodsCounts(io, teachList);
    column::properties(io, baseAttreList);
  }
};
class ChildTemplateList : public TemplateList<ChildTemplateInfo, &ChildTemplateInfo::level> {
 public:
  const ChildTemplateInfo& first() const;  // the only row that is used; an empty row if the table has none
};

struct ChildStageTemplateInfo {
  static constexpr auto ON_DUPLICATE_KEY = DuplicateKey::useFirst;
  int stage = 0;
  int multiple = 0;      // factor for the base attributes, in tenths
  int top = 0, low = 0;  // highest and lowest growth of an attribute at this stage
  struct Growth {
    int unused = 0;
    int64_t weight = 0;  // of the attribute's growth, in thousandths
  };
  std::vector<Growth> itemList;  // one for each attribute
  int total = 0;
  void fields(auto& io) {
    io.int16(stage).int16(multiple).int16(top).int16(low);
    column::entries(io, itemList, &Growth::unused, &Growth::weight);
    io.int16(total);
  }
};
class ChildStageTemplateList : public TemplateList<ChildStageTemplateInfo, &ChildStageTemplateInfo::stage> {};

struct ChildSkillAttrTemplateInfo {
  static constexpr auto ON_DUPLICATE_KEY = DuplicateKey::useFirst;
  int groupId = 0, stage = 0, level = 0;
  std::vector<PropertyInfo> property;
  int path = 0;  // icon at this stage
  void fields(auto& io) {
    io.int32(groupId).int16(stage).int16(level);
    column::properties(io, property);
    io.int32(path);
  }
};
class ChildSkillAttrTemplateList : public TemplateGrid<ChildSkillAttrTemplateInfo, &ChildSkillAttrTemplateInfo::groupId,
                                                       &ChildSkillAttrTemplateInfo::stage, &ChildSkillAttrTemplateInfo::level> {
 public:
  std::vector<PropertyInfo> getProperty(int skillId, int stage, int level) const;
};

struct ChildSkillExpTemplateInfo {
  static constexpr auto ON_DUPLICATE_KEY = DuplicateKey::useFirst;
  int stage = 0, level = 0, maxLevel = 0;
  int exp = 0;       // experience from the previous level to this one
  int totleExp = 0;  // experience from the first level to this one
  void fields(auto& io) { io.int32(stage).int16(level).int16(maxLevel).int32(exp).int32(totleExp); }
};
class ChildSkillExpTemplateList
    : public TemplateGrid<ChildSkillExpTemplateInfo, &ChildSkillExpTemplateInfo::stage, &ChildSkillExpTemplateInfo::level> {
 public:
  int getMaxLevel(int stage) const;
  int getChildSkillPercent(int stage, int level, int exp) const;  // progress towards the next level; 100 at the last level
};

struct ChildEquipTemplateInfo {
  static constexpr auto ON_DUPLICATE_KEY = DuplicateKey::useFirst;
  int pos = 0, activeLevel = 0;
  std::vector<PropertyInfo> propertyList;
  int costGold = 0;  // copper, despite its name
  std::vector<GoodsEntry> costGoods;
  struct PropertyRange {
    int propertyId = 0;
    int64_t lowest = 0, highest = 0;
  };
  std::vector<PropertyRange> randList;  // random bonus for a complete set of stones
  void fields(auto& io) {
    io.byte(pos).int16(activeLevel);
    column::properties(io, propertyList);
    io.int32(costGold);
    column::goodsCounts(io, costGoods);
    column::entries(io, randList, &PropertyRange::propertyId, &PropertyRange::lowest, &PropertyRange::highest);
  }
  int64_t getEquipMaxProperty(int propertyId) const;
};
class ChildEquipTemplateList : public TemplateList<ChildEquipTemplateInfo, &ChildEquipTemplateInfo::pos> {};

struct ChildLingshiTemplateInfo {
  int id = 0, stage = 0, level = 0;
  std::vector<PropertyInfo> atrrList;
  void fields(auto& io) {
    io.int16(id).int16(stage).int16(level);
    column::entries(io, atrrList, &PropertyInfo::propertyId, &PropertyInfo::propertyValue);
  }
};
class ChildLingshiTemplateList : public TemplateList<ChildLingshiTemplateInfo, &ChildLingshiTemplateInfo::id> {};

namespace allTemplates {
extern Table<ChildTemplateList> childTemplateList;
extern Table<ChildStageTemplateList> childStageTemplateList;
extern Table<ChildSkillAttrTemplateList> childSkillAttrTemplateList;
extern Table<ChildSkillExpTemplateList> childSkillExpTemplateList;
extern Table<ChildEquipTemplateList> childEquipTemplateList;
extern Table<ChildLingshiTemplateList> childLingshiTemplateList;
}  // namespace allTemplates
