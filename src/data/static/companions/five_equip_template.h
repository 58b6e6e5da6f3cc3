#pragma once
// What companions wear: four pieces each. `type` is the companion: 1 pet, 2 mount, 3 wing, 4 god weapon, 5 sprite, 6 array,
// 7 dragon soul.
#include <string>
#include <vector>

#include "data/static/goods/base_goods_info.h"
#include "data/static/table/columns.h"
#include "data/static/table/template_list.h"

struct FiveEquipTemplateInfo : BaseGoodsInfo {  // categoryId is the companion
  int place = 0;
  std::string descriptionId;
  std::vector<PropertyInfo> propertyList;
  std::string name;
  void fields(auto& io) {
    io.int32(templateId).byte(categoryId).byte(place);
    column::digits(io, iconPath);
    io.text(descriptionId);
    column::properties(io, propertyList);
    io.text(name);
  }
};
class FiveEquipTemplateList : public TemplateList<FiveEquipTemplateInfo, &FiveEquipTemplateInfo::templateId> {};

struct FiveEquipStageTemplateInfo {
  static constexpr auto REPEATED = RepeatedKey::firstCounts;
  int stage = 0, type = 0, place = 0;
  std::vector<PropertyInfo> propertys;
  void fields(auto& io) {
    io.int32(stage).byte(type).byte(place);
    column::properties(io, propertys);
  }
};
class FiveEquipStageTemplateList : public TemplateGrid<FiveEquipStageTemplateInfo, &FiveEquipStageTemplateInfo::type,
                                                       &FiveEquipStageTemplateInfo::stage, &FiveEquipStageTemplateInfo::place> {};

// The bonus of a whole set.
struct FiveEquipSuitTemplateInfo {
  static constexpr auto REPEATED = RepeatedKey::firstCounts;
  int stage = 0, type = 0;
  std::vector<PropertyInfo> propertys;
  void fields(auto& io) {
    io.int32(stage).byte(type);
    column::properties(io, propertys);
  }
};
class FiveEquipSuitTemplateList
    : public TemplateGrid<FiveEquipSuitTemplateInfo, &FiveEquipSuitTemplateInfo::stage, &FiveEquipSuitTemplateInfo::type> {};

namespace allTemplates {
extern Table<FiveEquipTemplateList> fiveEquipTemplateList;
extern Table<FiveEquipStageTemplateList> fiveEquipStageTemplateList;
extern Table<FiveEquipSuitTemplateList> fiveEquipSuitTemplateList;
}  // namespace allTemplates
