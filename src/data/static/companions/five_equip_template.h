/*
 * Describes the rows of five equipment tables and the lists that find them by key. A piece is
 * found by its template id; its companion and place then lead to its stage row, while strength and
 * set bonuses depend on the companion and a level or stage. In every row, fields() passes the
 * members to io one after another, so the order and widths of these calls are the layout of the
 * data and must change together with it.
 */
#pragma once
// Equipment of companions, four pieces each.
#include <string>
#include <vector>

#include "data/static/goods/base_goods_info.h"
#include "data/static/table/columns.h"
#include "data/static/table/template_list.h"
#include "protocol/companion_kind.h"

// templateId and iconPath are inherited from BaseGoodsInfo, so fields() fills members of both
// structs.
struct FiveEquipTemplateInfo : BaseGoodsInfo {
  CompanionKind::Kind categoryId{};  // of the companion that wears this piece
  int place = 0;
  std::string descriptionId;
  std::vector<PropertyInfo> propertyList;
  std::string name;
  void fields(auto& io) {
    io.int32(templateId).byte(categoryId).byte(place);
    // The column holds a number, but iconPath keeps it as text.
    column::numberAsText(io, iconPath);
    io.text(descriptionId);
    column::properties(io, propertyList);
    io.text(name);
  }
  CompanionKind::Kind companion() const { return categoryId; }
};
class FiveEquipTemplateList : public TemplateList<FiveEquipTemplateInfo, &FiveEquipTemplateInfo::templateId> {};

struct FiveEquipStageTemplateInfo {
  // Where several rows have the same type, stage and place, the first one counts.
  static constexpr auto ON_DUPLICATE_KEY = DuplicateKey::useFirst;
  int stage = 0;
  CompanionKind::Kind type{};
  int place = 0;
  std::vector<PropertyInfo> propertys;
  void fields(auto& io) {
    io.int32(stage).byte(type).byte(place);
    column::properties(io, propertys);
  }
};
// The keys are type, stage and place, in this order, and a lookup has to pass them in the same
// order.
class FiveEquipStageTemplateList : public TemplateGrid<FiveEquipStageTemplateInfo, &FiveEquipStageTemplateInfo::type,
                                                       &FiveEquipStageTemplateInfo::stage, &FiveEquipStageTemplateInfo::place> {};

// The bonus for wearing a whole set.
struct FiveEquipSuitTemplateInfo {
  static constexpr auto ON_DUPLICATE_KEY = DuplicateKey::useFirst;
  int stage = 0;
  CompanionKind::Kind type{};
  std::vector<PropertyInfo> propertys;
  void fields(auto& io) {
    io.int32(stage).byte(type);
    column::properties(io, propertys);
  }
};
// Here the stage comes before the type, whereas the stage and strength grids start with the type.
class FiveEquipSuitTemplateList
    : public TemplateGrid<FiveEquipSuitTemplateInfo, &FiveEquipSuitTemplateInfo::stage, &FiveEquipSuitTemplateInfo::type> {};

struct FiveEquipStrengthTemplateInfo {
  static constexpr auto ON_DUPLICATE_KEY = DuplicateKey::useFirst;
  int level = 0;
  CompanionKind::Kind type{};
  std::vector<PropertyInfo> propertys;
  void fields(auto& io) {
    io.int32(level).byte(type);
    column::properties(io, propertys);
  }
};
// Strength has no place in its key, so the four pieces of a companion share one row per level.
class FiveEquipStrengthTemplateList
    : public TemplateGrid<FiveEquipStrengthTemplateInfo, &FiveEquipStrengthTemplateInfo::type, &FiveEquipStrengthTemplateInfo::level> {};

// A level to which the smithy of the player's home can strengthen a piece of equipment.
struct TieJiangTemplateInfo {
  static constexpr auto ON_DUPLICATE_KEY = DuplicateKey::useFirst;
  int level = 0, needCopper = 0, needGoodsId = 0, needCount = 0;
  int totalLuckValue = 0;
  int fightPercent = 0;  // percentage by which the properties of the piece rise
  void fields(auto& io) { io.int32(level).int32(needCopper).int32(needGoodsId).int32(needCount).int16(totalLuckValue).int16(fightPercent); }
};
class TieJiangTemplateList : public TemplateList<TieJiangTemplateInfo, &TieJiangTemplateInfo::level> {
 public:
  // The number of rows equals the top level only while the table has one row per level, starting
  // at 1 and without gaps: rows 1, 2 and 3 give 3.
  int getMaxLevel() const { return static_cast<int>(getTemplates().size()); }
};

namespace allTemplates {
extern Table<FiveEquipStrengthTemplateList> fiveEquipStrengthTemplateList;
extern Table<TieJiangTemplateList> tieJiangTemplateList;
extern Table<FiveEquipTemplateList> fiveEquipTemplateList;
extern Table<FiveEquipStageTemplateList> fiveEquipStageTemplateList;
extern Table<FiveEquipSuitTemplateList> fiveEquipSuitTemplateList;
}  // namespace allTemplates
