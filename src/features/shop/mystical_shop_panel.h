#pragma once
// The mystical shop: the server draws eight offers, each of which can be bought once. Gold buys another draw.
#include "features/shop/mall_panel.h"

class MysticalShopPanel : public MallPanel {
 public:
  MysticalShopPanel();

 private:
  void showNewOffers();
  void updateSlot(int slotNumber);
  void askToRefresh();
};
