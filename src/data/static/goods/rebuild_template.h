#pragma once
// What it costs to rebuild a piece of equipment or to upgrade it into another. The file of all tables has no block for either: they stay
// empty.
#include <optional>
#include <vector>

#include "data/static/goods/color_type.h"
#include "data/static/table/columns.h"
#include "data/static/table/template_list.h"

struct FurnaceRebuildCostTemplateInfo {
  static constexpr auto REPEATED = RepeatedKey::firstCounts;
  int quality = 0;
  int needGoodsTemplateId = 0, needGoodsCount = 0;
  int needCopper = 0;
  void fields(auto& io) { io.int32(quality).int32(needGoodsTemplateId).byte(needGoodsCount).int32(needCopper); }
};
class FurnaceRebuildCostTemplateList : public TemplateList<FurnaceRebuildCostTemplateInfo, &FurnaceRebuildCostTemplateInfo::quality> {
 public:
  static Colour getStarColor(int stars = 0);
  static std::optional<int> getOfficialPropertyId(int category);  // the main property of such equipment
};

struct FurnaceUpgradeTemplateInfo {
  static constexpr auto REPEATED = RepeatedKey::firstCounts;
  int goodsTemplateId = 0;
  std::vector<GoodsEntry> starNeedGoods, levelNeedGoods;
  int targetGoodsTemplateId = 0;  // what it becomes
  std::vector<PropertyInfo> propertys;
  int needCopper = 0;
  void fields(auto& io) {
    io.int32(goodsTemplateId);
    column::goods(io, starNeedGoods);
    column::goods(io, levelNeedGoods);
    io.int32(targetGoodsTemplateId);
    column::properties(io, propertys);
    io.int32(needCopper);
  }
};
class FurnaceUpgradeTemplateList : public TemplateList<FurnaceUpgradeTemplateInfo, &FurnaceUpgradeTemplateInfo::goodsTemplateId> {};

namespace allTemplates {
extern const FurnaceRebuildCostTemplateList furnaceRebuildCostTemplateList;
extern const FurnaceUpgradeTemplateList furnaceUpgradeTemplateList;
}  // namespace allTemplates
