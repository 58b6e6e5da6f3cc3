/*
 * Turns an owned item into a cell with marks and follows its lock state through an event.
 * setGoodsInfo() passes a new item to showGoods(), which moves the listener to it, clears the old
 * marks, sets the picture and draws the marks that suit its category. A bare template can be shown
 * through setGoodsTempInfo(), which leaves goodsInfo_ as it was. That info must be a
 * GoodsTemplateInfo, because it is cast without a check.
 */
#include "ui/kit/cells/goods_info_grid.h"

#include <algorithm>
#include <utility>

#include "core/events/goods.h"
#include "core/global_manager.h"
#include "core/paths.h"
#include "data/static/goods/category_type.h"
#include "data/static/goods/color_type.h"
#include "data/static/goods/goods_template.h"
#include "data/static/goods/goods_type.h"
#include "ui/kit/effects/cd_effect.h"
#include "ui/kit/palette.h"
#include "ui/tips/tips_manager.h"

using namespace CategoryType;

void GoodsInfoGrid::setGoodsInfo(const Ref<GoodsInfo>& goods, int ownerLevel) {
  ownerLevel_ = ownerLevel;
  // The item that is already shown is not drawn again; just the owner level changes. A closed cell
  // goes on even with nullptr, as this is how it is opened.
  if (goods != goodsInfo_ || isClose_) showGoods(goods);
}

void GoodsInfoGrid::showGoods(const Ref<GoodsInfo>& goods) {
  // setCloseGrid() sets its picture past showPicture(), whose record is empty at that time.
  // Emptying the cell would look like no change there, so the frame is cleared here.
  if (isClose_) pic().frame("");
  isClose_ = false;
  if (goodsInfo_) goodsInfo_->removeEventListener(GlobalEventType::playerInfo_goodsLock, &GoodsInfoGrid::updateLock, this);
  goodsInfo_ = goods;
  clearMarks();
  // goodsInfo_ must be assigned before this, because getPicPath() reads the stage from it.
  setGoodsTempInfo(goods ? goods->getTemplate() : nullptr);
  if (!goods || !goods->getTemplate()) return;
  goods->addEventListener(GlobalEventType::playerInfo_goodsLock, &GoodsInfoGrid::updateLock, this);
  showMarks();
}

void GoodsInfoGrid::showMarks() {
  auto category = goodsInfo_->getCategoryId();
  bool isEquip = IsEquip(category);
  if (isEquip || IsChildEquip(category)) showGlow(ColorType::getColorByQuality(goodsInfo_->getQuality()));
  if (isEquip || IsChildEquip(category) || IsLingShi(category)) setStrengthLevel(goodsInfo_->strengthLevel);
  else setCount(goodsInfo_->count);
  if (isEquip || IsFiveEquip(category)) setQualityEffect(goodsInfo_->getQuality());
  if (IsFiveEquip(category)) showStage(stageLabel_, goodsInfo_->stage);
  // The time limit flag uses the same sprite, so an expired item replaces that flag instead of
  // showing both.
  if (goodsInfo_->outOfDate()) showMark(outDateMask_, "flag/ui_outDateFlag.png", {20, 20}, 0.8f);
  updateLock();
}

void GoodsInfoGrid::clearMarks() {
  showSelectedIcon(false);
  setCount(-1);
  showGlow({0, 0, 0, 0});
  setStrengthLevel(0);
  setQualityEffect(0);
  showStage(stageLabel_, 0);
  showMark(outDateMask_, "", {});
  if (cdEffect_) cdEffect_->dispose();
  if (marks_.lock) pic().tint({});
}

void GoodsInfoGrid::setGoodsTempInfo(const BaseGoodsInfo* info) {
  BaseGrid::setGoodsTempInfo(info);
  bool hasTimeLimit = info && static_cast<const GoodsTemplateInfo*>(info)->vaildDate > 0;
  showMark(outDateMask_, hasTimeLimit ? "flag/ui_limitTimeFlag.png" : "", {20, 20}, 0.8f);
}

std::string GoodsInfoGrid::getPicPath() const {
  int stage = goodsInfo_ ? goodsInfo_->stage : 0;
  auto category = static_cast<const GoodsTemplateInfo*>(getGoodsTempInfo())->categoryId;
  bool hasStagePicture = stage > 0 && (IsLingShi(category) || IsEquip(category));
  if (!hasStagePicture) return BaseGrid::getPicPath();
  constexpr int MAX_EQUIP_PICTURE = 3;
  // Equipment of stage 5 uses "icon3.jpg", while an IsLingShi item of stage 5 uses "icon5.jpg".
  int picture = IsEquip(category) ? std::min(stage, MAX_EQUIP_PICTURE) : stage;
  return paths::getDisplayItemPath(getGoodsTempInfo()->iconPath, "icon" + std::to_string(picture) + ".jpg");
}

void GoodsInfoGrid::setCloseGrid() {
  showGoods(nullptr);
  isClose_ = true;
  pic().frame("baggage/closeGridIcon.jpg");
}

void GoodsInfoGrid::updateLock() {
  bool isLocked = goodsInfo_ && goodsInfo_->getLock();
  if (marks_.lock) pic().tint(isLocked ? ColorType::COLORGRAY_DEEP : Colour{});
}

void GoodsInfoGrid::showGlow(Colour colour) {
  showMark(equipGlow_, colour.a ? "equipGridGlow.png" : "", {});
  if (equipGlow_) equipGlow_->tint(colour);
}

void GoodsInfoGrid::setStrengthLevel(int level) {
  bool isShown = level > 0 && marks_.strengthLevel;
  showText(strengthLabel_, isShown ? "+" + std::to_string(level) : "", {-1, 1}, palette::ivory);
}

void GoodsInfoGrid::updateCDEffect() {
  // Removing the old shade first keeps repeated calls from stacking shades, and clears it once the
  // cooldown is over.
  if (cdEffect_) cdEffect_->dispose();
  if (!goodsInfo_ || !goodsInfo_->getIsInCd()) return;
  auto shade = make<CDEffect>(static_cast<double>(goodsInfo_->getCdTimeMS()), CDEffect::Item);
  cdEffect_ = *shade;
  add(*shade, 2);
}

void GoodsInfoGrid::singleClick() {
  if (hasClickHandler() || !goodsInfo_) return BaseGrid::singleClick();
  globalManager.tipsManager->showGoods(goodsInfo_, GoodsTipType::OTHER_TIP, ownerLevel_);
}
