/*
 * Clears the node and builds its content from the row of the given title, as a label, a picture or
 * an effect according to the resource type of the row. The last id is kept, so a repeated call
 * with the same id returns before anything is rebuilt.
 */
#include "ui/kit/people/title_item_view.h"

#include <utility>

#include "core/global_manager.h"
#include "core/paths.h"
#include "core/split.h"
#include "data/static/goods/color_type.h"
#include "data/static/hero/title_template.h"
#include "engine/scene/label.h"
#include "engine/scene/sprite.h"
#include "ui/kit/effects/effect_creator.h"
#include "ui/kit/figures/source_cache_manager.h"
#include "ui/kit/palette.h"

void TitleItemView::setTitleId(int id) {
  if (titleId_ == id) return;
  titleId_ = id;
  while (!children().empty()) children().back()->dispose();
  // The id is stored and the old content disposed of before this lookup, so an unknown id leaves
  // the node empty.
  auto* row = allTemplates::titleTemplateList->getTemplate(id);
  if (!row) return;
  if (row->resouceType == TitleTemplateInfo::text) {
    auto label = make<RimLabel>();
    label->anchor(0.5f, 0.5f);
    label->fontSize(22);
    label->tint(palette::readable(ColorType::getColorByQuality(row->quality), palette::ivory));
    label->text(row->name);
    add(*label);
  } else if (row->resouceType == TitleTemplateInfo::picture) {
    auto image = make<Sprite>();
    globalManager.sourceCacheManager->setImage(*image, paths::getTitleImgPath(row->picPath));
    // For any other type the picture path is read as the number of an effect; text that is not a
    // number counts as 0.
    add(*image);
  } else if (auto effect = globalManager.effectCreator->create(static_cast<int>(toNumber(row->picPath).value_or(0)), Effect::AtEnd::Stay)) {
    add(*effect);
    effect->move(0, 0);
    effect->play();
  }
}
