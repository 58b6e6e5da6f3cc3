#pragma once
// One of the eight offers in the mystical shop or the VIP mall. A tap opens its tooltip, whose button calls `buy` if the player can pay.
#include <functional>

#include "data/static/goods/shop_template.h"
#include "ui/kit/view.h"

class MysticalShopItem : public View {
 public:
  MysticalShopItem(const MallTemplateInfo& offer, bool isBought, std::function<void()> buy);  // the tables must know the offer's goods

 private:
  void showDiscount(int tenths);
};
