#pragma once
// The two discount shops. The purchases of each offer are counted anew every day.
#include <vector>

#include "features/promotions/activity_window.h"

class DiscountCard;

class DiscountShopView : public OpenPage {
 public:
  enum Shop { discountShop = 6, specialSale = 7 };  // discountShop has one large offer and four small ones, specialSale six equal ones
  explicit DiscountShopView(Shop shop);

 private:
  void updateData();

  Shop shop_;
  std::vector<DiscountCard*> cards_;
};
