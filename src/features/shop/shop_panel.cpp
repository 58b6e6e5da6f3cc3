/*
 * Runs the four tabs of the store over one list view. Opening a tab leads to showTab(), which
 * empties the list and then fills it from the shop table or asks the server for limited offers;
 * those appear once the discount model reports them. Rows are known only by a number, which
 * makeRow() reads according to the open tab, so currentIndex_ must be set before any rows are
 * shown.
 */
#include "features/shop/shop_panel.h"

#include <algorithm>

#include "core/events/player.h"
#include "core/events/shop.h"
#include "core/global_data.h"
#include "core/texts.h"
#include "data/model/goods/shop_info.h"
#include "data/model/hero/self_player_info.h"
#include "engine/base/find.h"
#include "ui/kit/controls/help_button.h"
#include "ui/kit/prices/price_view.h"
#include "ui/kit/windows/tab_group.h"
#include "ui/rules/shop_item_views.h"

namespace {
constexpr int FIXED_TAB_COUNT = 2, STORE_TAB_COUNT = 4;

const std::vector<ShopGoodsTemplateInfo>& fixedOffers(int tab) {
  // Static, because the function returns a reference, which must stay valid when the store or the
  // tab is missing.
  static const std::vector<ShopGoodsTemplateInfo> NONE;
  auto* store = allTemplates::shopTemplateList->getShopList(ShopType::SHOP_STORE);
  auto* page = store ? findNth(store->shopList, tab) : nullptr;
  return page ? page->goods : NONE;
}
}  // namespace

ShopPanel::ShopPanel() : PopUp("ShopPanelII") {
  closeOnMapChange();
  makeFullScreen();
  showArt("moduleImg", globalData.isShenHe() ? "outPic/shopBg2.png" : "outPic/shopBg.png");
  scaleBackground("moduleImg");
  showBalance(*this, "money1", PayType::GOLD);
  showBalance(*this, "money2", PayType::BINGDGOLD);
  showBalance(*this, "money4", PayType::PRESTIGE);
  onTap("rechargeBtn", openRecharge);
  onHelpTap(*this, "info_btn", "100002");

  models::discountGoodsList->addEventListener(GlobalEventType::shop_discount, &ShopPanel::showLimitedOffers, this);
  // Gaining a level can meet the needLevel of offers that were left out before.
  selfInfo().addEventListener(GlobalEventType::playerInfo_level, &ShopPanel::showLimitedOffers, this);
  tabs_ = &put<TabGroup>("tabs", TabGroup::Row);
  tabs_->setData({texts("ShopPanel.text1"), texts("ShopPanel.text2"), texts("ShopPanel.text3"), texts("ShopPanel.text4")},
                 [this](int tab) { showTab(tab); });
}

void ShopPanel::setIndex(int tab) {
  if (tab >= 1 && tab <= STORE_TAB_COUNT) tabs_->setIndex(tab);
}

void ShopPanel::showGoods(int templateId) {
  // Set before a tab is opened, because showFixedOffers() reads it while ordering the list.
  firstTemplateId_ = templateId;
  auto sells = [=](int tab) { return contains(fixedOffers(tab), templateId, &ShopGoodsTemplateInfo::goodsTemplateId); };
  // The loop stops at the last fixed tab without testing it, hence the test afterwards: goods sold
  // on neither tab leave the loop with 2 and fall back to 1.
  int tab = 1;
  while (tab < FIXED_TAB_COUNT && !sells(tab)) ++tab;
  if (!sells(tab)) tab = 1;
  // The tab already open is redrawn directly, so the new order does not depend on the tab group
  // reporting an unchanged number.
  if (tab == currentIndex_) showTab(tab);
  else tabs_->setIndex(tab);
}

void ShopPanel::showTab(int tab) {
  currentIndex_ = tab;
  showBalance(*this, "money3", isLimitedTab() ? PayType::HONOUR : PayType::COPPER);
  // The old rows go first: their numbers mean something else on the new tab, and limited offers
  // arrive only with the server's answer.
  rows_.show({});
  at<ListView>("listView").scrollToPercent(0, 0);
  show("emptyLabel", false);
  if (isLimitedTab()) CommonMessageAdder::sendShopDiscount(LimitedShop::Type{tab});
  else showFixedOffers();
}

void ShopPanel::showFixedOffers() {
  std::vector<int64_t> offerIndices;
  auto& offers = fixedOffers(currentIndex_);
  // Offers for other careers are skipped, but the numbers kept are positions in the unfiltered
  // table, as makeRow() expects.
  for (auto& offer : offers)
    if (isForOwnCareer(offer)) offerIndices.push_back(&offer - offers.data());
  // The partition is stable, so the other offers keep their order: for goods 7, 4, 9 with 9
  // wanted, the indices 0, 1, 2 become 2, 0, 1.
  std::ranges::stable_partition(offerIndices, [&](int64_t index) { return offers[index].goodsTemplateId == firstTemplateId_; });
  show("emptyLabel", offerIndices.empty());
  rows_.show(offerIndices);
}

void ShopPanel::showLimitedOffers() {
  // Both events can arrive while a fixed tab is open, whose rows must then stay.
  if (!isLimitedTab()) return;
  std::vector<int64_t> ids;
  for (auto& offer : models::discountGoodsList->getListByType(currentIndex_))
    if (offer->row.needLevel <= selfInfo().level && isForOwnCareer(offer->row.offer)) ids.push_back(offer->row.id);
  show("emptyLabel", ids.empty());
  rows_.show({});  // clears the list first, because new offers may have the ids of old ones
  rows_.show(ids);
}

Ref<Widget> ShopPanel::makeRow(int64_t id) const {
  if (isLimitedTab()) return make<ShopDiscountItemView>(models::discountGoodsList->getInfo(static_cast<int>(id)));
  return make<ShopSaleItemView>(fixedOffers(currentIndex_)[id]);
}

bool ShopPanel::isLimitedTab() const { return currentIndex_ > FIXED_TAB_COUNT; }
