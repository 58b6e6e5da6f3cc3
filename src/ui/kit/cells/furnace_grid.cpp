/*
 * Keeps a text with the owned and needed amounts below an item cell. The bag event,
 * setNeedCounts() and showNeed() all lead to updateCount(), which reads the item from the cell and
 * the need from needCount_.
 */
#include "ui/kit/cells/furnace_grid.h"

#include "core/events/goods.h"
#include "data/model/goods/goods_info_list.h"
#include "data/static/goods/goods_template.h"
#include "engine/base/text.h"
#include "ui/kit/palette.h"

FurnaceGrid::FurnaceGrid() {
  label_->name("needLabel");
  label_->anchor(0.5f, 1);
  label_->y(-SIZE / 2 - 4);
  add(*label_);
  models::goodsInfoList->addEventListener(GlobalEventType::playerInfo_goodsUpdate, &FurnaceGrid::updateCount, this);
}

void FurnaceGrid::setNeedCounts(int need) {
  needCount_ = need;
  updateCount();
}

void FurnaceGrid::showNeed(int templateId, int need) {
  setGoodsTempInfo(allTemplates::goodsTemplateList->getTemplate(templateId));
  setNeedCounts(need);
}

void FurnaceGrid::clear() {
  // This call returns early if the cell holds no GoodsInfo, so an item set by showNeed() is
  // removed by the next one.
  setGoodsInfo(nullptr);
  setGoodsTempInfo(nullptr);
  setNeedCounts(-1);
}

void FurnaceGrid::updateCount() {
  auto* goods = getGoodsTempInfo();
  if (!goods || needCount_ < 0) return label_->text("");
  int64_t ownedCount = models::goodsInfoList->getGoodsCount(goods->templateId);
  label_->text(formatText("%s/%s", ownedCount, needCount_));
  label_->tint(ownedCount < needCount_ ? palette::brightVermilion : palette::ivory);
  setGray(ownedCount < needCount_);
}
