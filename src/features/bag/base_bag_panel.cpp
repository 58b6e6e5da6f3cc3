/*
 * Shows the bag as pages of twenty cells that are reused for each page. Turning a page changes
 * currentPage_, and updateCells() then fills the same cells from the slots of that page. Slots,
 * not cells, identify items, so slotOfCell() stands between a tap and the data. Updates of the
 * goods or their cooldowns also lead to updateCells(), which reads everything afresh.
 */
#include "features/bag/base_bag_panel.h"

#include <algorithm>

#include "core/events/goods.h"
#include "core/texts.h"
#include "data/model/goods/goods_info_list.h"
#include "data/model/goods/purse.h"
#include "data/model/hero/self_player_info.h"
#include "data/static/goods/category_type.h"
#include "data/static/goods/shop_template.h"
#include "engine/base/divide.h"
#include "engine/scene/scroll.h"
#include "protocol/shop.h"
#include "ui/kit/cells/goods_info_grid.h"
#include "ui/kit/windows/alert.h"

namespace {
constexpr int CELLS_PER_PAGE = 20;
constexpr int MIN_PAGE_COUNT = 7, MAX_PAGE_COUNT = 12;  // a smaller bag also has MIN_PAGE_COUNT pages

// Rounds up, then limits the result: 145 slots need 8 pages, 100 slots would need 5 but get 7, and
// 300 slots would need 15 but get 12.
int pageCount() { return std::clamp(divideUp(selfInfo().baggageMaxCount, CELLS_PER_PAGE), MIN_PAGE_COUNT, MAX_PAGE_COUNT); }
// Pages are counted from 0 in the code, but from 1 in the layout's names.
std::string pageMarkName(int page) { return formatText("radioBtn%s", page + 1); }
}  // namespace

BaseBagPanel::BaseBagPanel() : View("baseBag") {
  auto& pages = at<PageView>("cellPage");
  pages.pages(pageCount());
  pages.onTurn([this](int page) { setPageIndex(page); });
  onTap("leftBtn", [&pages] { pages.prev(); });
  onTap("rightBtn", [&pages] { pages.next(); });
  addCells();
  addPageMarks();
  // Needs the cells and page marks to be in place, because it selects a mark and fills the cells.
  setPageIndex(0);

  auto& bag = *models::goodsInfoList;
  bag.addEventListener(GlobalEventType::playerInfo_goodsUpdate, &BaseBagPanel::updateCells, this);
  bag.addEventListener(GlobalEventType::playerInfo_goodsCDUpdate, &BaseBagPanel::updateCells, this);
}

// A swipe only moves empty frames. The cells are always on the page that is shown.
void BaseBagPanel::addCells() {
  auto& pages = at<PageView>("cellPage");
  auto emptyPage = make<View>("bagPage");
  pages.background(*emptyPage);
  for (size_t i = 0; i < CELLS_PER_PAGE; ++i) {
    auto cell = make<GoodsInfoGrid>();
    cell->name(formatText("cell%s", i + 1));
    // The positions come from the empty page, so the shared cells lie exactly over its frames.
    cell->position(emptyPage->at<Widget>(formatText("bagCell%s", i + 1)).position());
    cell->setClickHandler([this, i] { onTapCell(i); });
    cell->setDoubleClickHandler([this, i] { onDoubleTapCell(i); });
    pages.addShared(*cell);
    // cells_ holds plain pointers and does not own the cells; they have to stay in the page view
    // as long as this view uses them.
    cells_.push_back(cell.get());
  }
}

void BaseBagPanel::addPageMarks() {
  constexpr float PAGE_MARK_DISTANCE = 26;
  auto& row = at<Widget>("radioBtnList");
  // Centres the visible marks. For a row 300 wide and 7 pages, the first is at (300 - 26 * 6) / 2
  // = 72 and the last at 228.
  float first = (row.size().w - PAGE_MARK_DISTANCE * static_cast<float>(pageCount() - 1)) / 2;
  // Runs over all marks of the layout, so that those beyond the page count are hidden.
  for (int page = 0; page < MAX_PAGE_COUNT; ++page) {
    at<Widget>(pageMarkName(page)).x(first + PAGE_MARK_DISTANCE * static_cast<float>(page));
    show(pageMarkName(page), page < pageCount());
  }
}

void BaseBagPanel::setPageIndex(int page) {
  // Clears the old mark before currentPage_ changes. At the first call both pages are 0, and the
  // mark ends up selected.
  at<CheckBox>(pageMarkName(currentPage_)).selected(false);
  currentPage_ = page;
  at<CheckBox>(pageMarkName(currentPage_)).selected(true);
  updateCells();
}

void BaseBagPanel::updateCells() {
  for (size_t i = 0; i < cells_.size(); ++i) {
    auto& cell = *cells_[i];
    int slot = slotOfCell(i);
    // Slots are compared by their distance from the start of the bag. With 44 slots, distance 43
    // is the last usable one and 44 is locked.
    if (slot - GoodsInfoList::BAG >= selfInfo().baggageMaxCount) cell.setCloseGrid();
    else cell.setGoodsInfo(models::goodsInfoList->getGoodsByPlace(slot));
    // The selection belongs to a slot, so it disappears on other pages and returns with its own
    // page. An emptied slot shows no selection.
    cell.showSelectedIcon(slot == selectPlace_ && cell.getGoodsInfo());
    cell.updateCDEffect();
  }
}

void BaseBagPanel::onTapCell(size_t cell) {
  // A locked cell is tested first, because it leads to an offer, while an empty open cell does
  // nothing.
  if (cells_[cell]->getClose()) return offerExpansion();
  if (!cells_[cell]->getGoodsInfo()) return;
  selectPlace_ = slotOfCell(cell);
  // The new selection is drawn before the event lets other parts react to it.
  updateCells();
  bus().dispatch(GlobalEventType::playerInfo_gridClick, selectPlace_);
}

void BaseBagPanel::onDoubleTapCell(size_t cell) {
  if (cells_[cell]->getGoodsInfo()) bus().dispatch(GlobalEventType::playerInfo_gridDoubleClick, slotOfCell(cell));
}

// Offers a bag expansion. It is used as soon as it is bought, so it needs no free position in the bag.
void BaseBagPanel::offerExpansion() {
  auto* offer = allTemplates::shopTemplateList->getTemplateByGoodsTemplateId(ShopType::SHOP_FORGE, CategoryType::BAG_EXPANSION);
  if (!offer) return;
  auto buy = [offer] {
    // The purse is checked when the player agrees, not when the question appears, since the
    // balance can change in between.
    if (purse::check({PayType::GOLD, offer->price})) CommonMessageAdder::goodsBuy(offer->shopId, 1, true);
  };
  Alert::ask(*this, {.text = texts("BaseBagPanel.text1", offer->price),
                     .noAlertKey = NoAlertUtils::EXPAND_BAG,
                     .price = offer->totalPrice(),
                     .onOk = buy});
}

// The third page has index 2, so its cell 4 stands for slot BAG + 2 * 20 + 4 = BAG + 44.
int BaseBagPanel::slotOfCell(size_t cell) const { return GoodsInfoList::BAG + currentPage_ * CELLS_PER_PAGE + static_cast<int>(cell); }
