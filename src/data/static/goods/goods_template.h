#pragma once
#include <array>
#include <map>
#include <string>
#include <vector>

#include "core/career.h"
#include "core/triggers.h"
#include "data/static/goods/base_goods_info.h"
#include "data/static/goods/category_type.h"
#include "data/static/table/columns.h"
#include "data/static/table/template_list.h"
#include "protocol/companion_kind.h"

// A type of item. An item that the player owns is a GoodsInfo.
struct GoodsTemplateInfo : BaseGoodsInfo {  // picPath is the picture of a figure that wears the item
  CategoryType::Category categoryId{};
  std::string name;
  std::string descriptionId;
  int quality = 0;                 // 0 to 6
  int needLevel = 0, needSex = 0;  // 0 = any
  BaseCareer needCareer{};
  int maxCount = 0;
  int sellPrice = 0;  // 0 = cannot be sold
  int sellType = 0;
  int suitId = 0, bindType = 0;
  int coolDown = 0;  // cooldown in milliseconds, shared by all items of the category
  bool canUse = false, canStrengthen = false, canRebuild = false, canUpLevel = false, canSell = false, canFusion = false;
  std::vector<PropertyInfo> freePropertyList, regularPropertyList;
  std::array<int, 8> property{};      // their meaning depends on the category; see below
  std::vector<TriggerInfo> triggers;  // actions that run when the player uses the item; with canUse, the server is asked instead
  int effectId = 0;
  bool canBatch = false;
  int vaildDate = 0;  // how long a new item lasts: values up to 99 are days, higher ones seconds; 0 = for ever
  std::string defaultFigure;
  mutable int64_t fight = -1;  // cache of getFightValue(); -1 = not computed yet

  void fields(auto& io) {
    io.int32(categoryId).int32(templateId).text(name);
    column::numberAsText(io, picPath);
    column::numberAsText(io, iconPath);
    io.text(descriptionId).int32(quality).int32(needLevel).int32(needSex).int32(needCareer).int32(maxCount);
    io.int32(sellPrice).int32(sellType).int32(suitId).int32(bindType).int32(coolDown);
    io.boolean(canUse).boolean(canStrengthen).boolean(canRebuild).boolean(canUpLevel).boolean(canSell).boolean(canFusion);
    column::properties(io, freePropertyList);
    column::properties(io, regularPropertyList);
    for (int& value : property) io.int32(value);
    io.template list<int32_t>(triggers);
    io.int32(effectId).boolean(canBatch).int32(vaildDate).text(defaultFigure);
  }

  // What the numbers in `property` mean, each for certain categories.
  int usedAmount() const { return property[0]; }    // health, currency, experience, wish points or bag slots that using the item brings
  int openingPrice() const { return property[0]; }  // gold that opening a paid box costs
  GoodsEntry paidBoxContent() const { return {property[1], property[2]}; }
  int titleId() const { return property[0]; }
  int skillBookGrade() const { return property[0]; }
  bool canAdvance(int stage) const { return property[0] <= stage && stage <= property[1]; }  // a companion at this stage
  int companionPieceId() const { return property[0]; }                                       // a row of fiveEquipTemplateList
  CompanionKind::Kind companionOfPiece() const { return CompanionKind::Kind{property[1]}; }
  int stageOfPiece() const { return property[2]; }
  int worth() const { return property[7]; }  // in gold, as the screens state it

  std::string description() const;
  std::string getColorName() const;         // name in the colour of its quality, as rich text
  const GoodsTemplateInfo& figure() const;  // row whose picPath is shown: this row, or a substitute while picture packs are missing
  // Combat power of a piece of equipment that is not forged. It is computed only once, for the player level of the first call.
  int64_t getFightValue(int level) const;
  std::vector<PropertyInfo> equipPropertys(int level) const;  // what wearing the piece adds at this player level
};

class GoodsTemplateList : public TemplateList<GoodsTemplateInfo, &GoodsTemplateInfo::templateId> {
 public:
  const std::vector<const GoodsTemplateInfo*>& getTemplateListByCategoryId(CategoryType::Category categoryId) const;

 private:
  int64_t beginTable(ByteReader& block) override {
    byCategory_.clear();
    return TemplateList::beginTable(block);
  }
  void indexRow(const GoodsTemplateInfo& goods) override { byCategory_[goods.categoryId].push_back(&goods); }
  std::map<CategoryType::Category, std::vector<const GoodsTemplateInfo*>> byCategory_;
};

namespace allTemplates {
extern Table<GoodsTemplateList> goodsTemplateList;
}
