#pragma once
// How worn equipment improves: with the player's level, by strengthening, and by advancing to the next stage.
#include <optional>
#include <string>
#include <vector>

#include "data/static/goods/category_type.h"
#include "data/static/table/columns.h"
#include "data/static/table/template_list.h"

// The properties of a piece of equipment, by its category and the player's level.
struct EquipStrengthLevelTemplateInfo {
  CategoryType::Category type{};
  int level = 0;
  std::vector<PropertyInfo> propertys;
  void fields(auto& io) {
    io.byte(type).int16(level);
    column::properties(io, propertys);
  }
};
class EquipStrengthLevelTemplateList
    : public TemplateGrid<EquipStrengthLevelTemplateInfo, &EquipStrengthLevelTemplateInfo::type, &EquipStrengthLevelTemplateInfo::level> {};

// What strengthening adds. Each entry of propertyAdd raises the property at the same position in
// EquipStrengthLevelTemplateInfo::propertys. plusPropertyAdd holds additional properties.
struct StrengthPropertyTemplateInfo {
  int strengthLevel = 0;
  CategoryType::Category type{};
  std::vector<PropertyInfo> propertyAdd;
  std::vector<PropertyInfo> plusPropertyAdd;  // with values in hundredths of a point
  void fields(auto& io) {
    io.int32(strengthLevel).byte(type);
    column::properties(io, propertyAdd);
    column::properties(io, plusPropertyAdd);
  }
};
class StrengthPropertyTemplateList
    : public TemplateGrid<StrengthPropertyTemplateInfo, &StrengthPropertyTemplateInfo::type, &StrengthPropertyTemplateInfo::strengthLevel> {
};

// The price of one attempt to reach a strengthening level.
struct StrengthCostTemplateInfo {
  static constexpr auto ON_DUPLICATE_KEY = DuplicateKey::useFirst;
  int strengthLevel = 0;
  int needCopper = 0;
  int stoneId = 0, stoneNum = 0;
  int perfectId = 0, perfectNum = 0;
  int rate = 0;
  int totalCount = 0;  // luck points at which the attempt is certain to succeed
  void fields(auto& io) {
    io.int32(strengthLevel)
        .int32(needCopper)
        .int32(stoneId)
        .byte(stoneNum)
        .int32(perfectId)
        .int32(perfectNum)
        .int32(rate)
        .int16(totalCount);
  }
};
class StrengthCostTemplateList : public TemplateList<StrengthCostTemplateInfo, &StrengthCostTemplateInfo::strengthLevel> {
 public:
  int maxLevel() const { return highestKey(); }
};

struct FurnaceAdvanceTemplateInfo {
  static constexpr auto ON_DUPLICATE_KEY = DuplicateKey::useFirst;
  int stage = 0;
  int addPre = 0;  // percentage added to the properties
  int needCopper = 0;
  struct Need {
    CategoryType::Category category{};
    int templateId = 0, count = 0;
  };
  std::vector<Need> needList;
  struct Condition {
    int stage = 0, strengthLevel = 0;
  } condition;  // what a piece must have
  void fields(auto& io) {
    io.byte(stage).byte(addPre).int32(needCopper);
    column::entries(io, needList, &Need::category, &Need::templateId, &Need::count);
    column::entry(io, condition, &Condition::stage, &Condition::strengthLevel);
  }

  bool canAdvance(int itemStage, int strengthLevel) const {
    return itemStage >= condition.stage && strengthLevel >= condition.strengthLevel;
  }
  std::optional<GoodsEntry> getNeedInfoByType(CategoryType::Category category) const;  // nullopt if this category cannot advance
};
class FurnaceAdvanceTemplateList : public TemplateList<FurnaceAdvanceTemplateInfo, &FurnaceAdvanceTemplateInfo::stage> {
 public:
  static std::string getStageName(int stage);           // name of stage 1, 2 or 3; "" for any other
  double raisedByStage(double value, int stage) const;  // `value` of a property, raised by the percentage of this stage
};

// A bonus for strengthening all worn equipment to a level.
struct EquipStrengthTemplateInfo {
  int level = 0;
  std::vector<PropertyInfo> baseAttrs;
  void fields(auto& io) {
    io.byte(level);
    column::properties(io, baseAttrs);
  }
};
class EquipStrengthTemplateList : public TemplateList<EquipStrengthTemplateInfo, &EquipStrengthTemplateInfo::level> {
 public:
  struct Steps {
    int reached = 0, next = 0;
  };
  Steps getStrengthLevel(int level) const;  // after the last bonus, `next` is the same as `reached`
};

namespace allTemplates {
extern Table<StrengthPropertyTemplateList> strengthPropertyTemplateList;
extern Table<StrengthCostTemplateList> strengthCostTemplateList;
extern Table<EquipStrengthTemplateList> equipStrengthTemplateList;
extern Table<FurnaceAdvanceTemplateList> furnaceAdvanceTemplateList;
extern Table<EquipStrengthLevelTemplateList> equipStrengthLevelTemplateList;
}  // namespace allTemplates
