#include "features/shop/install.h"

#include "core/events/welfare.h"
#include "core/module_type.h"
#include "data/model/goods/shop_info.h"
#include "data/static/hero/new_module_level_config.h"
#include "features/shop/shop_module.h"
#include "guide/red_dots/player_info_tester.h"

static int countMysticalOffers() { return models::shenmiShopInfo->hasOffers() ? 1 : 0; }

// The dot has to know the offers before the player has looked at them.
static void askForMysticalOffers() {
  if (models::shenmiShopInfo->itemList.empty()) CommonMessageAdder::sendShenmiUpdateInfo();
}

void installShop(Game&) {
  modules().add<ShopModule>(ModuleType::shop);
  playerInfoTester()
      .add({.type = PopType::shenmiShop, .level = NewModuleLevelConfig::shenMiShopLevel, .count = countMysticalOffers})
      .on(*models::shenmiShopInfo, GlobalEventType::update_ShenmiShopInfo, GlobalEventType::update_ShenmiShopBuy);
  playerInfoTester().at(Moment::afterLogin, askForMysticalOffers, NewModuleLevelConfig::shenMiShopLevel);
}
