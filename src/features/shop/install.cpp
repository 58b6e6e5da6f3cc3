/*
 * Connects the shops to the rest of the game. Shops opens a window in answer to the shop event,
 * the message handlers pass the server's answers to the shop models, and the red dot reads one of
 * those models. The handlers touch no window: open windows listen to the models instead.
 */
#include "features/shop/install.h"

#include "core/events/modules.h"
#include "core/events/shop.h"
#include "core/game.h"
#include "core/global_manager.h"
#include "core/notice.h"
#include "core/texts.h"
#include "core/words.h"
#include "data/model/goods/shop_info.h"
#include "data/static/hero/new_module_level_config.h"
#include "features/shop/mystical_shop_panel.h"
#include "features/shop/shop_panel.h"
#include "features/shop/vip_mall_panel.h"
#include "guide/red_dots/player_info_tester.h"
#include "protocol/items.h"
#include "ui/kit/windows/container_manager.h"
#include "ui/kit/windows/panel_slot.h"
#include "ui/kit/windows/ui_panel_container.h"

namespace {
// Opens one shop at a time.
class Shops : public Owner {
 public:
  Shops() { bus().addEventListener(ModuleType::shop, &Shops::open, this); }

 private:
  void open(ShopPage::Page page) {
    // Showing is handed over as a callback, so that the new shop opens after the container has
    // closed and is not closed with it. `page` is copied because the callback may outlive this
    // call.
    globalManager.uiPanelContainer->closeThen([=, this] { show(page); });
  }
  void show(ShopPage::Page page) {
    // Tabs and goods share the store window, so it is closed only for the two pages that have
    // windows of their own.
    if (page != ShopPage::mystical) mystical_.close();
    if (page != ShopPage::vipMall) vipMall_.close();
    if (page == ShopPage::mystical || page == ShopPage::vipMall) store_.close();

    // A number above vipMall is taken for the id of goods, so such ids must be larger than every
    // page number.
    if (page == ShopPage::mystical) mystical_.open();
    else if (page == ShopPage::vipMall) vipMall_.open();
    else if (page > ShopPage::vipMall) store_.open().showGoods(page);
    else store_.open().setIndex(page);
  }

  PanelSlot<ShopPanel> store_{onLayer(&ContainerManager::panelContainer)};
  PanelSlot<MysticalShopPanel> mystical_;
  PanelSlot<VipMallPanel> vipMall_;
};

void showPurchaseResult(bool success) { notice().showTip(texts(success ? Word::bought : "common.btnlabel35")); }

void onDiscountPurchase(ShopDiscountBuy& answer) {
  showPurchaseResult(answer.success);
  // The offer may be missing from the list when the answer arrives, and a failed purchase must
  // leave its count alone.
  if (auto offer = models::discountGoodsList->getInfo(answer.id); offer && answer.success) offer->updateCount(answer.count);
}

void registerShopMessages() {
  auto& server = serverSocket();
  server.on(MessageType::GOODS_BUY, [](auto& answer) { showPurchaseResult(answer.success); });
  server.on(MessageType::SHOP_DISCOUNT, [](auto& list) { models::discountGoodsList->update(list); });
  server.on(MessageType::SHOP_DISCOUNT_BUY, onDiscountPurchase);
  server.on(MessageType::SHENMI_SHOP_UPDATE, [](auto& list) { models::shenmiShopInfo->updateItemList(list); });
  server.on(MessageType::SHENMI_SHOP_BUY, [](auto& bought) { models::shenmiShopInfo->setItemBuy(bought.slotNumber); });
  server.on(MessageType::VIP_MALL_UPDATE, [](auto& mall) { models::vipMallInfo->update(mall); });
  server.on(MessageType::VIP_MALL_BUY, [] {});  // nothing to do: the next VIP_MALL_UPDATE contains the points left
}

// The count is 1 however many offers there are, because it only has to light the dot.
int countMysticalOffers() { return models::shenmiShopInfo->hasOffers() ? 1 : 0; }

// The red dot needs the offers before the player opens the shop.
void requestMysticalOffers() {
  if (models::shenmiShopInfo->itemList.empty()) CommonMessageAdder::sendShenmiUpdateInfo();
}
}  // namespace

void installShop(Game& game) {
  game.install<Shops>();
  registerShopMessages();
  // A new list and a single purchase are both listened for, since either can change what
  // countMysticalOffers() reads.
  playerInfoTester()
      .add({.type = PopType::shenmiShop, .level = NewModuleLevelConfig::shenMiShopLevel, .count = countMysticalOffers})
      .on(*models::shenmiShopInfo, GlobalEventType::update_ShenmiShopInfo, GlobalEventType::update_ShenmiShopBuy);
  playerInfoTester().at(Moment::afterLogin, requestMysticalOffers, NewModuleLevelConfig::shenMiShopLevel);
}
