#pragma once
// The way into all shops. Opened with 1 to 4, it shows the store on that tab; with the id of goods, on what they cost. One shop is open at
// a time.
#include "core/modules.h"
#include "features/shop/mystical_shop_panel.h"
#include "features/shop/shop_panel.h"
#include "features/shop/vip_mall_panel.h"
#include "ui/kit/windows/container_manager.h"
#include "ui/kit/windows/panel_slot.h"

class ShopModule : public Module<int> {
 public:
  static constexpr int MYSTICAL = 9, VIP_MALL = 10, LAST_PAGE = VIP_MALL;

 protected:
  void configure(int page) override;

 private:
  PanelSlot<ShopPanel> store_{onLayer(&ContainerManager::panelContainer)};
  PanelSlot<MysticalShopPanel> mystical_;
  PanelSlot<VipMallPanel> vipMall_;
};
