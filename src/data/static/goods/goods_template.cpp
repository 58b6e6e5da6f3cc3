/*
 * Works out what an item row shows and what it is worth in combat. The combat power is built from
 * equipPropertys(), which joins the row for the category and player level with the item's own
 * values.
 */
#include "data/static/goods/goods_template.h"

#include "core/texts.h"
#include "data/static/goods/color_type.h"
#include "data/static/goods/forge_template.h"
#include "data/static/table/define_table.h"
#include "data/static/world/default_figure.h"

Table<GoodsTemplateList> allTemplates::goodsTemplateList{14, "goods"};

std::string GoodsTemplateInfo::description() const { return toNumber(descriptionId).value_or(0) > 0 ? descriptions(descriptionId) : ""; }

std::string GoodsTemplateInfo::getColorName() const {
  return "[" + std::string(ColorType::getColorStrByQuality(quality)) + "]" + name + "[-]";
}

const GoodsTemplateInfo& GoodsTemplateInfo::figure() const { return shownFigure(*this, *allTemplates::goodsTemplateList); }

int64_t GoodsTemplateInfo::getFightValue(int level) const {
  if (fight < 0) fight = static_cast<int64_t>(combatPowerOf(equipPropertys(level)));
  return fight;
}

std::vector<PropertyInfo> GoodsTemplateInfo::equipPropertys(int level) const {
  auto* row = allTemplates::equipStrengthLevelTemplateList->getTemplate(categoryId, level);
  // Without a row for this category and level, the values in regularPropertyList are not used
  // either.
  if (!row) return {};
  // A copy, so that the shared row stays unchanged. Values are paired by position, not by
  // propertyId: 100 in the row and 20 at the same position in regularPropertyList give 120.
  auto propertys = row->propertys;
  for (size_t i = 0; i < propertys.size(); ++i) propertys[i].propertyValue += propertyAt(regularPropertyList, i);
  return propertys;
}

const std::vector<const GoodsTemplateInfo*>& GoodsTemplateList::getTemplateListByCategoryId(CategoryType::Category categoryId) const {
  // Lets the function return a reference even for a category without items.
  static const std::vector<const GoodsTemplateInfo*> NONE;
  auto* list = findIn(byCategory_, categoryId);
  return list ? *list : NONE;
}
