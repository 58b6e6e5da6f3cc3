#include "features/bag/base_bag_panel.h"

#include <algorithm>

#include "core/events/goods.h"
#include "core/texts.h"
#include "data/model/goods/goods_info_list.h"
#include "data/model/goods/purse.h"
#include "data/model/hero/self_player_info.h"
#include "data/static/goods/category_type.h"
#include "data/static/goods/shop_template.h"
#include "engine/scene/scroll.h"
#include "protocol/shop.h"
#include "ui/kit/cells/goods_info_grid.h"
#include "ui/kit/windows/alert.h"

namespace {
constexpr int CELLS_OF_A_PAGE = 20;
constexpr int USUAL_PAGES = 7, MOST_PAGES = 12;  // USUAL_PAGES are always shown; a larger bag has more

int pageCount() { return std::clamp((selfInfo().baggageMaxCount + CELLS_OF_A_PAGE - 1) / CELLS_OF_A_PAGE, USUAL_PAGES, MOST_PAGES); }
std::string markOf(int page) { return filled("radioBtn%s", page + 1); }
}  // namespace

BaseBagPanel::BaseBagPanel() : View("baseBag") {
  auto& pages = at<PageView>("cellPage");
  pages.pages(pageCount());
  pages.onTurn([this](int page) { setPageIndex(page); });
  onTap("leftBtn", [&pages] { pages.prev(); });
  onTap("rightBtn", [&pages] { pages.next(); });
  addCells();
  addPageMarks();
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
  for (size_t i = 0; i < CELLS_OF_A_PAGE; ++i) {
    auto cell = make<GoodsInfoGrid>();
    cell->name(filled("cell%s", i + 1));
    cell->position(emptyPage->at<Widget>(filled("bagCell%s", i + 1)).position());
    cell->setClickHandler([this, i] { tapped(i); });
    cell->setDoubleClickHandler([this, i] { tappedTwice(i); });
    pages.addShared(*cell);
    cells_.push_back(cell.get());
  }
}

void BaseBagPanel::addPageMarks() {
  constexpr float STEP = 26;
  auto& row = at<Widget>("radioBtnList");
  float first = (row.size().w - STEP * static_cast<float>(pageCount() - 1)) / 2;
  for (int page = 0; page < MOST_PAGES; ++page) {
    at<Widget>(markOf(page)).x(first + STEP * static_cast<float>(page));
    show(markOf(page), page < pageCount());
  }
}

void BaseBagPanel::setPageIndex(int page) {
  at<CheckBox>(markOf(currentPage_)).selected(false);
  currentPage_ = page;
  at<CheckBox>(markOf(currentPage_)).selected(true);
  updateCells();
}

void BaseBagPanel::updateCells() {
  for (size_t i = 0; i < cells_.size(); ++i) {
    auto& cell = *cells_[i];
    int place = placeOf(i);
    if (place - GoodsInfoList::BAG >= selfInfo().baggageMaxCount) cell.setCloseGrid();
    else cell.setGoodsInfo(models::goodsInfoList->getGoodsByPlace(place));
    cell.showSelectedIcon(place == selectPlace_ && cell.getGoodsInfo());
    cell.updateCDEffect();
  }
}

void BaseBagPanel::tapped(size_t cell) {
  if (cells_[cell]->getClose()) return offerExpansion();
  if (!cells_[cell]->getGoodsInfo()) return;
  selectPlace_ = placeOf(cell);
  updateCells();
  bus().dispatch(GlobalEventType::playerInfo_gridClick, selectPlace_);
}

void BaseBagPanel::tappedTwice(size_t cell) {
  if (cells_[cell]->getGoodsInfo()) bus().dispatch(GlobalEventType::playerInfo_gridDoubleClick, placeOf(cell));
}

// Offers a bag expansion. It is used as soon as it is bought, so it needs no free position in the bag.
void BaseBagPanel::offerExpansion() {
  auto* offer = allTemplates::shopTemplateList->getTemplateByGoodsTemplateId(ShopType::SHOP_FORGE, CategoryType::BAG_EXPANSION);
  if (!offer) return;
  auto buy = [offer] {
    if (purse::check({PayType::GOLD, offer->price})) CommonMessageAdder::goodsBuy(offer->shopId, 1, true);
  };
  Alert::ask(
      *this,
      {.text = texts("BaseBagPanel.text1", offer->price), .noAlertKey = NoAlertUtils::EXPAND_BAG, .price = offer->priceOf(), .onOk = buy});
}

int BaseBagPanel::placeOf(size_t cell) const { return GoodsInfoList::BAG + currentPage_ * CELLS_OF_A_PAGE + static_cast<int>(cell); }
