#include "features/shop/install.h"

#include "core/events/modules.h"
#include "core/events/welfare.h"
#include "core/game.h"
#include "core/global_manager.h"
#include "data/model/goods/shop_info.h"
#include "data/static/hero/new_module_level_config.h"
#include "features/shop/mystical_shop_panel.h"
#include "features/shop/shop_panel.h"
#include "features/shop/vip_mall_panel.h"
#include "guide/red_dots/player_info_tester.h"
#include "ui/kit/windows/container_manager.h"
#include "ui/kit/windows/panel_slot.h"
#include "ui/kit/windows/ui_panel_container.h"

namespace {
// Opens one shop at a time. `page` is a tab of the store (1 to 4), MYSTICAL, VIP_MALL, or the id of an item that the store then shows.
class Shops : public Owner {
 public:
  Shops() { bus().addEventListener(ModuleType::shop, &Shops::open, this); }

 private:
  void open(int page) {
    globalManager.uiPanelContainer->closeThen([=, this] { show(page); });
  }
  void show(int page) {
    constexpr int MYSTICAL = 9, VIP_MALL = 10, LAST_PAGE = VIP_MALL;
    if (page != MYSTICAL) mystical_.close();
    if (page != VIP_MALL) vipMall_.close();
    if (page == MYSTICAL || page == VIP_MALL) store_.close();

    if (page == MYSTICAL) mystical_.open();
    else if (page == VIP_MALL) vipMall_.open();
    else if (page > LAST_PAGE) store_.open().showGoods(page);
    else store_.open().setIndex(page);
  }

  PanelSlot<ShopPanel> store_{onLayer(&ContainerManager::panelContainer)};
  PanelSlot<MysticalShopPanel> mystical_;
  PanelSlot<VipMallPanel> vipMall_;
};

int countMysticalOffers() { return models::shenmiShopInfo->hasOffers() ? 1 : 0; }

// The red dot needs the offers before the player opens the shop.
void requestMysticalOffers() {
  if (models::shenmiShopInfo->itemList.empty()) CommonMessageAdder::sendShenmiUpdateInfo();
}
}  // namespace

void installShop(Game& game) {
  game.install<Shops>();
  playerInfoTester()
      .add({.type = PopType::shenmiShop, .level = NewModuleLevelConfig::shenMiShopLevel, .count = countMysticalOffers})
      .on(*models::shenmiShopInfo, GlobalEventType::update_ShenmiShopInfo, GlobalEventType::update_ShenmiShopBuy);
  playerInfoTester().at(Moment::afterLogin, requestMysticalOffers, NewModuleLevelConfig::shenMiShopLevel);
}
