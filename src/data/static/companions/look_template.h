#pragma once
// Special appearances of companions, and the star levels of these appearances and of the trails that players leave (footprints).
#include <vector>

#include "core/triggers.h"
#include "data/static/table/columns.h"
#include "data/static/table/template_list.h"
#include "protocol/companion_kind.h"

struct HuaXingTemplateInfo {
  static constexpr auto ON_DUPLICATE_KEY = DuplicateKey::useFirst;
  int id = 0;  // the row with this id in the companion's stage table has the name and the figure
  CompanionKind::Kind type{};
  int fight = 0;
  std::vector<GoodsEntry> itemList;    // items that unlock the appearance
  std::vector<PropertyInfo> atrrList;  // properties before the first star
  int offX = 0, offY = 0;
  std::vector<TriggerInfo> deploy;  // opens the window where the player can get the appearance

  void fields(auto& io) {
    io.int16(id).byte(type).int32(fight);
    column::goodsCounts(io, itemList);
    column::properties(io, atrrList);
    io.int16(offX).int16(offY).template list<int32_t>(deploy);
  }
};
class HuaXingTemplateList : public TemplateGrid<HuaXingTemplateInfo, &HuaXingTemplateInfo::type, &HuaXingTemplateInfo::id> {
 public:
  std::vector<const HuaXingTemplateInfo*> ofKind(CompanionKind::Kind kind) const;  // in the order of the file
};

struct HuaXingStarTemplateInfo {
  static constexpr auto ON_DUPLICATE_KEY = DuplicateKey::useFirst;
  static constexpr int FOOTPRINT = 11;  // a `type` in addition to those of CompanionKind
  static constexpr int MAX_LOOK_STARS = 3;
  int templateId = 0, type = 0, level = 0;
  int fightValue = 0;
  std::vector<PropertyInfo> attrList;
  std::vector<GoodsEntry> amountList;  // items that this star costs
  std::string suitList;                // unused

  void fields(auto& io) {
    io.int32(templateId).int16(type).int16(level).int32(fightValue);
    column::properties(io, attrList);
    column::goodsCounts(io, amountList);
    column::numberText(io, suitList, "|,");
  }
};
class HuaXingStarTemplateList : public TemplateGrid<HuaXingStarTemplateInfo, &HuaXingStarTemplateInfo::type,
                                                    &HuaXingStarTemplateInfo::templateId, &HuaXingStarTemplateInfo::level> {};

namespace allTemplates {
extern Table<HuaXingTemplateList> huaxingTemplateList;
extern Table<HuaXingStarTemplateList> huaXingStarTemplateList;
}  // namespace allTemplates
