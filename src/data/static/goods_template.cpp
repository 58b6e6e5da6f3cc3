/*
 * Turns the columns of a goods row into the texts and the figure that are shown, and hands out the
 * goods of a category.
 */
#include "data/static/goods_template.h"

#include "core/texts.h"
#include "data/static/all_templates.h"
#include "data/static/color_type.h"
#include "data/static/default_figure.h"

std::string GoodsTemplateInfo::description() const { return toNumber(descriptionId).value_or(0) > 0 ? descriptions(descriptionId) : ""; }

std::string GoodsTemplateInfo::getColorName() const {
  return "[" + std::string(ColorType::getColorStrByQuality(quality)) + "]" + name + "[-]";
}

std::string GoodsTemplateInfo::getQulityName() const {
  // Quality 0 takes text1 and quality 6 takes text7; outside this range the name is empty.
  return quality >= 0 && quality <= 6 ? texts("GoodsTemplateInfo.text" + std::to_string(quality + 1)) : "";
}

const GoodsTemplateInfo& GoodsTemplateInfo::figure() const { return shownFigure(*this, *allTemplates.goodsTemplateList); }

const std::vector<const GoodsTemplateInfo*>& GoodsTemplateList::getTemplateListByCategoryId(int categoryId) const {
  // Static, because the function returns a reference, which must stay valid after the call.
  static const std::vector<const GoodsTemplateInfo*> NONE;
  auto at = byCategory_.find(categoryId);
  return at == byCategory_.end() ? NONE : at->second;
}
