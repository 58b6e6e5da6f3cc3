/*
 * Fills the guild shop with its discount offers. The constructor listens for the discount event
 * before it requests the guild's offers, so the list stays empty until the first event makes
 * updateView read the offers from the shared model.
 */
#include "features/guild/league_shop_view.h"

#include "core/events/shop.h"
#include "protocol/shop.h"
#include "ui/kit/prices/price_view.h"
#include "ui/kit/text/captions.h"
#include "ui/rules/shop_item_views.h"

static Ref<Widget> makeRow(int64_t id) {
  // A row gets only the offer's id and looks the offer up again in the model.
  return make<ShopDiscountItemView>(models::discountGoodsList->getInfo(static_cast<int>(id)), "LeagueShopItemView");
}

LeagueShopView::LeagueShopView() : View("LeagueShopView"), rows_(at<ListView>("listView"), makeRow) {
  setCaptions(*this, {{"noteLabel", "LeagueShopView.text1"}, {"gongxianCaption", "LeagueShopView.text2"}});
  showBalance(*this, "gongxian", PayType::GONGXIAN);
  models::discountGoodsList->addEventListener(GlobalEventType::shop_discount, &LeagueShopView::updateView, this);
  CommonMessageAdder::sendShopDiscount(LimitedShop::guild);
}

void LeagueShopView::updateView() {
  std::vector<int64_t> ids;
  for (auto& offer : models::discountGoodsList->getListByType(LimitedShop::guild)) ids.push_back(offer->row.id);
  rows_.show({});  // forces new rows: the offers are new objects even if their ids are the same
  rows_.show(ids);
  at<ListView>("listView").scrollToPercent(0, 0);
}
