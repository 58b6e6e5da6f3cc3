#pragma once
// One of eight offers. A tap opens its tip, whose button calls `buy` if the player can pay.
#include <functional>

#include "data/static/goods/shop_template.h"
#include "ui/kit/view.h"

class MysticalShopItem : public View {
 public:
  MysticalShopItem(const MallTemplateInfo& offer, bool bought, std::function<void()> buy);  // of goods that the tables know

 private:
  void showDiscount(int tenths);
};
