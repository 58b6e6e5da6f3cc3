/*
 * Puts together the bag window and decides what a tap on an item does. The cells do not call this
 * panel directly: BaseBagPanel dispatches events with a slot number, and the handlers here look up
 * the item in models::goodsInfoList. While the bag is being sorted, both handlers answer with a
 * notice, because the slots may be about to change.
 */
#include "features/bag/baggage_panel.h"

#include "core/events/goods.h"
#include "core/events/modules.h"
#include "core/global_manager.h"
#include "core/modules.h"
#include "core/notice.h"
#include "core/texts.h"
#include "core/words.h"
#include "data/model/goods/goods_info_list.h"
#include "data/static/goods/category_type.h"
#include "data/static/goods/goods_template.h"
#include "features/bag/base_bag_panel.h"
#include "features/bag/base_money_panel.h"
#include "protocol/item_uses.h"
#include "ui/kit/people/role_display_view.h"
#include "ui/rules/goods_info_tester.h"
#include "ui/tips/tips_manager.h"

static void sortBag() {
  GoodsInfoTester::offerItemsAgain();
  CommonMessageAdder::requestBagSorting();
  // From here on isSorting() is meant to hold, which blocks showTip() and wearOrUse().
  models::goodsInfoList->startSorting();
}

BaggagePanel::BaggagePanel() : BasePanel("baggage") {
  put<RoleDisplayView>("rolePanel", RoleDisplayView::Player::own(GoodsInfoTester::goodsDisboard));
  put<BaseBagPanel>("baggagePanel");
  put<BaseMoneyPanel>("moneyPanel");
  set("sortBtn", texts("BaggagePanel.text1"));
  set("shopBtn", texts("BaggagePanel.text2"));
  onTap("sortBtn", sortBag);
  onTap("shopBtn", [] { modules().open(ModuleType::shop, ShopPage::gold); });
  bus().addEventListener(GlobalEventType::playerInfo_gridClick, &BaggagePanel::showTip, this);
  bus().addEventListener(GlobalEventType::playerInfo_gridDoubleClick, &BaggagePanel::wearOrUse, this);
}

void BaggagePanel::showTip(int slot) {
  if (models::goodsInfoList->isSorting()) return notice().showTip(texts(Word::sortingBag));
  // The slot is looked up again on arrival of the event; if it is empty, nothing is shown.
  if (auto goods = models::goodsInfoList->getGoodsByPlace(slot)) globalManager.tipsManager->showGoods(goods, GoodsTipType::BAG);
}

void BaggagePanel::wearOrUse(int slot) {
  if (models::goodsInfoList->isSorting()) return notice().showTip(texts(Word::sortingBag));
  auto goods = models::goodsInfoList->getGoodsByPlace(slot);
  auto* row = goods ? goods->getTemplate() : nullptr;
  // Covers both an empty slot and an item without a table row.
  if (!row) return;
  // The order sets the priority: equipment is put on even if its row also has canUse. An item that
  // is neither equipment nor usable runs the triggers of its row.
  if (CategoryType::IsEquip(row->categoryId)) GoodsInfoTester::goodsEquip(goods);
  else if (row->canUse) GoodsInfoTester::useGoods(goods);
  else triggers().handlerList(row->triggers);
}
