/*
 * Draws a square icon cell and the marks laid over it. setGoodsTempInfo() stores the info, asks
 * the virtual getPicPath() for a path and hands it to showPicture(), so a subclass can change the
 * picture without touching the loading. Marks go through showMark() and showText(), which create a
 * node on first use and afterwards update it. Taps arrive in onTapped(), which calls singleClick()
 * at once or leaves the decision to the double click manager. The info is a raw pointer, so it has
 * to live as long as the cell refers to it.
 */
#include "ui/kit/cells/base_grid.h"

#include <algorithm>

#include "core/global_manager.h"
#include "core/paths.h"
#include "core/sounds.h"
#include "core/texts.h"
#include "data/model/goods/goods_info_list.h"
#include "data/static/goods/goods_template.h"
#include "data/static/goods/goods_type.h"
#include "ui/kit/controls/double_click_manager.h"
#include "ui/kit/effects/effect_on.h"
#include "ui/kit/figures/source_cache_manager.h"
#include "ui/kit/palette.h"
#include "ui/tips/tips_manager.h"

namespace {
constexpr float MARK_DISTANCE = BaseGrid::SIZE / 2 - 4;  // from the centre
constexpr int MARKS_Z = 3;                               // above the icon and its effects
}  // namespace

// Below 3 there is no effect, and above 6 the last entry is used: quality 4 reads index 1 and
// gives 13, quality 9 reads index 3 and gives 14.
static int qualityEffectId(int quality) {
  constexpr int MIN_QUALITY = 3, MAX_QUALITY = 6, EFFECT_IDS[] = {12, 13, 15, 14};
  return quality < MIN_QUALITY ? 0 : EFFECT_IDS[std::min(quality, MAX_QUALITY) - MIN_QUALITY];
}

BaseGrid::BaseGrid() : pic_(make<ImageView>()) {
  anchor(0.5f, 0.5f);
  size(SIZE, SIZE);
  pic_->size(SIZE, SIZE);
  add(*pic_);
  touchable(true);
  onTap([this] { onTapped(); });
}

void BaseGrid::onTapped() {
  sounds::playSound(sounds::BTN);
  if (!doubleClickHandler_) return singleClick();
  globalManager.doubleClickManager->addClick(*this, [this] { singleClick(); }, doubleClickHandler_);
}

void BaseGrid::singleClick() {
  if (clickHandler_) return clickHandler_();
  auto* goods = info_ ? allTemplates::goodsTemplateList->getTemplate(info_->templateId) : nullptr;
  if (goods && goods == info_) globalManager.tipsManager->showGoodsTemplate(*goods);  // not for skills, which have no such tooltip
}

void BaseGrid::setGoodsTempInfo(const BaseGoodsInfo* info) {
  info_ = info;
  showPicture(info ? getPicPath() : "");
  // Only emptying the cell resets the count. A new item keeps the old text until the caller sets
  // another count.
  if (!info) setCount(-1);
}

std::string BaseGrid::getPicPath() const { return paths::getDisplayItemPath(info_->iconPath, GoodsIconPathType::GOODS_ICON); }

void BaseGrid::showPicture(std::string_view path) {
  if (path == picPathRecord_) return;
  picPathRecord_ = path;
  globalManager.sourceCacheManager->setImage(*pic_, path);
}

void BaseGrid::setCount(int64_t count, Colour colour) {
  if (count == 1 || count == -1) return showText(countLabel_, "", {1, -1}, colour);
  showText(countLabel_, amountText(count, 0), {1, -1}, colour);
}

void BaseGrid::setNeedCount(int need) {
  if (!info_) return;
  if (need == -1) return setCount(-1);
  int64_t owned = models::goodsInfoList->getGoodsCount(info_->templateId);
  showText(countLabel_, std::to_string(owned) + "/" + std::to_string(need), {1, -1},
           owned >= need ? palette::ivory : palette::brightVermilion);
}

void BaseGrid::showSelectedIcon(bool shown) {
  if (!selectBoard_ && !shown) return;
  if (!selectBoard_) {
    selectBoard_ = make<ImageView>();
    selectBoard_->frame("board/ui_board7.png");
    selectBoard_->tint(palette::vermilion);  // its original gold is hard to see around a golden item
    selectBoard_->slice({30, 24, 1, 1});
    selectBoard_->size(SIZE + 14, SIZE + 14);
    add(*selectBoard_, MARKS_Z);
  }
  selectBoard_->enabled(shown);
}

void BaseGrid::setUpIcon(bool shown) {
  showMark(upIcon_, shown ? "arrow/ui_arrow6.png" : "", {MARK_DISTANCE - 12, 12 - MARK_DISTANCE}, 0.7f);
}

void BaseGrid::setQualityEffect(int quality) {
  constexpr float EFFECT_SCALE = 3.3f;
  // The old effect has to go first, or both would play over each other.
  if (effect_) effect_->dispose();
  effect_ = playEffectOn(*this, qualityEffectId(quality), 1);
  if (effect_) effect_->scale(EFFECT_SCALE);
}

void BaseGrid::showMark(Ref<Sprite>& mark, std::string_view frame, Point at, float scale) {
  if (!mark && frame.empty()) return;
  if (!mark) {
    mark = make<Sprite>();
    mark->position(at);
    mark->scale(scale);
    add(*mark, MARKS_Z);
  }
  mark->frame(frame);
}

void BaseGrid::showText(Ref<Label>& label, std::string_view text, Point corner, Colour colour) {
  if (!label && text.empty()) return;
  if (!label) {
    label = make<RimLabel>();
    label->fontSize(18);  // slightly too large, as most cells are scaled down
    label->anchor((corner.x + 1) / 2, (corner.y + 1) / 2);
    // Corner (1, -1) gives the position (32, -32) and the anchor (1, 0), so a longer text grows
    // towards the inside of the cell.
    label->position(corner * MARK_DISTANCE);
    add(*label, MARKS_Z);
  }
  label->tint(colour);
  label->text(text);
}

void BaseGrid::showStage(Ref<Label>& label, int stage) {
  constexpr float STAGE_HEIGHT = 18;
  showText(label, stageText(stage), {0, 1}, palette::ivory);
  // A stage above 0 shrinks the icon from 72 to 54 and lowers its centre by 9. Its lower edge
  // stays at -36, and the 18 points above it are free for the text. Stage 0 restores the full
  // size.
  float textHeight = stage > 0 ? STAGE_HEIGHT : 0;
  pic_->size(SIZE - textHeight, SIZE - textHeight);
  pic_->y(-textHeight / 2);
  if (label) label->y(SIZE / 2 + 3);
}
