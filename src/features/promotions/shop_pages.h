#pragma once
// The two shops of reduced goods, whose offers are counted anew each day.
#include <vector>

#include "features/promotions/activity_window.h"

class DiscountCard;

class DiscountShopView : public OpenPage {
 public:
  enum Shop { discountShop = 6, specialSale = 7 };  // one large offer and four small ones; six equal ones
  explicit DiscountShopView(Shop shop);

 private:
  void updateData();

  Shop shop_;
  std::vector<DiscountCard*> cards_;
};
